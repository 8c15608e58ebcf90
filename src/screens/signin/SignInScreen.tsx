import { useEffect, useRef, useState } from 'react';
import { BackHandler, View } from 'react-native';
import { hasMultipleAccounts } from 'src/auth';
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
import { beginSession, hasLanded, prepareSignOn } from './signOn';

interface Props {
  navigation: AppNavigation;
  route: { key: string; name: 'Signin' };
}

/** The browser sign-on. Once it has landed, the session runs in its place. */
export function SignInScreen({ navigation, route }: Props) {
  const { RootNavigator } = useNavigators();
  const { top } = useInsets();
  const page = useRef<WebPageHandle>(null);
  const [loginUri, setLoginUri] = useState('');
  const [progress, setProgress] = useState<'signingOn' | 'landing' | 'landed'>('signingOn');
  const [hasMultipleAccount, setHasMultipleAccount] = useState(false);

  useEffect(() => {
    postAnalytics(Metrics.SIGN_IN_USING_TOKEN, EventType.PAGE_VIEW_EVENT);
    hasMultipleAccounts().then(setHasMultipleAccount);
    prepareSignOn().then(setLoginUri);
  }, []);

  const signsOn = progress === 'signingOn';
  useEffect(() => {
    if (!signsOn) return;
    const handleBackButton = () => {
      postAnalytics(Metrics.SIGN_IN_PAGE_BACK_BUTTON, EventType.PAGE_VIEW_EVENT);
      resetToStart(navigation, hasMultipleAccount);
      return true;
    };
    const back = BackHandler.addEventListener('hardwareBackPress', handleBackButton);
    return () => back.remove();
  }, [signsOn, navigation, hasMultipleAccount]);

  async function onNavigationStateChange(url: string) {
    if (!hasLanded(url)) return;
    setProgress('landing');
    await beginSession();
    // Drops the earlier routes, so that Back can't leave the session.
    navigation.reset({ index: 0, routes: [route] });
    setProgress('landed');
    postAnalytics(Metrics.SIGN_IN_USING_TOKEN_SUCCESS, EventType.PAGE_VIEW_EVENT);
  }

  const loading = (
    <View style={[styles.container, styles.justifyAlignCenter]}>
      <PlaceholderLoader text={t('AppContainer.loading')} />
    </View>
  );
  if (progress === 'landed') return <RootNavigator navigation={navigation} />;
  if (progress === 'landing') return <LoadingScreen text={t('AppContainer.loading')} />;
  return (
    <View style={[styles.container, { paddingTop: top }]}>
      <SignInBackHeader navigation={navigation} hasMultiAccount={hasMultipleAccount} />
      {loginUri ? (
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
    </View>
  );
}
