import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';
import { ErrorBanner } from 'src/components/ErrorBanner';
import type { AppNavigation } from 'src/components/navigators';
import { PlaceholderWithMedia } from 'src/components/Placeholders';
import { useActiveScope, useClaims } from 'src/data';
import { ALARMSPAGE } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { STACK_ROOT } from 'src/foundation/routes';
import { styles } from 'src/foundation/theme';
import type { Alarm } from 'src/foundation/types';
import { SectionHeader } from '../SectionHeader';
import { AlarmCardItem } from './AlarmCardItem';
import { type Alarms, alarmCard } from './alarms';

const cardsShown = 2;

interface Props extends Alarms {
  navigation: AppNavigation;
}

/** The latest of the alarms that fire, for the home page. */
export function HomeAlarmsCard({ alarms, error, navigation }: Props) {
  const { compartment } = useActiveScope();
  const claims = useClaims();
  const place = compartment?.name || claims?.tenant_name;
  return (
    <View>
      <SectionHeader
        title={place ? `${t('HomeScreen.alarm')} in ${place}` : t('HomeScreen.alarm')}
        count={alarms?.length}
        link={t('HomeScreen.viewAll')}
        onLink={() => navigation.navigate(ALARMSPAGE, { screen: STACK_ROOT, pop: true })}
      />
      {alarms ? <Latest alarms={alarms} navigation={navigation} /> : error ? <Failed /> : <Waiting />}
    </View>
  );
}

/** Keeps the place of two alarms. */
const Waiting = () => (
  <View style={styles.cardContainer}>
    <View style={local.waiting}>
      <PlaceholderWithMedia />
    </View>
    <View style={styles.hairline} />
    <View style={local.waiting}>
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

const local = StyleSheet.create({
  waiting: { height: 100, justifyContent: 'center', paddingHorizontal: 12 },
});
