export { DbManagementClient, DbManagementWaiter } from './dbManagement';
export { models } from './models';
export { requests } from './requests';
export { SqlTuningClient } from './sqlTuning';
export const responses = {};
