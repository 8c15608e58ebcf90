import { Image, Pressable } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import type { AppNavigation } from 'src/components/navigators';
import { Text } from 'src/components/Text';
import { ACCOUNTS, LAUNCHPAGE } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import { EventType, Metrics, postAnalytics } from 'src/telemetry';

/** Resets to the app's first screen: the accounts page if there are several accounts, else the launch page. */
export function resetToStart(navigation: AppNavigation, hasMultiAccount: boolean): void {
  navigation.reset({ index: 0, routes: [{ name: hasMultiAccount ? ACCOUNTS : LAUNCHPAGE }] });
}

interface Props {
  navigation: AppNavigation;
  hasMultiAccount: boolean;
}

export function SignInBackHeader({ navigation, hasMultiAccount }: Props) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t('ErrorMessages.goBack')}
      testID={t('ErrorMessages.goBack')}
      onPress={() => {
        postAnalytics(Metrics.SIGN_IN_PAGE_BACK_BUTTON, EventType.PAGE_VIEW_EVENT);
        if (navigation.canGoBack()) navigation.goBack();
        else resetToStart(navigation, hasMultiAccount);
      }}
      style={styles.signInHeaderSection}
    >
      <Image source={ImageCatalog.backButton} />
      <Text style={styles.signInBackText}>{t('SignIn.back')}</Text>
    </Pressable>
  );
}
