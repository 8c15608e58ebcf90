/**
 * The functions that service packages are defined with. Give each table's type a name (`interface X extends
 * Rows {}`), so that a compiler error names the table instead of printing all of it.
 */
export { defineClient } from './clients';
export { defineModels, defineRequests, type ModelRows, type RequestRows } from './models';
export type { OperationRows } from './operations';
export { defineWaiter } from './waiters';
