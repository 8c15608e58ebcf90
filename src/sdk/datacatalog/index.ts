import { defineClient, defineModels, defineWaiter } from '../common/define';

export { requests } from './requests';
export const models = defineModels({ TermWorkflowStatus: 'NEW APPROVED UNDER_REVIEW ESCALATED UNKNOWN_VALUE' });
export const responses = {};

export const DataCatalogWaiter = defineWaiter({}, { states: {} });
export const DataCatalogClient = defineClient({}, { name: 'DataCatalogClient', host: 'datacatalog', version: '', models, waiter: DataCatalogWaiter });
