import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorBanner } from 'src/components/ErrorBanner';
import type { AppNavigation } from 'src/components/navigators';
import { PlaceholderWithMedia } from 'src/components/Placeholders';
import { usePlace } from 'src/data/place';
import { ALARMSPAGE, AlarmsReducer } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { STACK_ROOT } from 'src/foundation/routes';
import { useSection } from 'src/foundation/store';
import { styles } from 'src/foundation/theme';
import type { Alarm } from 'src/foundation/types';
import { SectionHeader } from '../SectionHeader';
import { AlarmCardItem } from './AlarmCardItem';
import { alarmCard, placeOf } from './alarms';

const cardsShown = 2;

interface Props {
  navigation: AppNavigation;
  /** Stands for the compartment while none is active. */
  tenantName?: string;
}

/** The latest of the alarms that fire, for the home page. */
export function HomeAlarmsCard({ navigation, tenantName }: Props) {
  const { regionName, compartment } = usePlace();
  const { alarms = [], failed, place: placeOfAlarms } = useSection(AlarmsReducer) ?? {};
  const loading = placeOfAlarms !== placeOf(regionName, compartment?.id);
  const place = compartment?.name || tenantName;
  const isCounted = !loading && !failed;
  return (
    <View>
      <SectionHeader
        title={place ? `${t('HomeScreen.alarm')} in ${place}` : t('HomeScreen.alarm')}
        count={isCounted ? alarms.length : undefined}
        link={t('HomeScreen.viewAll')}
        onLink={() => navigation.navigate(ALARMSPAGE, { screen: STACK_ROOT, pop: true })}
      />
      {loading ? <Waiting /> : failed ? <Failed /> : <Latest alarms={alarms} navigation={navigation} />}
    </View>
  );
}

/** Keeps the place of two alarms. */
const Waiting = () => (
  <View style={styles.cardContainer}>
    <View style={look.waiting}>
      <PlaceholderWithMedia />
    </View>
    <View style={styles.hairline} />
    <View style={look.waiting}>
      <PlaceholderWithMedia />
    </View>
  </View>
);

const Failed = () => <ErrorBanner message={t('HomeScreen.noAlarm')} />;

function Latest({ alarms, navigation }: { alarms: Alarm[]; navigation: AppNavigation }) {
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
    <View style={styles.cardContainer}>
      {alarms
        .slice(0, cardsShown)
        .map(alarmCard)
        .map((card, index) => (
          <Fragment key={card.keyId}>
            {index > 0 && <View style={styles.hairline} />}
            <AlarmCardItem {...card} homePageView navigation={navigation} />
          </Fragment>
        ))}
    </View>
  );
}

const look = StyleSheet.create({ waiting: { height: 100, justifyContent: 'center', paddingHorizontal: 12 } });
