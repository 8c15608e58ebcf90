export { models, OrganizationSubscriptionClient } from './client';
/**
 * Empty, as the client's one query takes no sortOrder or sortBy.
 */
export const requests = {};
export const responses = {};
