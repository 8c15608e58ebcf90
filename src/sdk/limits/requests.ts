import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  ListLimitDefinitionsRequest: { SortBy: 'name description', SortOrder: 'ASC DESC' },
  ListLimitValuesRequest: { ScopeType: 'GLOBAL REGION AD', SortBy: 'name', SortOrder: 'ASC DESC' },
  ListServicesRequest: { SortBy: 'name description', SortOrder: 'ASC DESC' },
  ListQuotasRequest: { LifecycleState: 'ACTIVE', SortOrder: 'ASC DESC', SortBy: 'NAME TIMECREATED' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface LimitsRequests extends Rows {}

export const requests = defineRequests<LimitsRequests>(rows);
