import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  ListApplicationsRequest: { SortBy: 'timeCreated displayName language', SortOrder: 'ASC DESC' },
  ListPrivateEndpointsRequest: { SortBy: 'timeCreated', SortOrder: 'ASC DESC' },
  ListRunsRequest: { SortBy: 'timeCreated displayName language runDurationInMilliseconds lifecycleState totalKCpu dataReadInBytes dataWrittenInBytes', SortOrder: 'ASC DESC' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface DataFlowRequests extends Rows {}

export const requests = defineRequests<DataFlowRequests>(rows);
