import { useEffect } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { BackButtonHeader } from 'src/components/BackButtonHeader';
import { CardItemValue } from 'src/components/CardItemValue';
import type { AppNavigation } from 'src/components/navigators';
import { ALARMSPAGE, AlarmDetailsPage, NODATA } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import type { TabName } from 'src/foundation/routes';
import { styles } from 'src/foundation/theme';
import { tabStop } from 'src/platform/keyboard';
import { EventType, postAnalytics } from 'src/telemetry';
import { AlarmHistoryTable } from './AlarmHistoryTable';
import { type AlarmHistoryRow, formatAlarmSummary } from './alarmHistory';
import { getAlarmIcon, severityText } from './alarms';
import type { AlarmRecord } from './useAlarmDetails';

interface Props {
  alarmDetails: AlarmRecord;
  history: AlarmHistoryRow[];
  firingTime?: string;
  /** The name of the compartment. */
  compartment: string;
  parentScreen: TabName;
  navigation: AppNavigation;
}

export function AlarmDetails(props: Props) {
  const { alarmDetails: alarm, history, firingTime, compartment, parentScreen, navigation } = props;
  useEffect(() => {
    postAnalytics(AlarmDetailsPage, EventType.PAGE_VIEW_EVENT);
  }, []);

  const summary = formatAlarmSummary(alarm);
  return (
    <View style={styles.container}>
      <BackButtonHeader
        title={alarm.displayName}
        navigation={navigation}
        parent={parentScreen}
        stackParent={ALARMSPAGE}
      />
      <ScrollView {...tabStop} contentContainerStyle={local.page}>
        <View style={[styles.cardContainer, local.card, local.summary]}>
          <Image
            accessible
            accessibilityRole="text"
            accessibilityLabel={t('AccessibilityLabelsAndHints.alarmStatusIcon') + alarm.severity}
            source={getAlarmIcon(alarm.severity)}
            style={styles.thumbnail}
          />
          <View
            accessible
            accessibilityRole="text"
            accessibilityLabel={t('AccessibilityLabelsAndHints.alarmDetailsSection', {
              summary,
              severity: alarm.severity.toLowerCase(),
              time: firingTime ?? t('Limits.noData'),
            })}
            testID="alarmDetailsSection"
            style={local.facts}
          >
            <Fact name={t('AlarmDetailsScreen.summary')} value={summary} />
            <Fact name={t('AlarmDetailsScreen.severity')} value={severityText(alarm.severity)} />
            <Fact name={t('AlarmDetailsScreen.triggerTime')} value={firingTime ?? NODATA} />
          </View>
        </View>

        <AlarmHistoryTable
          title={t('AlarmDetailsScreen.alarmHistory')}
          tableHead={[t('AlarmDetailsScreen.transitionTime'), t('AlarmDetailsScreen.transitionState')]}
          tableData={history}
          flexColumnWidth={[2, 1]}
        />

        <View style={[styles.cardContainer, local.card, local.last]}>
          <Fact name={t('AlarmDetailsScreen.suppressed')} value={alarm.suppression ? 'Yes' : 'No'} />
          <Fact name={t('AlarmDetailsScreen.compartment')} value={compartment} />
          <Fact name={t('AlarmDetailsScreen.namespace')} value={alarm.namespace} />
          <Fact name={t('AlarmDetailsScreen.query')} value={alarm.query} />
        </View>
      </ScrollView>
    </View>
  );
}

/** A value is given all the lines that it needs: this page is where one reads it in full. */
const Fact = ({ name, value = NODATA }: { name: string; value?: string }) => (
  <View>
    <CardItemValue header message={name} style={styles.compartmentCardTitle} />
    <CardItemValue message={value} lines={0} style={styles.regularText14} />
  </View>
);

const local = StyleSheet.create({
  page: { paddingBottom: 20 },
  card: { padding: 16, marginBottom: 0 },
  last: { gap: 12, marginTop: 20 },
  summary: { flexDirection: 'row', gap: 12 },
  facts: { flex: 1, gap: 12 },
});
