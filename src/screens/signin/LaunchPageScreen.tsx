/*
 * Decides what the app shows at its start, and hosts the session when a key signs the user in. The
 * device check comes first, then the key sign-in, which reports its progress as `view`. That value
 * selects a loading screen, the session or the introduction, while `notice` puts a dialog over the
 * introduction. The sign-in button starts the manual path, where `nextRouteToSignIn` chooses the
 * destination.
 */
import { useEffect, useState } from 'react';
import { BackHandler, Image, Platform, Pressable, StyleSheet, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { InfoModal } from 'src/components/InfoModal';
import { useInsets } from 'src/components/insets';
import { LoadingScreen } from 'src/components/LoadingScreen';
import { type AppNavigation, useNavigators } from 'src/components/navigators';
import { Text } from 'src/components/Text';
import { useConnectivityCheck } from 'src/components/useConnectivityCheck';
import { checkInternetConnectivity } from 'src/foundation/appUtils';
import { ACCOUNTS, ACTIONS, IOS, LAUNCHPAGE, SIGNIN } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { launchStyles as styles } from 'src/foundation/launchStyles';
import { store, useSection } from 'src/foundation/store';
import { Colors, PRESSED_OPACITY } from 'src/foundation/theme';
import { device } from 'src/platform/device';
import { EventType, postAnalytics } from 'src/telemetry';
import { type KeySignInView, startKeySignIn } from './keySignIn';
import { LaunchCarousel } from './LaunchCarousel';
import { nextRouteToSignIn } from './nextRoute';

/** The first screen. Signs in automatically if the device has a key, and shows the introduction otherwise. */
export function LaunchPageScreen({ navigation }: { navigation: AppNavigation }) {
  const { RootNavigator, preloadScreens } = useNavigators();
  const insets = useInsets();
  const [view, setView] = useState<KeySignInView>();
  const [notice, setNotice] = useState<'unsafeDevice' | 'offline'>();
  const failure = useSection('Caller')?.errorMessage;
  const { isOnline, spinner } = useConnectivityCheck();

  // Sets the offline notice itself, so callers only have to stop on false.
  async function isNetworkAvailable(check = isOnline) {
    const online = await check();
    if (!online) setNotice('offline');
    return online;
  }

  // No spinner at launch: the page shows a loading screen of its own, or the introduction.
  const keyBasedAuth = () => startKeySignIn(showView, () => isNetworkAvailable(checkInternetConnectivity));

  // Receives the steps of the key sign-in. 'accounts' is not stored as a view but replaces the
  // whole stack, so the user can't go back to this page from there.
  function showView(next: KeySignInView) {
    if (next !== 'accounts') setView(next);
    // By now the user may have gone on to sign in.
    else if (navigation.isFocused()) navigation.reset({ index: 0, routes: [{ name: ACCOUNTS }] });
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each start of the app.
  useEffect(() => {
    // On a compromised device the key sign-in doesn't start here but when the user continues from
    // the dialog.
    isUnsafeDevice().then((unsafe) => (unsafe ? setNotice('unsafeDevice') : keyBasedAuth()));
  }, []);

  // Not any earlier: the app is also idle while the vault is being read, and the preload would delay this page.
  const isShown = Boolean(view || notice);
  useEffect(() => (isShown ? preloadScreens?.() : undefined), [isShown, preloadScreens]);

  // Disable Android's back button here. Once the session is visible, its navigator handles the button.
  const isSignedIn = view === 'signedIn';
  useEffect(() => {
    // Once signed in, the cleanup of the previous run has removed the listener, and this return
    // keeps it off.
    if (isSignedIn) return;
    // Returning true consumes the press. While another page has the focus, the result is false and
    // the press goes on to the other handlers.
    const back = BackHandler.addEventListener('hardwareBackPress', () => navigation.isFocused());
    return () => back.remove();
  }, [isSignedIn, navigation]);

  // Every render counts as a page view.
  useEffect(() => {
    postAnalytics(LAUNCHPAGE, EventType.PAGE_VIEW_EVENT);
  });

  async function navTo() {
    if (!(await isNetworkAvailable())) return;
    const { route, params, resetsStack, caller } = await nextRouteToSignIn();
    // Dispatched before the navigation, so that the next page finds the caller in the store when
    // it first renders.
    if (caller) store.dispatch({ type: ACTIONS.Caller, payload: { caller } });
    // After a reset there is no way back to this page; otherwise it stays below the new one.
    if (resetsStack) navigation.reset({ index: 0, routes: [{ name: route, params }] });
    else navigation.navigate(route);
  }

  // Runs when the user closes the dialog about a refused key.
  async function redirect() {
    if (await isNetworkAvailable()) {
      navigation.reset({ index: 0, routes: [{ name: SIGNIN }] });
    } else {
      // The check has set the offline notice, but its dialog is held back while the view is
      // 'refused'. Moving on to 'welcome' closes the refusal and lets the notice appear.
      setView('welcome');
    }
  }

  // Render nothing while the vault is being read.
  if (!isShown) return null;
  // This and the next two branches replace the whole page, so a notice that is set during them
  // shows no dialog until the view changes.
  if (view === 'signingIn') return <SigningIn />;
  if (view === 'signingOut') return <LoadingScreen text={t('AppContainer.loading')} />;
  // The session mounts under the loading screen while it is still opening. Both views use this one
  // branch, so `RootNavigator` keeps its place in the tree, and with it its state, when the cover
  // goes away. Until then it is hidden from screen readers.
  if (view === 'opening' || isSignedIn)
    return (
      <>
        <View aria-hidden={view === 'opening'} style={{ flex: 1 }}>
          <RootNavigator navigation={navigation} isCovered={view === 'opening'} />
        </View>
        {view === 'opening' && (
          <View style={StyleSheet.absoluteFill}>
            <SigningIn />
          </View>
        )}
      </>
    );

  // Reached with the view 'welcome' or 'refused', or with a notice before there is a view. The
  // conditions below keep the refusal and the offline notice from showing at once.
  return (
    <View style={[styles.launchContainer, { paddingTop: insets.top }]}>
      <Image source={ImageCatalog.launchPageBackground} style={styles.launchbackgroundImage} />
      <View style={styles.launchimageSection}>
        <Image
          accessible
          accessibilityRole="image"
          accessibilityLabel={t('AccessibilityLabelsAndHints.headerLogo')}
          source={ImageCatalog.headerLogoWhite}
        />
      </View>
      <View style={styles.launchcentralHeaderView}>
        <Text
          accessibilityRole="header"
          adjustsFontSizeToFit
          numberOfLines={1}
          style={styles.launchcentralHeader}
        >
          {t('LaunchPage.stayconnected').trim()}
        </Text>
      </View>
      <LaunchCarousel />
      <View style={{ backgroundColor: Colors.black1, paddingBottom: insets.bottom }}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('LaunchPage.signIn')}
          onPress={navTo}
          style={({ pressed }) => [styles.launchloginScreenButton, pressed && { opacity: PRESSED_OPACITY }]}
        >
          <Text style={styles.launchloginText}>{t('LaunchPage.signIn')}</Text>
        </Pressable>
      </View>

      {spinner}
      {view === 'refused' && (
        <InfoModal
          headerText={t('Auth.keyPairingFailureHeader')}
          messageText={failure || t('Auth.keyPairingFailureMessage')}
          firstButtonText={t('Common.ok')}
          viewModalAction={redirect}
        />
      )}
      {view !== 'refused' && notice === 'offline' && (
        <InfoModal
          headerText={t('ErrorMessages.networkConnectionError')}
          messageText={t('InfoText.networkConnectivityMsg')}
          firstButtonText={t('Common.ok')}
          viewModalAction={() => setNotice(undefined)}
        />
      )}
      {notice === 'unsafeDevice' && (
        <InfoModal
          headerText={t('LaunchPage.deviceNotSecureTitle')}
          messageText={t('LaunchPage.deviceNotSecureText')}
          firstButtonText={t('UpdateWarning.deviceNotSecureContinue')}
          viewModalAction={() => {
            // With the notice gone and no view yet, the page renders nothing until the key sign-in
            // reports its first step.
            setNotice(undefined);
            keyBasedAuth();
          }}
        />
      )}
    </View>
  );
}

/**
 * Used for signing in and as the cover of the opening session, so both phases look the same.
 */
const SigningIn = () => <LoadingScreen text={t('Auth.keyPairAutoLoginHeader')} />;

/** The check is reliable on iOS only. If it fails, the device counts as safe. */
async function isUnsafeDevice(): Promise<boolean> {
  // Other platforms give false without asking the device. A rejected check gives false too, so the
  // launch effect, which has no `catch`, goes on to the key sign-in.
  return Platform.OS === IOS && device.isCompromised().catch(() => false);
}
