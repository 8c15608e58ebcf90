export { KmsCryptoClient, KmsManagementClient, KmsManagementWaiter, KmsVaultClient, KmsVaultWaiter } from './client';
export { models } from './models';
export const requests = {};
export const responses = {};
