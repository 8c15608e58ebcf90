export { DevopsClient, DevopsWaiter } from './client';
export { models } from './models';
export { requests } from './requests';
export const responses = {};
