import { BackHandler, Linking, Modal, Platform, Pressable, View } from 'react-native';
import { Text } from 'src/components/Text';
import { androidPlayStoreURL, IOS, iosAppStoreURL } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';

const appStoreURL = Platform.OS === IOS ? iosAppStoreURL : androidPlayStoreURL;

/** Ends the app only once the store is open: after the exit nothing would open it. */
async function closeDialog() {
  try {
    await Linking.openURL(appStoreURL);
    BackHandler.exitApp();
  } catch (error) {
    console.error('The store could not be opened.', error);
  }
}

/** There is no way past it: this version may not be used any longer. */
export function UpdateWarningModal() {
  return (
    <Modal transparent animationType="fade">
      <View style={styles.eulaModalContainer}>
        <View accessibilityViewIsModal style={styles.eulamodalview}>
          <View style={styles.eulaModalWarning}>
            <Text accessibilityRole="header" style={styles.eulaModalWarningHeader}>
              {t('UpdateWarning.warningUpdate')}
            </Text>
          </View>
          <View style={styles.eulaModalContent}>
            <Text style={styles.eulaModalContentText}>{t('UpdateWarning.updateApp')}</Text>
          </View>
          <View style={styles.eulaModalButtonView}>
            <Pressable accessibilityRole="button" onPress={closeDialog} style={styles.eulaWarningButton}>
              <Text style={styles.eulawarningbuttonText}>{t('UpdateWarning.updateLink')}</Text>
            </Pressable>
          </View>
        </View>
      </View>
    </Modal>
  );
}
