import { useEffect, useState } from 'react';
import { ErrorLoading } from 'src/components/ErrorLoading';
import type { AppNavigation } from 'src/components/navigators';
import { PageFrame } from 'src/components/PageFrame';
import { PlaceholderLoader } from 'src/components/Placeholders';
import { useActiveScope } from 'src/data';
import { AlarmDetailsPage, LoadTime, PageVisit } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import type { AlarmDetailsParams } from 'src/foundation/routes';
import { Metrics, measureAndEmit, PageVisitMetrics } from 'src/telemetry';
import { AlarmDetails } from './AlarmDetails';
import { useAlarmDetails } from './useAlarmDetails';

interface Props {
  navigation: AppNavigation;
  route: { params: AlarmDetailsParams };
}

/** Each navigation here remounts the content and loads again, even for the same alarm. */
export function AlarmsDetailsScreen({ navigation, route: { params } }: Props) {
  const [visit, setVisit] = useState({ params, count: 0 });
  if (visit.params !== params) setVisit({ params, count: visit.count + 1 });
  return (
    <PageFrame page={AlarmDetailsPage} navigation={navigation} checksTimeout={false}>
      <Content key={visit.count} visit={visit.count} navigation={navigation} {...params} />
    </PageFrame>
  );
}

type ContentProps = AlarmDetailsParams & { visit: number; navigation: AppNavigation };

function Content({ alarmId, parentScreen, visit, navigation }: ContentProps) {
  // Keep the scope that the screen opened with, even if the user switches region or compartment.
  const [{ regionName, compartment }] = useState(useActiveScope());
  const { data, error, reloadError } = useAlarmDetails(alarmId, regionName, visit);

  useEffect(() => {
    if (!data) return;
    measureAndEmit(Metrics.ALARMS_DETAILS, LoadTime);
    measureAndEmit(PageVisitMetrics.ALARMS_DETAILS, PageVisit);
  }, [data]);

  if (error) return <ErrorLoading message={t('ErrorMessages.alarmDetailsError')} navigator={navigation} />;
  if (!data) return <PlaceholderLoader text={t('Limits.loading')} />;
  return (
    <AlarmDetails
      alarmDetails={data.alarm}
      history={data.history}
      firingTime={data.firingTime}
      compartment={compartment?.name || data.tenancyId || ''}
      hasReloadError={reloadError !== undefined}
      parentScreen={parentScreen}
      navigation={navigation}
    />
  );
}
