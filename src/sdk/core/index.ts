export { BlockstorageClient, BlockstorageWaiter } from './blockstorage';
export { ComputeClient, ComputeWaiter } from './compute';
export { ComputeManagementClient, ComputeManagementWaiter } from './computeManagement';
export { models } from './models';
export { requests } from './requests';
export { VirtualNetworkClient, VirtualNetworkWaiter } from './virtualNetwork';
/**
 * An empty object: `responses` can be imported as a value beside `models` and `requests`, but it
 * has no members.
 */
export const responses = {};
