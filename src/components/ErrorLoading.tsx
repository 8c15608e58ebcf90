import { Image, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { PelmAuthenticator, SDKAuthProvider } from 'src/auth';
import { SIGNOUT } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import { Button } from './Button';
import type { AppNavigation } from './navigators';
import { Text } from './Text';

interface Props {
  message: string;
  navigator?: AppNavigation;
  backEnabled?: boolean;
}

/** Stands in for a page that could not be loaded: what failed, why, and one way on. */
export function ErrorLoading({ message, navigator, backEnabled = true }: Props) {
  // A sign-in lapses without any change of props, so each drawing has to look anew.
  'use no memo';
  const signedIn = SDKAuthProvider.getKeySession() || PelmAuthenticator.getInstance().isSecurityTokenAlive();
  const reason =
    message === t('ErrorMessages.accessDenied')
      ? t('ErrorMessages.lowerPermissionError')
      : signedIn
        ? t('ErrorMessages.genericSubError')
        : t('ErrorMessages.tokenExpired');

  return (
    <View style={styles.loadErrorContainer}>
      <View style={styles.loadErrorImage}>
        <Image source={ImageCatalog.errorLoadingIcon} accessible={false} />
      </View>
      <Text accessibilityRole="header" adjustsFontSizeToFit style={styles.loadErrorMain}>
        {message}
      </Text>
      <Text adjustsFontSizeToFit style={styles.loadErrorSub}>
        {reason}
      </Text>
      {backEnabled && signedIn ? (
        <Button
          title={t('ErrorMessages.goBack')}
          onPress={() => navigator?.goBack()}
          style={styles.loadErrorButton}
          textStyle={styles.loadErrorButtonContent}
        />
      ) : (
        <Button
          title={t('ErrorMessages.routeSignin')}
          // The whole stack goes: the next user must not get back to this account's pages.
          onPress={() => navigator?.reset({ index: 0, routes: [{ name: SIGNOUT }] })}
          style={styles.loadErrorButton}
          textStyle={styles.loadErrorButtonContent}
        />
      )}
    </View>
  );
}
