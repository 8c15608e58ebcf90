import { useEffect, useRef, useState } from 'react';
import { BackHandler, KeyboardAvoidingView, Platform, View } from 'react-native';
import { hasMultipleAccounts, PelmAuthenticator } from 'src/auth';
import { useInsets } from 'src/components/insets';
import { LoadingScreen } from 'src/components/LoadingScreen';
import { type AppNavigation, useNavigators } from 'src/components/navigators';
import { PlaceholderLoader } from 'src/components/Placeholders';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import { WebPage, type WebPageHandle } from 'src/platform/WebPage';
import { EventType, Metrics, postAnalytics } from 'src/telemetry';
import { ErrorLoadingWebView } from './ErrorLoadingWebView';
import { resetToStart, SignInBackHeader } from './SignInBackHeader';
import { beginSession, isSignOnRedirect, prepareSignOn } from './signOn';

/** Android's edge-to-edge window runs under the navigation bar and the keyboard. iOS's web view keeps clear by itself. */
const NEEDS_BOTTOM_PADDING = Platform.OS === 'android';

interface Props {
  navigation: AppNavigation;
  route: { key: string; name: 'Signin' };
}

/** The browser sign-on. When it completes, this screen renders the main navigator instead. */
export function SignInScreen({ navigation, route }: Props) {
  const { RootNavigator } = useNavigators();
  const { top, bottom } = useInsets();
  const page = useRef<WebPageHandle>(null);
  const [loginUri, setLoginUri] = useState('');
  const [progress, setProgress] = useState<'signingOn' | 'refused' | 'startingSession' | 'signedIn'>(
    'signingOn',
  );
  const wasRedirected = useRef(false);
  const [hasMultipleAccount, setHasMultipleAccount] = useState(false);

  useEffect(() => {
    postAnalytics(Metrics.SIGN_IN_USING_TOKEN, EventType.PAGE_VIEW_EVENT);
    hasMultipleAccounts().then(setHasMultipleAccount);
    prepareSignOn().then(setLoginUri);
  }, []);

  const isSigningOn = progress === 'signingOn' || progress === 'refused';
  const isSignedIn = progress === 'signedIn';
  useEffect(() => {
    if (isSignedIn) return;
    const handleBackButton = () => {
      if (!isSigningOn) return true;
      postAnalytics(Metrics.SIGN_IN_PAGE_BACK_BUTTON, EventType.PAGE_VIEW_EVENT);
      resetToStart(navigation, hasMultipleAccount);
      return true;
    };
    const back = BackHandler.addEventListener('hardwareBackPress', handleBackButton);
    return () => back.remove();
  }, [isSigningOn, isSignedIn, navigation, hasMultipleAccount]);

  async function onNavigationStateChange(url: string) {
    // The web view reports the redirect more than once.
    if (wasRedirected.current || !isSignOnRedirect(url)) return;
    wasRedirected.current = true;
    setLoginUri('');
    const session = await PelmAuthenticator.getInstance()
      .verifyLandingPage(url)
      .catch(() => undefined);
    // The user may have gone back meanwhile.
    if (!navigation.isFocused()) return;
    if (!session) return setProgress('refused');
    setProgress('startingSession');
    await beginSession(session);
    // Drops the earlier routes, so that Back can't leave the session.
    navigation.reset({ index: 0, routes: [route] });
    setProgress('signedIn');
    postAnalytics(Metrics.SIGN_IN_USING_TOKEN_SUCCESS, EventType.PAGE_VIEW_EVENT);
  }

  async function tryAgain() {
    setProgress('signingOn');
    setLoginUri(await prepareSignOn());
    wasRedirected.current = false;
  }

  const loading = (
    <View style={[styles.container, styles.justifyAlignCenter]}>
      <PlaceholderLoader text={t('AppContainer.loading')} />
    </View>
  );
  if (progress === 'signedIn') return <RootNavigator navigation={navigation} />;
  if (progress === 'startingSession') return <LoadingScreen text={t('AppContainer.loading')} />;
  return (
    <View style={[styles.container, { paddingTop: top }, NEEDS_BOTTOM_PADDING && { paddingBottom: bottom }]}>
      <SignInBackHeader navigation={navigation} hasMultiAccount={hasMultipleAccount} />
      <KeyboardAvoidingView
        behavior="padding"
        enabled={NEEDS_BOTTOM_PADDING}
        style={styles.flexContainerView}
      >
        {progress === 'refused' ? (
          <ErrorLoadingWebView
            message={t('Auth.keyPairingFailureHeader')}
            WebViewRef={{ current: { reload: tryAgain } }}
          />
        ) : loginUri ? (
          <WebPage
            ref={page}
            url={loginUri}
            loading={loading}
            onNavigate={onNavigationStateChange}
            renderError={(description) => <ErrorLoadingWebView message={description} WebViewRef={page} />}
          />
        ) : (
          loading
        )}
      </KeyboardAvoidingView>
    </View>
  );
}
