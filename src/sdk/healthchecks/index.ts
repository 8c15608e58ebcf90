import { defineClient, defineModels } from '../common/define';

export { requests } from './requests';
export const models = defineModels({});
export const responses = {};

export const HealthChecksClient = defineClient({}, { name: 'HealthChecksClient', host: 'healthchecks', version: '', models });
