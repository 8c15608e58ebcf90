import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  ListLoadBalancersRequest: { SortBy: 'DISPLAYNAME' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface LoadBalancerRequests extends Rows {}

export const requests = defineRequests<LoadBalancerRequests>(rows);
