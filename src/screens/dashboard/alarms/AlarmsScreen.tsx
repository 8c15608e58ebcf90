import { useEffect, useState } from 'react';
import { FlatList, StyleSheet, View } from 'react-native';
import { BackButtonHeader } from 'src/components/BackButtonHeader';
import { CompartmentPicker } from 'src/components/CompartmentPicker';
import { ErrorLoading } from 'src/components/ErrorLoading';
import { InfoText } from 'src/components/InfoText';
import { KeyFailure } from 'src/components/KeyFailure';
import type { AppNavigation } from 'src/components/navigators';
import { PlaceholderLoader } from 'src/components/Placeholders';
import { Text } from 'src/components/Text';
import { useUpdateLog } from 'src/components/useUpdateLog';
import { useTokenDead } from 'src/data/useTokenDead';
import { ALARMSPAGE, LoadTime } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import { PullToRefresh } from 'src/platform/PullToRefresh';
import { logAllTelemetry, Metrics, measureAndEmit, PageVisitMetrics, TelemetryType } from 'src/telemetry';
import { AlarmCardItem } from './AlarmCardItem';
import { type AlarmRow, type Alarms, alarmRows, useAlarms } from './alarms';
import { HomeAlarmsCard } from './HomeAlarmsCard';

interface Props {
  navigation: AppNavigation;
  /** A section of the home page in place of a page. */
  homePageView?: boolean;
}

/** What fires in the active compartment. */
export function AlarmsScreen({ navigation, homePageView = false }: Props) {
  const [pulls, setPulls] = useState(0);
  const result = useAlarms(pulls);
  const tokenDead = useTokenDead();
  useUpdateLog('AlarmsContainer', { homePageView }, { result, tokenDead });
  useEffect(() => {
    if (result) measureAndEmit(Metrics.ALARMS_LIST, LoadTime);
  }, [result]);

  if (tokenDead)
    return <ErrorLoading message={t('ErrorMessages.sessionTimeoutError')} navigator={navigation} />;
  if (homePageView) return <HomeAlarmsCard navigation={navigation} tenantName={result?.tenantName} />;
  return <AlarmsView result={result} refresh={() => setPulls(pulls + 1)} navigation={navigation} />;
}

interface ViewProps {
  result?: Alarms;
  refresh: () => void;
  navigation: AppNavigation;
}

function AlarmsView({ result, refresh, navigation }: ViewProps) {
  const rows = alarmRows(result);
  const fires = rows[0]?.kind === 'alarm';
  useEffect(() => {
    if (fires)
      logAllTelemetry(PageVisitMetrics.ALARMS_LIST, TelemetryType.PageView, {
        analyticsMetricName: ALARMSPAGE,
      });
  }, [fires]);

  if (result?.failure?.keyPairingFail) return <KeyFailure page={ALARMSPAGE} navigation={navigation} />;
  return (
    <View style={styles.container}>
      <BackButtonHeader title={t('HomeScreen.alarm')} navigation={navigation} />
      <FlatList
        data={rows}
        keyExtractor={(row) => (row.kind === 'alarm' ? row.keyId : row.kind)}
        refreshControl={<PullToRefresh refreshing={false} onRefresh={refresh} />}
        ListHeaderComponent={
          <View style={look.top}>
            <InfoText message={t('InfoText.alarms')} style={styles.accountShortcutContainer} />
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
      return <ErrorLoading message={row.message} navigator={navigation} />;
    case 'empty':
      return (
        <View style={[styles.cardContainer, styles.noAlarmsContent]}>
          <Text style={styles.cardItemText}>{t('HomeScreen.emptyAlarm')}</Text>
        </View>
      );
    case 'alarm':
      return (
        <View
          style={[styles.resourceListCardContainer, look.row, isFirst && look.first, isLast && look.last]}
        >
          <AlarmCardItem {...row} homePageView={false} navigation={navigation} />
        </View>
      );
  }
}

// Together the rows make one card.
const look = StyleSheet.create({
  top: { gap: 12, marginBottom: 12 },
  row: { borderTopWidth: 1 },
  first: { borderTopLeftRadius: 14, borderTopRightRadius: 14 },
  last: { borderBottomWidth: 1, borderBottomLeftRadius: 14, borderBottomRightRadius: 14 },
});
