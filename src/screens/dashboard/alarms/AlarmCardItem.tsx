import { Image, View } from 'react-native';
import { ListRow } from 'src/components/ListRow';
import type { AppNavigation } from 'src/components/navigators';
import { ALARMSPAGE, AlarmDetailsPage, HOMEPAGE } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import type { AlarmDetailsParams } from 'src/foundation/routes';
import { Spacing, styles } from 'src/foundation/theme';
import { LabeledValue } from '../LabeledValue';
import { type AlarmCard, getAlarmIcon, severityText } from './alarms';

/** From the home screen, `initial: false` puts the alarms list under the details in the alarms stack. */
export function openAlarmDetails(homePageView: boolean, navigation: AppNavigation, alarmId: string) {
  const params: AlarmDetailsParams = { alarmId, parentScreen: homePageView ? HOMEPAGE : ALARMSPAGE };
  if (homePageView) navigation.navigate(ALARMSPAGE, { screen: AlarmDetailsPage, params, initial: false });
  else navigation.navigate(AlarmDetailsPage, params);
}

interface Props extends Omit<AlarmCard, 'kind'> {
  homePageView: boolean;
  navigation: AppNavigation;
}

export function AlarmCardItem({ alarm, id, severity, keyId, homePageView, navigation }: Props) {
  const shownSeverity = severityText(severity);
  return (
    <ListRow
      accessibilityLabel={t('AccessibilityLabelsAndHints.homePageAlarm', {
        name: alarm,
        severity: shownSeverity,
        time: id,
      })}
      testID="homePageAlarm"
      onPress={() => openAlarmDetails(homePageView, navigation, keyId)}
      leading={<Image source={getAlarmIcon(severity)} style={styles.cardAlarmIcon} />}
    >
      <View style={{ gap: Spacing.xxs }}>
        <LabeledValue name={t('AlarmScreen.name')} value={alarm} lines={homePageView ? 1 : undefined} />
        <LabeledValue name={t('AlarmScreen.severity')} value={shownSeverity} />
        {/* In a bidi isolate, or the English name would reorder an Arabic date. */}
        <LabeledValue name={t('AlarmScreen.timestamp')} value={`\u2068${id}\u2069`} />
      </View>
    </ListRow>
  );
}
