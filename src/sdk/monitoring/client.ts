import { defineClient, type OperationRows } from '../common/define';
import { models } from './models';

const rows = {
  getAlarm: { at: 'GET /alarms/{alarmId}', gives: 'Alarm' },
  getAlarmHistory: { at: 'GET /alarms/{alarmId}/history', gives: 'AlarmHistoryCollection', reads: 'hxr-request-id' },
  listAlarmsStatus: { at: 'GET /alarmsStatus', query: 'compartmentId page', gives: 'AlarmStatusSummary[]' },
  summarizeMetricsData: { at: 'POST /metrics/actions/summarizeMetricsData', query: 'compartmentId', takes: 'SummarizeMetricsDataDetails', gives: 'MetricData[]', reads: 'hxr-request-id' },
} as const satisfies OperationRows;
type Rows = typeof rows;
export interface MonitoringOperations extends Rows {}
const operations: MonitoringOperations = rows;

export const MonitoringClient = defineClient(operations, { name: 'MonitoringClient', host: 'monitoring', version: '/20180401', models });
export type MonitoringClient = InstanceType<typeof MonitoringClient>;
