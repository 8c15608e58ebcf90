import { defineModels, type ModelRows } from '../common/define';

const rows = {
  Alarm: {},
  AlarmHistoryCollection: {},
  AlarmStatusSummary: {
    Severity: 'INFO WARNING ERROR UNKNOWN_VALUE',
    Status: 'FIRING UNKNOWN_VALUE',
  },
  MetricData: {},
  SummarizeMetricsDataDetails: {},
} as const satisfies ModelRows;
type Rows = typeof rows;
export interface MonitoringModels extends Rows {}

export const models = defineModels<MonitoringModels>(rows);
