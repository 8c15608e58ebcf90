/*
 * Shows the settings of the active account and, below them, those of the app. `useAutomaticSignIn`
 * drives the account part: it supplies the value of the switch, locks it while a change runs, and
 * yields an outcome that appears as a toast until it is closed. The time zone comes from the
 * store; a choice goes to storage and to the store, and the store's update brings the new value
 * back to this page.
 */
import { useEffect } from 'react';
import { ScrollView, View } from 'react-native';
import { getIDPTokenPart } from 'src/auth';
import { BackButtonHeader } from 'src/components/BackButtonHeader';
import { DividerLine } from 'src/components/DividerLine';
import { DropdownPicker } from 'src/components/DropdownPicker';
import { useInsets } from 'src/components/insets';
import { keyOutcomeToasts } from 'src/components/keyOutcome';
import type { AppNavigation } from 'src/components/navigators';
import { Text } from 'src/components/Text';
import { ToastNotifier } from 'src/components/ToastNotifier';
import { timezones } from 'src/foundation/appUtils';
import { ACTIONS, AuthDocUrl, SETTINGS } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { storeData } from 'src/foundation/storage';
import { store, useSection } from 'src/foundation/store';
import { Spacing, styles } from 'src/foundation/theme';
import { EventType, postAnalytics } from 'src/telemetry';
import { useAutomaticSignIn } from './automaticSignIn';
import { SettingItem } from './SettingItem';
import { SettingsSectionHeader } from './SettingsSectionHeader';

/**
 * The value doubles as the label, so the page can build the picker's `defaultValue` from the
 * current time zone alone, without searching this list.
 */
const choices = Object.values(timezones).map((value) => ({ name: value, value }));

export function SettingsPage({ navigation }: { navigation: AppNavigation }) {
  const signIn = useAutomaticSignIn(navigation);
  // The local time zone applies as long as the store holds no choice.
  const timezone = useSection('Timezone')?.timezone ?? timezones.local;
  const { bottom } = useInsets();

  // Every render counts as a page view.
  useEffect(() => {
    postAnalytics(SETTINGS, EventType.PAGE_VIEW_EVENT);
  });

  // The toast is keyed by its outcome, so a different outcome mounts a new toast instead of
  // changing the open one. The fingerprint needs both conditions: while the switch is being turned
  // on, `isOn` is already true but the fingerprint is still "", and while it is being turned off,
  // `isOn` is false although the old fingerprint is still held.
  return (
    <View style={styles.container}>
      <BackButtonHeader title={t('DrawerContent.settings')} navigation={navigation} />
      {signIn.outcome && (
        <ToastNotifier
          key={signIn.outcome}
          {...keyOutcomeToasts[signIn.outcome]}
          customStyle={styles.backButtonToastCustom}
          onCloseCallback={signIn.closeOutcome}
        />
      )}
      <ScrollView contentContainerStyle={{ paddingBottom: Spacing.xl + bottom }}>
        <SettingsSectionHeader
          mainHeader={t('Settings.activeAccountSettingsPrimary', {
            accountName: getIDPTokenPart(signIn.accountName)[0],
          })}
          secondaryHeader={t('Settings.activeAccountSettingsSecondary')}
        />
        <SettingItem
          sectionHeading={t('Settings.loginSecurity')}
          heading={t('Settings.enableKeyPairAuthentication')}
          description={t('Auth.automaticSignInUses')}
          externalLinks={[{ title: t('Auth.learnMoreAutomaticSignIn'), uri: AuthDocUrl }]}
          hasToggle
          defaultToggleValue={signIn.isOn}
          disabled={signIn.isChanging}
          onToggle={signIn.onKeypairAuthToggle}
        >
          {signIn.isOn && signIn.fingerprint !== '' && (
            <View style={{ gap: Spacing.xs, marginTop: Spacing.s }}>
              <Text style={styles.boldText14}>{t('Settings.apiKeyFingerprint')}</Text>
              <Text
                selectable
                accessibilityLabel={`${t('Settings.apiKeyFingerprint')}: ${signIn.fingerprint}`}
                style={styles.settingItemDescription}
              >
                {signIn.fingerprint}
              </Text>
            </View>
          )}
        </SettingItem>
        <DividerLine solidLine />
        <SettingsSectionHeader
          mainHeader={t('Settings.appSettingsPrimary')}
          secondaryHeader={t('Settings.appSettingsSecondary')}
        />
        <DropdownPicker
          sectionHeaderText={t('Settings.timezone')}
          headerText={t('Settings.setTimezone')}
          list={choices}
          defaultValue={{ name: timezone, value: timezone }}
          updateFunction={({ value }) => updateTimezone(value as typeof timezone)}
        />
      </ScrollView>
    </View>
  );
}

/**
 * The write to storage is not awaited, so the page changes without waiting for it. Storage gets
 * the bare string, while the store gets an object with a `timezone` field, the shape that the page
 * reads back.
 */
function updateTimezone(timezone: 'Local' | 'UTC') {
  void storeData(ACTIONS.Timezone, timezone);
  store.dispatch({ type: ACTIONS.Timezone, payload: { timezone } });
}
