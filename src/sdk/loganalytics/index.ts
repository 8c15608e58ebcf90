import { defineClient, defineModels, defineWaiter } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};

export const LogAnalyticsWaiter = defineWaiter({}, { states: {} });
export const LogAnalyticsClient = defineClient({}, { name: 'LogAnalyticsClient', host: 'loganalytics', version: '', models, waiter: LogAnalyticsWaiter });
