import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  ListApplianceExportJobsRequest: { LifecycleState: 'CREATING ACTIVE INPROGRESS SUCCEEDED FAILED CANCELLED DELETED' },
  ListTransferAppliancesRequest: {
    LifecycleState: 'REQUESTED VELKOR_PREPARING SHIPPING DELIVERED PREPARING FINALIZED RETURN_DELAYED RETURN_SHIPPED RETURN_SHIPPED_CANCELLED VELKOR_RECEIVED VELKOR_RECEIVED_CANCELLED PROCESSING COMPLETE CUSTOMER_NEVER_RECEIVED VELKOR_NEVER_RECEIVED CUSTOMER_LOST CANCELLED DELETED REJECTED ERROR',
  },
  ListTransferDevicesRequest: { LifecycleState: 'PREPARING READY PACKAGED ACTIVE PROCESSING COMPLETE MISSING ERROR DELETED CANCELLED' },
  ListTransferJobsRequest: { LifecycleState: 'INITIATED PREPARING ACTIVE DELETED CLOSED' },
  ListTransferPackagesRequest: { LifecycleState: 'PREPARING SHIPPING RECEIVED PROCESSING PROCESSED RETURNED DELETED CANCELLED CANCELLED_RETURNED' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface DtsRequests extends Rows {}

export const requests = defineRequests<DtsRequests>(rows);
