import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import {
  completeSignOut,
  completeSwitch,
  deactivateKey,
  hasMultipleAccounts,
  PelmAuthenticator,
  unpairOnSignOut,
} from 'src/auth';
import { useInsets } from 'src/components/insets';
import { type AppNavigation, useNavigators } from 'src/components/navigators';
import { PlaceholderLoader } from 'src/components/Placeholders';
import { LOAD_TIMEOUT_MS } from 'src/foundation/appUtils';
import { t } from 'src/foundation/i18n';
import type { SessionRouteParams } from 'src/foundation/routes';
import { LocalStorageKey, readStored } from 'src/foundation/storage';
import { styles } from 'src/foundation/theme';
import { WebPage, type WebPageHandle } from 'src/platform/WebPage';
import { purgeMetrics, UserInfoBasedLoggerClient } from 'src/telemetry';
import { ErrorLoadingWebView } from './ErrorLoadingWebView';
import { isLogoutComplete, nextPage, showsUserLogout } from './logout';

interface Props {
  navigation: AppNavigation;
  route: { params?: SessionRouteParams };
}

/** Ends a session that signed in through the browser. */
export const SignOutScreen = (props: Props) => <SessionEnd {...props} unpairs={false} />;

/** Ends a session that signs with this device's key. */
export const UnpairScreen = (props: Props) => <SessionEnd {...props} unpairs />;

interface Logout {
  /** "" when there is no browser session to end. */
  regionalUrl: string;
  domainStripeUrl?: string;
}

function SessionEnd({ navigation, route: { params = {} }, unpairs }: Props & { unpairs: boolean }) {
  const { LaunchNavigator, RootNavigator } = useNavigators();
  const insets = useInsets();
  const page = useRef<WebPageHandle>(null);
  const [userLogoutUrl] = useState(() => PelmAuthenticator.getInstance().getVUMALogoutUrl());
  const [logout, setLogout] = useState<Logout>();
  const [next, setNext] = useState<ReturnType<typeof nextPage>>();
  const [hasFailed, setFailed] = useState(false);

  /**
   * Also runs when the logout times out. Clearing the cookies is enough to protect the previous user's
   * session.
   */
  async function finish() {
    setLogout(undefined);
    // The last metrics go out first, while the session can still sign them.
    purgeMetrics();
    if (params.switchToRootNav) completeSwitch();
    else completeSignOut();
    setNext(nextPage(params, await hasMultipleAccounts()));
  }

  async function begin() {
    if (!params.switchToRootNav) UserInfoBasedLoggerClient.getInstance().clearUserInfo();
    if (unpairs) await releaseDeviceKey(params);
    const regionalUrl = await PelmAuthenticator.getInstance().getRegionalLogoutUrl();
    const domainStripeUrl = await readStored<string>(LocalStorageKey.DomainStripeUrl);
    if (regionalUrl) setLogout({ regionalUrl, domainStripeUrl });
    else await finish();
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: a session ends once.
  useEffect(() => {
    begin();
  }, []);

  if (next === 'session') return <RootNavigator navigation={navigation} />;
  if (next) return <LaunchNavigator defaultPath={next} />;
  return (
    <View style={[styles.container, { paddingTop: insets.top }]}>
      {showsUserLogout(userLogoutUrl, unpairs) ? (
        <WebPage url={userLogoutUrl} />
      ) : (
        <View aria-hidden={hasFailed} style={[StyleSheet.absoluteFill, styles.justifyAlignCenter]}>
          <PlaceholderLoader text={t('Auth.signoutLoaderText')} />
        </View>
      )}
      {logout && (
        <View style={[StyleSheet.absoluteFill, { top: insets.top }]}>
          <Timer milliseconds={LOAD_TIMEOUT_MS} onEnd={finish} />
          <WebPage
            ref={page}
            url={logout.regionalUrl}
            visible={false}
            onNavigate={(url) => {
              if (isLogoutComplete(url, logout.domainStripeUrl)) finish();
            }}
            renderError={(description) =>
              // The next account signs in with its key and doesn't need the sign-on service.
              params.switchToRootNav ? (
                <Timer milliseconds={0} onEnd={finish} />
              ) : (
                <>
                  <WhileMounted onChange={setFailed} />
                  <ErrorLoadingWebView message={description} WebViewRef={unpairs ? undefined : page} />
                </>
              )
            }
          />
        </View>
      )}
    </View>
  );
}

function Timer({ milliseconds, onEnd }: { milliseconds: number; onEnd: () => void }) {
  const end = useEffectEvent(onEnd);
  useEffect(() => {
    const timer = setTimeout(() => end(), milliseconds);
    return () => clearTimeout(timer);
  }, [milliseconds]);
  return null;
}

function WhileMounted({ onChange }: { onChange: (isMounted: boolean) => void }) {
  useEffect(() => {
    onChange(true);
    return () => onChange(false);
  }, [onChange]);
  return null;
}

/** When switching to an account with a key, that key is loaded already and must stay. */
async function releaseDeviceKey({ multiAccount, switchToRootNav }: SessionRouteParams): Promise<void> {
  if (multiAccount && switchToRootNav) return;
  if (!multiAccount) return unpairOnSignOut();
  // Send queued metrics now, while there is still a key to sign them.
  purgeMetrics();
  await deactivateKey();
}
