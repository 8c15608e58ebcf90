import { defineClient, defineModels, defineWaiter } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};

export const ServiceCatalogWaiter = defineWaiter({}, { states: {} });
export const ServiceCatalogClient = defineClient({}, { name: 'ServiceCatalogClient', host: 'servicecatalog', version: '', models, waiter: ServiceCatalogWaiter });
