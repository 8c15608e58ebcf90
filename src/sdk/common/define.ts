/** What the tables of a service package are written with. */
export { defineClient } from './clients';
export { defineModels, defineRequests, type ModelRows, type RequestRows } from './models';
export type { OperationRows } from './operations';
export { defineWaiter } from './waiters';
