import { ImageCatalog } from 'src/assets/icons';
import { type Failure, failureOf, useLoad } from 'src/components/loads';
import { clientIn, usePlace } from 'src/data/place';
import {
  capitalizeWord,
  formatDate,
  retryRequestUpdate,
  sortListByReverseKey,
} from 'src/foundation/appUtils';
import { AlarmsReducer, ErrorCodes } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { store, useSection } from 'src/foundation/store';
import type { Alarm } from 'src/foundation/types';
import { kyrSdkIndex } from 'src/sdk';
import { APITimingMetrics, logAllTelemetry, Metrics, mark, TelemetryType } from 'src/telemetry';
import { debug, traced } from 'src/telemetry/tracing';

export interface Alarms {
  alarms: Alarm[];
  tenantName?: string;
  failure?: Failure;
}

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

const gatherAlarms = traced(
  'gatherAlarms',
  async (regionName?: string, compartmentId?: string): Promise<Alarms> => {
    let requestUrl = regionName ?? '';
    let tenantName: string | undefined;
    mark(Metrics.ALARMS_LIST);
    try {
      const { client, claims } = await clientIn(kyrSdkIndex.monitoring.MonitoringClient, regionName);
      tenantName = claims.tenant_name;
      requestUrl = client.endpoint;

      const request = {
        compartmentId: compartmentId || claims.tenant,
        retryConfiguration: retryRequestUpdate(),
      };
      debug(
        () =>
          `Making listAlarmsStatus API call with options - listResourcesRequest: ${JSON.stringify(request)}`,
      );
      mark(APITimingMetrics.ALARMS_LIST);
      let hxrRequestId: string | undefined;
      const records = await kyrSdkIndex.common.paginatedRecordsWithLimit(request, async (page) => {
        const response = await client.listAlarmsStatus(page);
        hxrRequestId = response.hxrRequestId;
        return response;
      });
      logAllTelemetry(APITimingMetrics.ALARMS_LIST, TelemetryType.Load, { hxrRequestId });
      return { alarms: filterAlarms(records.map(({ value }) => value)), tenantName };
    } catch (error) {
      return {
        alarms: [],
        tenantName,
        failure: await failureOf(error, Metrics.ALARMS_LIST_ERROR, requestUrl),
      };
    }
  },
);

/** Names a place, for answers to be told apart. */
export const placeOf = (regionName?: string, compartmentId?: string) =>
  JSON.stringify([regionName, compartmentId]);

// Pages and the session load ask each by itself and share one list: an older answer never replaces a newer one.
let started = 0;
let shared = 0;

function share(turn: number, place: string, { alarms, failure }: Alarms) {
  if (turn <= shared) return;
  shared = turn;
  store.dispatch({ type: AlarmsReducer, payload: { alarms, failed: Boolean(failure), place } });
}

let ahead: { place: string; turn: number; answer: Promise<Alarms> } | undefined;

/** Asks for the alarms of a place before a page does. The answer is for whoever asks first, if it is for that place. */
export function askAhead(regionName: string, compartmentId: string): void {
  const asked = {
    place: placeOf(regionName, compartmentId),
    turn: ++started,
    answer: gatherAlarms(regionName, compartmentId),
  };
  ahead = asked;
  // A page that is not there yet finds them in the shared list.
  asked.answer.then((answer) => {
    if (ahead === asked) share(asked.turn, asked.place, answer);
  });
}

/** What was asked for in one session is not for the next. */
export function forgetAhead(): void {
  ahead = undefined;
}

function ask(regionName: string | undefined, compartmentId: string | undefined) {
  const asked = ahead;
  forgetAhead();
  if (asked?.place === placeOf(regionName, compartmentId)) return asked;
  return { turn: ++started, answer: gatherAlarms(regionName, compartmentId) };
}

/** What fires where the customer stands; nothing while it loads. `refresh` tells one pull on the list from the next. */
export function useAlarms(refresh = 0): Alarms | undefined {
  const { regionName, compartment } = usePlace();
  // The times are shown in the customer's time zone.
  const timezone = useSection('Timezone')?.timezone;
  const { result, isCurrent } = useLoad(
    JSON.stringify([regionName, compartment?.id, timezone, refresh]),
    async (isNewest) => {
      const { turn, answer } = ask(regionName, compartment?.id);
      const gathered = await answer;
      if (isNewest()) share(turn, placeOf(regionName, compartment?.id), gathered);
      return gathered;
    },
  );
  return isCurrent ? result : undefined;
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

export function alarmRows(result?: Alarms): AlarmRow[] {
  if (!result) return [{ kind: 'loading' }];
  const { alarms, failure } = result;
  if (failure) {
    const isDenied = failure.statusCode === ErrorCodes.NotFound;
    return [
      { kind: 'failed', message: t(isDenied ? 'ErrorMessages.accessDenied' : 'ErrorMessages.alarmsError') },
    ];
  }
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
