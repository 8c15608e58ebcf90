export { ServiceManagerProxyClient } from './client';
export { models } from './models';
export const requests = {};
export const responses = {};
