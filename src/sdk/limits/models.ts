import { defineModels, type ModelRows } from '../common/define';

const rows = {
  LimitDefinitionSummary: {},
  LimitValueSummary: {},
  ResourceAvailability: {},
  ServiceSummary: {},
} as const satisfies ModelRows;
type Rows = typeof rows;
export interface LimitsModels extends Rows {}

export const models = defineModels<LimitsModels>(rows);
