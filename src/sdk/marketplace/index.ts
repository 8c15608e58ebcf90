import { defineClient, defineModels, defineWaiter } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};

export const MarketplaceWaiter = defineWaiter({}, { states: {} });
export const AccountClient = defineClient({}, { name: 'AccountClient', host: 'marketplace', version: '', models });
export const MarketplaceClient = defineClient({}, { name: 'MarketplaceClient', host: 'marketplace', version: '', models, waiter: MarketplaceWaiter });
