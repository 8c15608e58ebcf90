/**
 * What the tables of a service package are written with. Each table's type gets a name (`interface X extends Rows {}`), so
 * that a compiler's message names the table and the row in question and does not print the table.
 */
export { defineClient } from './clients';
export { defineModels, defineRequests, type ModelRows, type RequestRows } from './models';
export type { OperationRows } from './operations';
export { defineWaiter } from './waiters';
