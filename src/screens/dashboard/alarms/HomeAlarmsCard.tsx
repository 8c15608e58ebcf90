import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { Card } from 'src/components/Card';
import { ErrorBanner } from 'src/components/ErrorBanner';
import type { AppNavigation } from 'src/components/navigators';
import { PlaceholderWithMedia } from 'src/components/Placeholders';
import { useActiveScope, useClaims } from 'src/data';
import { ALARMSPAGE } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { STACK_ROOT } from 'src/foundation/routes';
import { Spacing, styles } from 'src/foundation/theme';
import type { Alarm } from 'src/foundation/types';
import { SectionHeader } from '../SectionHeader';
import { useReloadOnReturn } from '../useReloadOnReturn';
import { AlarmCardItem } from './AlarmCardItem';
import { alarmCard, type useAlarms } from './alarms';

const MAX_ALARMS_SHOWN = 2;
const ALARM_ROW_HEIGHT = 100;

interface Props extends ReturnType<typeof useAlarms> {
  navigation: AppNavigation;
}

/** The home screen's card with the most recent firing alarms. */
export function HomeAlarmsCard({ navigation, ...query }: Props) {
  const { alarms, error } = query;
  const isWaiting = useReloadOnReturn(query);
  const { compartment } = useActiveScope();
  const claims = useClaims();
  const compartmentName = compartment?.name || claims?.tenant_name;
  return (
    <View>
      <SectionHeader
        title={compartmentName ? `${t('HomeScreen.alarm')} in ${compartmentName}` : t('HomeScreen.alarm')}
        count={alarms?.length}
        link={t('HomeScreen.viewAll')}
        onLink={() => navigation.navigate(ALARMSPAGE, { screen: STACK_ROOT, pop: true })}
      />
      {alarms ? (
        <LatestAlarms alarms={alarms} navigation={navigation} />
      ) : error && !isWaiting ? (
        <LoadError />
      ) : (
        <Skeleton />
      )}
    </View>
  );
}

/** Reserves the height of two alarm rows. */
const Skeleton = () => (
  <Card style={styles.cardContainer}>
    <View style={local.skeletonRow}>
      <PlaceholderWithMedia />
    </View>
    <View style={styles.hairline} />
    <View style={local.skeletonRow}>
      <PlaceholderWithMedia />
    </View>
  </Card>
);

const LoadError = () => <ErrorBanner message={t('HomeScreen.noAlarm')} />;

function LatestAlarms({ alarms, navigation }: { alarms: Alarm[]; navigation: AppNavigation }) {
  if (alarms.length === 0)
    return (
      <ErrorBanner
        positive
        message={t('HomeScreen.emptyAlarm')}
        testID="emptyAlarm"
        accessibilityLabel={t('HomeScreen.emptyAlarm')}
      />
    );
  return (
    <Card style={styles.cardContainer}>
      {alarms
        .slice(0, MAX_ALARMS_SHOWN)
        .map(alarmCard)
        .map((card, index) => (
          <Fragment key={card.keyId}>
            {index > 0 && <View style={styles.hairline} />}
            <AlarmCardItem {...card} homePageView navigation={navigation} />
          </Fragment>
        ))}
    </Card>
  );
}

const local = StyleSheet.create({
  skeletonRow: { height: ALARM_ROW_HEIGHT, justifyContent: 'center', paddingHorizontal: Spacing.m },
});
