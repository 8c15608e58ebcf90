import { Image, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { PelmAuthenticator, SDKAuthProvider } from 'src/auth';
import { SIGNOUT } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import { Announcement } from './announce';
import { Button } from './Button';
import type { AppNavigation } from './navigators';
import { Text } from './Text';

interface Props {
  message: string;
  /** The user lacks a permission. */
  isDenied?: boolean;
  navigator?: AppNavigation;
  backEnabled?: boolean;
}

/**
 * A full-screen error: the message, its likely cause, and a button to go back or sign in. Without a navigator it can
 * offer neither way out, and shows the message alone.
 */
export function ErrorLoading({ message, isDenied, navigator, backEnabled = true }: Props) {
  // The token can expire without a prop change, so the React Compiler must not memoise this component.
  'use no memo';
  const signedIn = SDKAuthProvider.getKeySession() || PelmAuthenticator.getInstance().isSecurityTokenAlive();
  const reason = isDenied
    ? t('ErrorMessages.lowerPermissionError')
    : signedIn
      ? t('ErrorMessages.genericSubError')
      : t('ErrorMessages.tokenExpired');

  return (
    <View style={styles.loadErrorContainer}>
      <Announcement key={message} text={message} />
      <View style={styles.loadErrorImage}>
        <Image source={ImageCatalog.errorLoadingIcon} accessible={false} />
      </View>
      <Text accessibilityRole="header" adjustsFontSizeToFit style={styles.loadErrorMain}>
        {message}
      </Text>
      {navigator && (
        <>
          <Text adjustsFontSizeToFit style={styles.loadErrorSub}>
            {reason}
          </Text>
          {backEnabled && signedIn ? (
            <Button
              title={t('ErrorMessages.goBack')}
              onPress={() => navigator.goBack()}
              style={styles.loadErrorButton}
              textStyle={styles.loadErrorButtonContent}
            />
          ) : (
            <Button
              title={t('ErrorMessages.routeSignin')}
              // Reset the stack, so that the next user can't go back to this account's screens.
              onPress={() => navigator.reset({ index: 0, routes: [{ name: SIGNOUT }] })}
              style={styles.loadErrorButton}
              textStyle={styles.loadErrorButtonContent}
            />
          )}
        </>
      )}
    </View>
  );
}
