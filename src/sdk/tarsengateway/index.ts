import { defineClient, defineModels } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};

export const InvoiceServiceClient = defineClient({}, { name: 'InvoiceServiceClient', host: 'tarsengateway', version: '', models });
export const SubscriptionServiceClient = defineClient({}, { name: 'SubscriptionServiceClient', host: 'tarsengateway', version: '', models });
