/*
 * Gives the work request lists their sort words. The sort fields are upper case with underscores,
 * so camelCase spellings do not match them.
 */
import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  ListWorkRequestErrorsRequest: { SortOrder: 'ASC DESC' },
  ListWorkRequestLogsRequest: { SortOrder: 'ASC DESC' },
  ListWorkRequestsRequest: { SortBy: 'OPERATION_TYPE STATUS TIME_ACCEPTED TIME_STARTED TIME_FINISHED', SortOrder: 'ASC DESC' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface WorkRequestsRequests extends Rows {}

export const requests = defineRequests<WorkRequestsRequests>(rows);
