import { useEffect } from 'react';
import { Image, ScrollView, StyleSheet, View } from 'react-native';
import { BackButtonHeader } from 'src/components/BackButtonHeader';
import { Card } from 'src/components/Card';
import { CardItemValue } from 'src/components/CardItemValue';
import type { AppNavigation } from 'src/components/navigators';
import { useFailureToast } from 'src/components/useFailureToast';
import { ALARMSPAGE, AlarmDetailsPage, NODATA } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import type { TabName } from 'src/foundation/routes';
import { Spacing, styles, Typography } from 'src/foundation/theme';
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
  /** The alarm is old, and can't be loaded again. */
  hasReloadError: boolean;
  parentScreen: TabName;
  navigation: AppNavigation;
}

export function AlarmDetails(props: Props) {
  const { alarmDetails: alarm, history, firingTime, compartment, parentScreen, navigation } = props;
  useEffect(() => {
    postAnalytics(AlarmDetailsPage, EventType.PAGE_VIEW_EVENT);
  }, []);

  const outageToast = useFailureToast(
    props.hasReloadError ? t('ErrorMessages.alarmDetailsError') : undefined,
  );
  const summary = formatAlarmSummary(alarm);
  return (
    <View style={styles.container}>
      <BackButtonHeader
        title={alarm.displayName}
        navigation={navigation}
        parent={parentScreen}
        stackParent={ALARMSPAGE}
        {...outageToast}
      />
      <ScrollView {...tabStop} contentContainerStyle={local.page}>
        <Card padded style={local.summary}>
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
            style={local.fields}
          >
            <Field name={t('AlarmDetailsScreen.summary')} value={summary} />
            <Field name={t('AlarmDetailsScreen.severity')} value={severityText(alarm.severity)} />
            <Field name={t('AlarmDetailsScreen.triggerTime')} value={firingTime ?? NODATA} />
          </View>
        </Card>

        <AlarmHistoryTable
          title={t('AlarmDetailsScreen.alarmHistory')}
          tableHead={[t('AlarmDetailsScreen.transitionTime'), t('AlarmDetailsScreen.transitionState')]}
          tableData={history}
          flexColumnWidth={[2, 1]}
        />

        <Card padded style={local.definition}>
          <Field name={t('AlarmDetailsScreen.suppressed')} value={alarm.suppression ? 'Yes' : 'No'} />
          <Field name={t('AlarmDetailsScreen.compartment')} value={compartment} />
          <Field name={t('AlarmDetailsScreen.namespace')} value={alarm.namespace} />
          <Field name={t('AlarmDetailsScreen.query')} value={alarm.query} />
        </Card>
      </ScrollView>
    </View>
  );
}

/** Values are never truncated: this is the only screen that shows them in full. */
const Field = ({ name, value = NODATA }: { name: string; value?: string }) => (
  <View>
    <CardItemValue header message={name} style={Typography.fieldLabel} />
    <CardItemValue message={value} lines={0} style={styles.regularText14} />
  </View>
);

const local = StyleSheet.create({
  page: { paddingBottom: Spacing.xl },
  definition: { gap: Spacing.m, marginTop: Spacing.xl },
  summary: { flexDirection: 'row', gap: Spacing.m },
  fields: { flex: 1, gap: Spacing.m },
});
