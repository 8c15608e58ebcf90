import { defineRequests, type RequestRows } from '../common/define';

const order = { SortOrder: 'ASC DESC' } as const;

const rows = {
  ListHealthChecksVantagePointsRequest: { SortBy: 'name displayName', ...order },
  ListHttpMonitorsRequest: { SortBy: 'id displayName timeCreated', ...order },
  ListHttpProbeResultsRequest: order,
  ListPingMonitorsRequest: { SortBy: 'id displayName timeCreated', ...order },
  ListPingProbeResultsRequest: order,
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface HealthChecksRequests extends Rows {}

export const requests = defineRequests<HealthChecksRequests>(rows);
