import { defineClient, defineWaiter, type OperationRows } from '../common/define';
import { models } from './models';

const applianceExportJobRows = {
  changeApplianceExportJobCompartment: { at: 'POST /applianceExportJobs/{applianceExportJobId}/actions/changeCompartment', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ChangeApplianceExportJobCompartmentDetails' },
  createApplianceExportJob: { at: 'POST /applianceExportJobs', sends: 'hxr-retry-token hxr-request-id', takes: 'CreateApplianceExportJobDetails', gives: 'ApplianceExportJob', reads: 'hxr-request-id etag' },
  deleteApplianceExportJob: { at: 'DELETE /applianceExportJobs/{applianceExportJobId}', sends: 'if-match hxr-request-id' },
  getApplianceExportJob: { at: 'GET /applianceExportJobs/{applianceExportJobId}', sends: 'hxr-request-id', gives: 'ApplianceExportJob', reads: 'hxr-request-id etag' },
  listApplianceExportJobs: { at: 'GET /applianceExportJobs', query: 'compartmentId lifecycleState displayName limit page', sends: 'hxr-request-id', gives: 'ApplianceExportJobSummary[]' },
  updateApplianceExportJob: { at: 'PUT /applianceExportJobs/{applianceExportJobId}', sends: 'if-match hxr-request-id', takes: 'UpdateApplianceExportJobDetails', gives: 'ApplianceExportJob', reads: 'hxr-request-id etag' },
} as const satisfies OperationRows;
type ApplianceExportJobRows = typeof applianceExportJobRows;
export interface ApplianceExportJobOperations extends ApplianceExportJobRows {}
const applianceExportJobOperations: ApplianceExportJobOperations = applianceExportJobRows;

export const ApplianceExportJobWaiter = defineWaiter(applianceExportJobOperations, { states: { getApplianceExportJob: 'DELETED' } });
export const ApplianceExportJobClient = defineClient(applianceExportJobOperations, { name: 'ApplianceExportJobClient', host: 'dts', version: '/20171001', models, waiter: ApplianceExportJobWaiter });
export type ApplianceExportJobClient = InstanceType<typeof ApplianceExportJobClient>;
export const ApplianceExportJobApiKeys = {};

const shippingVendorsRows = {
  listShippingVendors: { at: 'GET /shippingVendors', gives: 'ShippingVendors', reads: 'hxr-request-id' },
} as const satisfies OperationRows;
type ShippingVendorsRows = typeof shippingVendorsRows;
export interface ShippingVendorsOperations extends ShippingVendorsRows {}
const shippingVendorsOperations: ShippingVendorsOperations = shippingVendorsRows;

export const ShippingVendorsClient = defineClient(shippingVendorsOperations, { name: 'ShippingVendorsClient', host: 'dts', version: '/20171001', models });
export type ShippingVendorsClient = InstanceType<typeof ShippingVendorsClient>;
export const ShippingVendorsApiKeys = {};

const transferApplianceRows = {
  createTransferAppliance: { at: 'POST /transferJobs/{id}/transferAppliances', sends: 'hxr-retry-token', takes: 'CreateTransferApplianceDetails', gives: 'TransferAppliance', reads: 'hxr-request-id etag' },
  createTransferApplianceAdminCredentials: { at: 'POST /transferJobs/{id}/transferAppliances/{transferApplianceLabel}/admin_credentials', takes: 'adminPublicKey:TransferAppliancePublicKey', gives: 'TransferApplianceCertificate', reads: 'hxr-request-id etag' },
  deleteTransferAppliance: { at: 'DELETE /transferJobs/{id}/transferAppliances/{transferApplianceLabel}' },
  getTransferAppliance: { at: 'GET /transferJobs/{id}/transferAppliances/{transferApplianceLabel}', gives: 'TransferAppliance', reads: 'hxr-request-id etag' },
  getTransferApplianceCertificateAuthorityCertificate: { at: 'GET /transferJobs/{id}/transferAppliances/{transferApplianceLabel}/certificate_authority_certificate', gives: 'TransferApplianceCertificate', reads: 'hxr-request-id etag' },
  getTransferApplianceEncryptionPassphrase: { at: 'GET /transferJobs/{id}/transferAppliances/{transferApplianceLabel}/encryptionPassphrase', gives: 'TransferApplianceEncryptionPassphrase', reads: 'hxr-request-id etag' },
  listTransferAppliances: { at: 'GET /transferJobs/{id}/transferAppliances', query: 'lifecycleState', gives: 'MultipleTransferAppliances', reads: 'hxr-request-id' },
  updateTransferAppliance: { at: 'PUT /transferJobs/{id}/transferAppliances/{transferApplianceLabel}', sends: 'if-match', takes: 'UpdateTransferApplianceDetails', gives: 'TransferAppliance', reads: 'hxr-request-id etag' },
} as const satisfies OperationRows;
type TransferApplianceRows = typeof transferApplianceRows;
export interface TransferApplianceOperations extends TransferApplianceRows {}
const transferApplianceOperations: TransferApplianceOperations = transferApplianceRows;

export const TransferApplianceWaiter = defineWaiter(transferApplianceOperations, { states: { getTransferAppliance: 'DELETED' } });
export const TransferApplianceClient = defineClient(transferApplianceOperations, { name: 'TransferApplianceClient', host: 'dts', version: '/20171001', models, waiter: TransferApplianceWaiter });
export type TransferApplianceClient = InstanceType<typeof TransferApplianceClient>;
export const TransferApplianceApiKeys = {};

const transferApplianceEntitlementRows = {
  createTransferApplianceEntitlement: { at: 'POST /transferApplianceEntitlement', sends: 'hxr-retry-token hxr-request-id', takes: 'CreateTransferApplianceEntitlementDetails', gives: 'TransferApplianceEntitlement', reads: 'hxr-request-id etag' },
  getTransferApplianceEntitlement: { at: 'GET /transferApplianceEntitlement/{id}', sends: 'hxr-retry-token hxr-request-id', gives: 'TransferApplianceEntitlement', reads: 'hxr-request-id' },
  listTransferApplianceEntitlement: { at: 'GET /transferApplianceEntitlement', query: 'compartmentId id displayName', sends: 'hxr-request-id', gives: 'TransferApplianceEntitlementSummary[]', reads: 'hxr-request-id' },
} as const satisfies OperationRows;
type TransferApplianceEntitlementRows = typeof transferApplianceEntitlementRows;
export interface TransferApplianceEntitlementOperations extends TransferApplianceEntitlementRows {}
const transferApplianceEntitlementOperations: TransferApplianceEntitlementOperations = transferApplianceEntitlementRows;

export const TransferApplianceEntitlementWaiter = defineWaiter(transferApplianceEntitlementOperations, { states: { getTransferApplianceEntitlement: 'DELETED' } });
export const TransferApplianceEntitlementClient = defineClient(transferApplianceEntitlementOperations, { name: 'TransferApplianceEntitlementClient', host: 'dts', version: '/20171001', models, waiter: TransferApplianceEntitlementWaiter });
export type TransferApplianceEntitlementClient = InstanceType<typeof TransferApplianceEntitlementClient>;
export const TransferApplianceEntitlementApiKeys = {};

const transferDeviceRows = {
  createTransferDevice: { at: 'POST /transferJobs/{id}/transferDevices', sends: 'hxr-retry-token', takes: 'CreateTransferDeviceDetails', gives: 'NewTransferDevice', reads: 'hxr-request-id etag' },
  deleteTransferDevice: { at: 'DELETE /transferJobs/{id}/transferDevices/{transferDeviceLabel}' },
  getTransferDevice: { at: 'GET /transferJobs/{id}/transferDevices/{transferDeviceLabel}', gives: 'TransferDevice', reads: 'hxr-request-id etag' },
  listTransferDevices: { at: 'GET /transferJobs/{id}/transferDevices', query: 'lifecycleState displayName', gives: 'MultipleTransferDevices', reads: 'hxr-request-id' },
  updateTransferDevice: { at: 'PUT /transferJobs/{id}/transferDevices/{transferDeviceLabel}', sends: 'if-match', takes: 'UpdateTransferDeviceDetails', gives: 'TransferDevice', reads: 'hxr-request-id etag' },
} as const satisfies OperationRows;
type TransferDeviceRows = typeof transferDeviceRows;
export interface TransferDeviceOperations extends TransferDeviceRows {}
const transferDeviceOperations: TransferDeviceOperations = transferDeviceRows;

export const TransferDeviceWaiter = defineWaiter(transferDeviceOperations, { states: { getTransferDevice: 'DELETED' } });
export const TransferDeviceClient = defineClient(transferDeviceOperations, { name: 'TransferDeviceClient', host: 'dts', version: '/20171001', models, waiter: TransferDeviceWaiter });
export type TransferDeviceClient = InstanceType<typeof TransferDeviceClient>;
export const TransferDeviceApiKeys = {};

const transferJobRows = {
  changeTransferJobCompartment: { at: 'POST /transferJobs/{transferJobId}/actions/changeCompartment', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ChangeTransferJobCompartmentDetails', reads: 'hxr-request-id etag' },
  createTransferJob: { at: 'POST /transferJobs', sends: 'hxr-retry-token hxr-request-id', takes: 'CreateTransferJobDetails', gives: 'TransferJob', reads: 'hxr-request-id etag' },
  deleteTransferJob: { at: 'DELETE /transferJobs/{id}', sends: 'hxr-request-id' },
  getTransferJob: { at: 'GET /transferJobs/{id}', sends: 'hxr-request-id', gives: 'TransferJob', reads: 'hxr-request-id etag' },
  listTransferJobs: { at: 'GET /transferJobs', query: 'compartmentId lifecycleState displayName limit page', sends: 'hxr-request-id', gives: 'TransferJobSummary[]' },
  updateTransferJob: { at: 'PUT /transferJobs/{id}', sends: 'if-match hxr-request-id', takes: 'UpdateTransferJobDetails', gives: 'TransferJob', reads: 'hxr-request-id etag' },
} as const satisfies OperationRows;
type TransferJobRows = typeof transferJobRows;
export interface TransferJobOperations extends TransferJobRows {}
const transferJobOperations: TransferJobOperations = transferJobRows;

export const TransferJobWaiter = defineWaiter(transferJobOperations, { states: { getTransferJob: 'DELETED' } });
export const TransferJobClient = defineClient(transferJobOperations, { name: 'TransferJobClient', host: 'dts', version: '/20171001', models, waiter: TransferJobWaiter });
export type TransferJobClient = InstanceType<typeof TransferJobClient>;
export const TransferJobApiKeys = {};

const transferPackageRows = {
  attachDevicesToTransferPackage: { at: 'POST /transferJobs/{id}/transferPackages/{transferPackageLabel}/actions/attachDevices', takes: 'AttachDevicesDetails', reads: 'hxr-request-id etag' },
  createTransferPackage: { at: 'POST /transferJobs/{id}/transferPackages', sends: 'hxr-retry-token', takes: 'CreateTransferPackageDetails', gives: 'TransferPackage', reads: 'hxr-request-id etag' },
  deleteTransferPackage: { at: 'DELETE /transferJobs/{id}/transferPackages/{transferPackageLabel}' },
  detachDevicesFromTransferPackage: { at: 'POST /transferJobs/{id}/transferPackages/{transferPackageLabel}/actions/detachDevices', takes: 'DetachDevicesDetails', reads: 'hxr-request-id etag' },
  getTransferPackage: { at: 'GET /transferJobs/{id}/transferPackages/{transferPackageLabel}', gives: 'TransferPackage', reads: 'hxr-request-id etag' },
  listTransferPackages: { at: 'GET /transferJobs/{id}/transferPackages', query: 'lifecycleState displayName', gives: 'MultipleTransferPackages', reads: 'hxr-request-id' },
  updateTransferPackage: { at: 'PUT /transferJobs/{id}/transferPackages/{transferPackageLabel}', sends: 'if-match', takes: 'UpdateTransferPackageDetails', gives: 'TransferPackage', reads: 'hxr-request-id etag' },
} as const satisfies OperationRows;
type TransferPackageRows = typeof transferPackageRows;
export interface TransferPackageOperations extends TransferPackageRows {}
const transferPackageOperations: TransferPackageOperations = transferPackageRows;

export const TransferPackageWaiter = defineWaiter(transferPackageOperations, { states: { getTransferPackage: 'DELETED' } });
export const TransferPackageClient = defineClient(transferPackageOperations, { name: 'TransferPackageClient', host: 'dts', version: '/20171001', models, waiter: TransferPackageWaiter });
export type TransferPackageClient = InstanceType<typeof TransferPackageClient>;
export const TransferPackageApiKeys = {};
