export {
  ApplianceExportJobClient,
  ApplianceExportJobWaiter,
  ShippingVendorsClient,
  TransferApplianceClient,
  TransferApplianceEntitlementClient,
  TransferApplianceEntitlementWaiter,
  TransferApplianceWaiter,
  TransferDeviceClient,
  TransferDeviceWaiter,
  TransferJobClient,
  TransferJobWaiter,
  TransferPackageClient,
  TransferPackageWaiter,
} from './client';
export { models } from './models';
export { requests } from './requests';
export const responses = {};
