import { requireList, requireRecord, timed, useCloudQuery } from 'src/data';
import { formatDate, retryRequestUpdate } from 'src/foundation/appUtils';
import { useSection } from 'src/foundation/store';
import { kyrSdkIndex } from 'src/sdk';
import { APITimingMetrics, Metrics, mark } from 'src/telemetry';
import { type AlarmHistoryEntry, parseAlarmHistory } from './alarmHistory';

export interface AlarmRecord {
  displayName: string;
  severity: string;
  query?: string;
  /** How long the query has to be satisfied: a number and a letter for its unit. */
  resolution?: string;
  namespace?: string;
  suppression?: object | null;
}

/** A new `visit` loads the same alarm again. Times are formatted in the selected time zone. */
export function useAlarmDetails(alarmId: string, region: string | undefined, visit: number) {
  return useCloudQuery({
    key: ['alarm', alarmId, visit],
    region,
    refetchOn: useSection('Timezone')?.timezone,
    client: kyrSdkIndex.monitoring.MonitoringClient,
    metrics: { error: Metrics.ALARMS_DETAILS_ERROR },
    async load(client, { claims }) {
      mark(Metrics.ALARMS_DETAILS);
      const request = { alarmId, retryConfiguration: retryRequestUpdate() };
      const details = await timed(APITimingMetrics.ALARMS_DETAILS, () => client.getAlarm(request));
      const alarm = requireRecord<AlarmRecord>(
        details.alarm,
        'displayName',
        'severity',
        'query?',
        'resolution?',
        'namespace?',
      );
      const history = await timed(APITimingMetrics.ALARMS_HISTORY, () => client.getAlarmHistory(request));
      const { entries } = requireRecord<{ entries?: unknown }>(history.alarmHistoryCollection);
      const { rows, firingTime } = parseAlarmHistory(
        requireList<AlarmHistoryEntry>(entries ?? [], 'summary?'),
      );
      return {
        alarm,
        history: rows,
        firingTime: firingTime && formatDate(firingTime),
        tenancyId: claims.tenant,
      };
    },
  });
}
