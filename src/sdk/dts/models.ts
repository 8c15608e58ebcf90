import { defineModels, type ModelRows } from '../common/define';

const rows = {
  ApplianceExportJob: { holds: 'customerShippingAddress:ShippingAddress', LifecycleState: 'CREATING ACTIVE INPROGRESS SUCCEEDED FAILED CANCELLED DELETED UNKNOWN_VALUE' },
  ApplianceExportJobSummary: {},
  AttachDevicesDetails: {},
  ChangeApplianceExportJobCompartmentDetails: {},
  ChangeTransferJobCompartmentDetails: {},
  CreateApplianceExportJobDetails: { holds: 'customerShippingAddress:ShippingAddress' },
  CreateTransferApplianceDetails: { holds: 'customerShippingAddress:ShippingAddress' },
  CreateTransferApplianceEntitlementDetails: {},
  CreateTransferDeviceDetails: {},
  CreateTransferJobDetails: {},
  CreateTransferPackageDetails: {},
  DetachDevicesDetails: {},
  MultipleTransferAppliances: { holds: 'transferApplianceObjects:TransferApplianceSummary[]' },
  MultipleTransferDevices: { holds: 'transferDeviceObjects:TransferDeviceSummary[]' },
  MultipleTransferPackages: { holds: 'transferPackageObjects:TransferPackageSummary[]' },
  NewTransferDevice: {},
  ShippingAddress: {},
  ShippingVendors: {},
  TransferAppliance: {
    holds: 'customerShippingAddress:ShippingAddress',
    LifecycleState: 'REQUESTED VELKOR_PREPARING SHIPPING DELIVERED PREPARING FINALIZED RETURN_DELAYED RETURN_SHIPPED RETURN_SHIPPED_CANCELLED VELKOR_RECEIVED VELKOR_RECEIVED_CANCELLED PROCESSING COMPLETE CUSTOMER_NEVER_RECEIVED VELKOR_NEVER_RECEIVED CUSTOMER_LOST CANCELLED DELETED REJECTED ERROR UNKNOWN_VALUE',
  },
  TransferApplianceCertificate: {},
  TransferApplianceEncryptionPassphrase: {},
  TransferApplianceEntitlement: { LifecycleState: 'DELETED UNKNOWN_VALUE' },
  TransferApplianceEntitlementSummary: {},
  TransferAppliancePublicKey: {},
  TransferApplianceSummary: {},
  TransferDevice: { LifecycleState: 'PREPARING READY PACKAGED ACTIVE PROCESSING COMPLETE MISSING ERROR DELETED CANCELLED UNKNOWN_VALUE' },
  TransferDeviceSummary: {},
  TransferJob: { DeviceType: 'DISK APPLIANCE UNKNOWN_VALUE', LifecycleState: 'INITIATED PREPARING ACTIVE DELETED CLOSED UNKNOWN_VALUE' },
  TransferJobSummary: { DeviceType: 'DISK APPLIANCE UNKNOWN_VALUE', LifecycleState: 'INITIATED PREPARING ACTIVE DELETED CLOSED UNKNOWN_VALUE' },
  TransferPackage: { LifecycleState: 'PREPARING SHIPPING RECEIVED PROCESSING PROCESSED RETURNED DELETED CANCELLED CANCELLED_RETURNED UNKNOWN_VALUE' },
  TransferPackageSummary: {},
  UpdateApplianceExportJobDetails: { holds: 'customerShippingAddress:ShippingAddress', LifecycleState: 'CREATING ACTIVE INPROGRESS SUCCEEDED FAILED CANCELLED DELETED' },
  UpdateTransferApplianceDetails: { holds: 'customerShippingAddress:ShippingAddress', LifecycleState: 'PREPARING FINALIZED DELETED CUSTOMER_NEVER_RECEIVED CANCELLED' },
  UpdateTransferDeviceDetails: { LifecycleState: 'PREPARING READY CANCELLED' },
  UpdateTransferJobDetails: { LifecycleState: 'CLOSED', DeviceType: 'DISK APPLIANCE' },
  UpdateTransferPackageDetails: {},
} as const satisfies ModelRows;
type Rows = typeof rows;
export interface DtsModels extends Rows {}

export const models = defineModels<DtsModels>(rows);
