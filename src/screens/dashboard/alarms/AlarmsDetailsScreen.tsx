import { useEffect, useState } from 'react';
import { ErrorLoading } from 'src/components/ErrorLoading';
import { KeyFailure } from 'src/components/KeyFailure';
import { type Failure, failureOf, useLoad } from 'src/components/loads';
import type { AppNavigation } from 'src/components/navigators';
import { PlaceholderLoader } from 'src/components/Placeholders';
import { clientIn, usePlace } from 'src/data/place';
import { formatDate, retryRequestUpdate } from 'src/foundation/appUtils';
import { AlarmDetailsPage, LoadTime, PageVisit } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import type { AlarmDetailsParams } from 'src/foundation/routes';
import { useSection } from 'src/foundation/store';
import { kyrSdkIndex } from 'src/sdk';
import { APITimingMetrics, Metrics, mark, measureAndEmit, PageVisitMetrics } from 'src/telemetry';
import { AlarmDetails } from './AlarmDetails';
import { type AlarmHistoryRow, parseAlarmHistory } from './alarmHistory';

export interface AlarmRecord {
  displayName: string;
  severity: string;
  query?: string;
  /** How long the query has to be satisfied: a number and a letter for its unit. */
  resolution?: string;
  namespace?: string;
  suppression?: object | null;
}

interface Details {
  alarm?: AlarmRecord;
  history: AlarmHistoryRow[];
  /** As it is shown. */
  firingTime?: string;
  tenancyId?: string;
  failure?: Failure;
}

async function gatherData(alarmId: string, regionName?: string): Promise<Details> {
  let requestUrl = '';
  mark(Metrics.ALARMS_DETAILS);
  try {
    const { client, claims } = await clientIn(kyrSdkIndex.monitoring.MonitoringClient, regionName);
    requestUrl = client.endpoint;

    const request = { alarmId, retryConfiguration: retryRequestUpdate() };
    mark(APITimingMetrics.ALARMS_DETAILS);
    const { alarm } = await client.getAlarm(request);
    measureAndEmit(APITimingMetrics.ALARMS_DETAILS, LoadTime);
    mark(APITimingMetrics.ALARMS_HISTORY);
    const { alarmHistoryCollection } = await client.getAlarmHistory(request);
    measureAndEmit(APITimingMetrics.ALARMS_HISTORY, LoadTime);

    const { rows, firingTime } = parseAlarmHistory(alarmHistoryCollection.entries);
    return {
      alarm,
      history: rows,
      firingTime: firingTime && formatDate(firingTime),
      tenancyId: claims.tenant,
    };
  } catch (error) {
    return { history: [], failure: await failureOf(error, Metrics.ALARMS_DETAILS_ERROR, requestUrl) };
  }
}

interface Props {
  navigation: AppNavigation;
  route: { params: AlarmDetailsParams };
}

/** Whatever is opened is another page and loads from the start, also when it is the same alarm again. */
export function AlarmsDetailsScreen({ navigation, route: { params } }: Props) {
  const [opening, setOpening] = useState({ params, count: 0 });
  if (opening.params !== params) setOpening({ params, count: opening.count + 1 });
  return <Page key={opening.count} navigation={navigation} {...params} />;
}

function Page({ navigation, alarmId, parentScreen }: AlarmDetailsParams & { navigation: AppNavigation }) {
  // The alarm stays where it is when the customer moves on to another region or compartment.
  const [{ regionName, compartment }] = useState(usePlace());
  const timezone = useSection('Timezone')?.timezone;
  const { result } = useLoad(timezone ?? '', () => gatherData(alarmId, regionName));

  useEffect(() => {
    if (!result?.alarm) return;
    measureAndEmit(Metrics.ALARMS_DETAILS, LoadTime);
    measureAndEmit(PageVisitMetrics.ALARMS_DETAILS, PageVisit);
  }, [result]);

  if (!result) return <PlaceholderLoader text={t('Limits.loading')} />;
  if (result.failure?.keyPairingFail) return <KeyFailure page={AlarmDetailsPage} navigation={navigation} />;
  if (!result.alarm)
    return <ErrorLoading message={t('ErrorMessages.alarmDetailsError')} navigator={navigation} />;
  return (
    <AlarmDetails
      alarmDetails={result.alarm}
      history={result.history}
      firingTime={result.firingTime}
      compartment={compartment?.name || result.tenancyId || ''}
      parentScreen={parentScreen}
      navigation={navigation}
    />
  );
}
