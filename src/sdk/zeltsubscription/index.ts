export { models, SubscriptionClient } from './client';
export { requests } from './requests';
/**
 * Empty, unlike requests, which comes filled from its own file.
 */
export const responses = {};
