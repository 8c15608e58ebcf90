import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  GetJobLogsRequest: { SortOrder: 'ASC DESC' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface ResourceManagerRequests extends Rows {}

export const requests = defineRequests<ResourceManagerRequests>(rows);
