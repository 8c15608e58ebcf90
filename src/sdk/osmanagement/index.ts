import { defineClient, defineModels, defineWaiter } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};

export const OsManagementWaiter = defineWaiter({}, { states: {} });
export const EventClient = defineClient({}, { name: 'EventClient', host: 'osmanagement', version: '', models });
export const OsManagementClient = defineClient({}, { name: 'OsManagementClient', host: 'osmanagement', version: '', models, waiter: OsManagementWaiter });
