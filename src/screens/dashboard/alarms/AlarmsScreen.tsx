import { useEffect, useEffectEvent } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { BackButtonHeader } from 'src/components/BackButtonHeader';
import { Card, CardSegment } from 'src/components/Card';
import { CompartmentPicker } from 'src/components/CompartmentPicker';
import { ErrorLoading } from 'src/components/ErrorLoading';
import { InfoText } from 'src/components/InfoText';
import type { AppNavigation } from 'src/components/navigators';
import { PageFrame } from 'src/components/PageFrame';
import { PlaceholderLoader } from 'src/components/Placeholders';
import { Text } from 'src/components/Text';
import { useUpdateLog } from 'src/components/useUpdateLog';
import { ALARMSPAGE } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { PAGE_MARGIN, Spacing, styles } from 'src/foundation/theme';
import { PullToRefresh } from 'src/platform/PullToRefresh';
import { logAllTelemetry, PageVisitMetrics, TelemetryType } from 'src/telemetry';
import { AlarmCardItem } from './AlarmCardItem';
import { type AlarmRow, alarmRows, useAlarms } from './alarms';
import { HomeAlarmsCard } from './HomeAlarmsCard';

interface Props {
  navigation: AppNavigation;
  /** Renders the home screen's alarms card instead of the full screen. */
  homePageView?: boolean;
}

/** The firing alarms of the active compartment. */
export function AlarmsScreen({ navigation, homePageView = false }: Props) {
  const query = useAlarms(homePageView);
  const { alarms, error } = query;
  useUpdateLog('AlarmsContainer', { homePageView }, { alarms, errorCode: error?.statusCode });

  if (homePageView) return <HomeAlarmsCard alarms={alarms} error={error} navigation={navigation} />;
  return (
    <PageFrame page={ALARMSPAGE} navigation={navigation}>
      <AlarmsView {...query} navigation={navigation} />
    </PageFrame>
  );
}

interface ViewProps extends ReturnType<typeof useAlarms> {
  navigation: AppNavigation;
}

function AlarmsView({ alarms, error, refetch, refetchForUser, navigation }: ViewProps) {
  const rows = alarmRows({ alarms, error });
  const hasAlarms = rows[0]?.kind === 'alarm';
  useEffect(() => {
    if (hasAlarms)
      logAllTelemetry(PageVisitMetrics.ALARMS_LIST, TelemetryType.PageView, {
        analyticsMetricName: ALARMSPAGE,
      });
  }, [hasAlarms]);

  // Opening the page replaces a load that has failed or is still running, such as the home screen's.
  const onOpen = useEffectEvent(refetch);
  useEffect(() => {
    onOpen();
  }, []);

  return (
    <View style={styles.container}>
      <BackButtonHeader title={t('HomeScreen.alarm')} navigation={navigation} />
      <FlatList
        data={rows}
        keyExtractor={(row) => (row.kind === 'alarm' ? row.keyId : row.kind)}
        refreshControl={<PullToRefresh refreshing={false} onRefresh={refetchForUser} />}
        ListHeaderComponent={
          <View style={local.header}>
            <InfoText message={t('InfoText.alarms')} style={{ paddingHorizontal: PAGE_MARGIN }} />
            <CompartmentPicker />
          </View>
        }
        renderItem={({ item, index }) => (
          <Row row={item} navigation={navigation} isFirst={index === 0} isLast={index === rows.length - 1} />
        )}
      />
    </View>
  );
}

interface RowProps {
  row: AlarmRow;
  navigation: AppNavigation;
  isFirst: boolean;
  isLast: boolean;
}

function Row({ row, navigation, isFirst, isLast }: RowProps) {
  switch (row.kind) {
    case 'loading':
      return <PlaceholderLoader text={t('Limits.loading')} />;
    case 'failed':
      return <ErrorLoading message={row.message} isDenied={row.isDenied} navigator={navigation} />;
    case 'empty':
      return (
        <Card style={styles.noAlarmsContent}>
          <Text style={styles.cardItemText}>{t('HomeScreen.emptyAlarm')}</Text>
        </Card>
      );
    case 'alarm':
      return (
        <CardSegment first={isFirst} last={isLast}>
          <AlarmCardItem {...row} homePageView={false} navigation={navigation} />
        </CardSegment>
      );
  }
}

const local = StyleSheet.create({
  header: { gap: Spacing.m, marginBottom: Spacing.m },
});
