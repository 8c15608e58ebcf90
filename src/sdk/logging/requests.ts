import { defineRequests, type RequestRows } from '../common/define';

const sorted = { SortBy: 'timeCreated displayName', SortOrder: 'ASC DESC' } as const;

const rows = {
  ListLogGroupsRequest: sorted,
  ListLogIncludedSearchesRequest: sorted,
  ListLogSavedSearchesRequest: sorted,
  ListLogsRequest: { LogType: 'CUSTOM SERVICE', ...sorted },
  ListUnifiedAgentConfigurationsRequest: sorted,
  ListWorkRequestsRequest: { SortOrder: 'ASC DESC', SortBy: 'operationType status timeAccepted' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface LoggingRequests extends Rows {}

export const requests = defineRequests<LoggingRequests>(rows);
