export { IncidentClient, UserClient } from './client';
export { models } from './models';
export const requests = {};
export const responses = {};
