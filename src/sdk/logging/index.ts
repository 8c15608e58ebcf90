import { defineClient, defineModels, defineWaiter } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};

export const LoggingManagementWaiter = defineWaiter({}, { states: {} });
export const LoggingManagementClient = defineClient({}, { name: 'LoggingManagementClient', host: 'logging', version: '', models, waiter: LoggingManagementWaiter });
