import { defineModels, type ModelRows } from '../common/define';

const rows = {
  ApiKey: {},
  Compartment: { LifecycleState: 'ACTIVE UNKNOWN_VALUE' },
  CreateApiKeyDetails: {},
  RegionSubscription: {},
} as const satisfies ModelRows;
type Rows = typeof rows;
export interface IdentityModels extends Rows {}

export const models = defineModels<IdentityModels>(rows);
