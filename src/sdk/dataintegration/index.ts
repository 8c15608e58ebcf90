import { defineClient, defineModels, defineWaiter } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};

export const DataIntegrationWaiter = defineWaiter({}, { states: {} });
export const DataIntegrationClient = defineClient({}, { name: 'DataIntegrationClient', host: 'dataintegration', version: '', models, waiter: DataIntegrationWaiter });
