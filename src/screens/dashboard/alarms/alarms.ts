import { useEffect } from 'react';
import { ImageCatalog } from 'src/assets/icons';
import { type CloudError, type CloudQuery, requireList, useActiveScope, useCloudQuery } from 'src/data';
import {
  capitalizeWord,
  formatDate,
  retryRequestUpdate,
  sortListByReverseKey,
} from 'src/foundation/appUtils';
import { AlarmsReducer, ErrorCodes, LoadTime } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { store, useSection } from 'src/foundation/store';
import type { Alarm } from 'src/foundation/types';
import { kyrSdkIndex } from 'src/sdk';
import { APITimingMetrics, Metrics, mark, measureAndEmit } from 'src/telemetry';
import { toText } from 'src/telemetry/toText';
import { debug } from 'src/telemetry/tracing';

/** What fires, the latest first. An alarm that doesn't say since when comes last. */
export function filterAlarms(items: Alarm[]): Alarm[] {
  const { Firing } = kyrSdkIndex.monitoring.models.AlarmStatusSummary.Status;
  const firing = items.filter(({ status }) => status === Firing);
  return [
    ...sortListByReverseKey(
      firing.filter(({ timestampTriggered }) => timestampTriggered),
      'timestampTriggered',
    ),
    ...firing.filter(({ timestampTriggered }) => !timestampTriggered),
  ];
}

interface AlarmsPlace {
  region?: string;
  compartmentId?: string;
  /** The trigger times are shown in it, so another one loads the list again. */
  timezone?: string;
}

type MonitoringClient = InstanceType<typeof kyrSdkIndex.monitoring.MonitoringClient>;

async function gatherAlarms(client: MonitoringClient, compartmentId?: string) {
  debug(() => 'Entering gatherAlarms()');
  mark(Metrics.ALARMS_LIST);
  const request = { compartmentId, retryConfiguration: retryRequestUpdate() };
  debug(() => `Making listAlarmsStatus API call with options - listResourcesRequest: ${toText(request)}`);
  let hxrRequestId: string | undefined;
  const records = await kyrSdkIndex.common.paginatedRecordsWithLimit(request, async (page) => {
    const response = await client.listAlarmsStatus(page);
    debug(() => `listAlarmsStatus API Response - ${toText(response)}`);
    hxrRequestId = response.hxrRequestId;
    return {
      ...response,
      items: requireList<Alarm>(response.items, 'id', 'displayName', 'severity', 'status'),
    };
  });
  debug(() => 'Exiting gatherAlarms() with void');
  return { alarms: filterAlarms(records.map(({ value }) => value)), hxrRequestId };
}

export const alarmsQuery = ({
  region,
  compartmentId,
  timezone,
}: AlarmsPlace): CloudQuery<MonitoringClient, { alarms: Alarm[] }> => ({
  key: ['alarms', compartmentId, timezone],
  region,
  client: kyrSdkIndex.monitoring.MonitoringClient,
  metrics: { timing: APITimingMetrics.ALARMS_LIST, warnIfSlow: true, error: Metrics.ALARMS_LIST_ERROR },
  load: (client, { claims }) => gatherAlarms(client, compartmentId || claims.tenant),
});

/** Neither member is there while the alarms load. */
export interface Alarms {
  alarms?: Alarm[];
  error?: CloudError;
}

/**
 * The firing alarms of the active compartment. The home page and the alarms tab share one query: the home page shows
 * its latest result, while the tab loads it again when it opens and shows nothing old meanwhile.
 */
export function useAlarms(homePageView: boolean) {
  const { regionName, compartment } = useActiveScope();
  const timezone = useSection('Timezone')?.timezone;
  const query = useCloudQuery({
    ...alarmsQuery({ region: regionName, compartmentId: compartment?.id, timezone }),
    reusesResult: homePageView,
  });
  const isLoading = homePageView ? query.isLoading : query.isFetching;
  const error = isLoading ? undefined : query.error;
  const alarms = isLoading || error ? undefined : query.data?.alarms;

  useEffect(() => {
    if (!alarms && !error) return;
    store.dispatch({ type: AlarmsReducer, payload: { alarms: alarms ?? [] } });
    measureAndEmit(Metrics.ALARMS_LIST, LoadTime);
  }, [alarms, error]);
  return { alarms, error, refresh: query.refetch };
}

/** An alarm as a card shows it. */
export interface AlarmCard {
  kind: 'alarm';
  keyId: string;
  alarm: string;
  severity: string;
  /** when it was triggered */
  id: string;
}

export type AlarmRow =
  AlarmCard | { kind: 'loading' } | { kind: 'empty' } | { kind: 'failed'; message: string };

export const alarmCard = ({ id, displayName, severity, timestampTriggered }: Alarm): AlarmCard => ({
  kind: 'alarm',
  keyId: id,
  alarm: displayName,
  severity,
  id: formatDate(timestampTriggered),
});

export function alarmRows({ alarms, error }: Alarms): AlarmRow[] {
  if (error) {
    const isDenied = error.statusCode === ErrorCodes.NotFound;
    return [
      { kind: 'failed', message: t(isDenied ? 'ErrorMessages.accessDenied' : 'ErrorMessages.alarmsError') },
    ];
  }
  if (!alarms) return [{ kind: 'loading' }];
  return alarms.length ? alarms.map(alarmCard) : [{ kind: 'empty' }];
}

/** The service writes severities in capitals. */
export const severityText = (severity: string) => capitalizeWord(severity.toLowerCase());

export function getAlarmIcon(severity: string) {
  const { Severity } = kyrSdkIndex.monitoring.models.AlarmStatusSummary;
  switch (severity) {
    case Severity.Info:
      return ImageCatalog.infoAlarms;
    case Severity.Warning:
      return ImageCatalog.warningAlarms;
    case Severity.Error:
      return ImageCatalog.errorAlarms;
    default:
      return ImageCatalog.criticalAlarms;
  }
}
