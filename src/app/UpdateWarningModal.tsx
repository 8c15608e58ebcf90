import { BackHandler, Linking, Platform } from 'react-native';
import { Button } from 'src/components/Button';
import { DialogFrame } from 'src/components/DialogFrame';
import { Text } from 'src/components/Text';
import { androidPlayStoreURL, IOS, iosAppStoreURL } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';

const appStoreURL = Platform.OS === IOS ? iosAppStoreURL : androidPlayStoreURL;

/** Exits only after `openURL` has resolved, because exiting first would keep the app store from opening. */
async function closeDialog() {
  try {
    await Linking.openURL(appStoreURL);
    BackHandler.exitApp();
  } catch (error) {
    console.error('The store could not be opened.', error);
  }
}

/** Can't be dismissed, because this version is no longer supported. */
export function UpdateWarningModal() {
  return (
    <DialogFrame visible narrow title={t('UpdateWarning.warningUpdate')}>
      <Text accessibilityRole="header" style={[styles.eulaModalWarningHeader, styles.eulaModalWarning]}>
        {t('UpdateWarning.warningUpdate')}
      </Text>
      <Text style={[styles.eulaModalContentText, styles.eulaModalContent]}>
        {t('UpdateWarning.updateApp')}
      </Text>
      <Button inDialog title={t('UpdateWarning.updateLink')} onPress={closeDialog} />
    </DialogFrame>
  );
}
