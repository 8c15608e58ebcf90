import { defineClient, defineModels, defineWaiter } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};

export const DataScienceWaiter = defineWaiter({}, { states: {} });
export const DataScienceClient = defineClient({}, { name: 'DataScienceClient', host: 'datascience', version: '', models, waiter: DataScienceWaiter });
