export { models, UsageapiClient } from './client';
export const requests = {};
export const responses = {};
