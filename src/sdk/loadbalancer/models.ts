import { defineModels, type ModelRows } from '../common/define';

const rows = {
  LoadBalancer: { LifecycleState: 'ACTIVE FAILED UNKNOWN_VALUE' },
} as const satisfies ModelRows;
type Rows = typeof rows;
export interface LoadBalancerModels extends Rows {}

export const models = defineModels<LoadBalancerModels>(rows);
