/*
 * Assembles a client with empty operation, model, response and waiter tables. WardlineClient takes
 * models and WardlineWaiter, so both are defined first.
 */
import { defineClient, defineModels, defineWaiter } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};

export const WardlineWaiter = defineWaiter({}, { states: {} });
export const WardlineClient = defineClient({}, { name: 'WardlineClient', host: 'wardline', version: '', models, waiter: WardlineWaiter });
