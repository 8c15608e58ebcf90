/*
 * Fills the screen when a web page could not be loaded. `WebViewRef` decides what the user can do:
 * with it, the caller's message and a button that reloads the page appear; without it, a general
 * relaunch text takes the place of `message` and there is no button.
 */
import type { RefObject } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { Button } from 'src/components/Button';
import { HeaderLogo } from 'src/components/HeaderLogo';
import { Text } from 'src/components/Text';
import { t } from 'src/foundation/i18n';
import { styles } from 'src/foundation/theme';
import type { WebPageHandle } from 'src/platform/WebPage';
import { EventType, Metrics, postAnalytics } from 'src/telemetry';

interface Props {
  /** Why the page could not be loaded. */
  message: string;
  /** The web view to reload. Without it, the user is told to restart the app. */
  WebViewRef?: RefObject<WebPageHandle | null>;
}

/** Shown when a sign-on or logout page fails to load. */
export function ErrorLoadingWebView({ message, WebViewRef }: Props) {
  return (
    <View style={styles.container}>
      <HeaderLogo source={ImageCatalog.headerLogoWhite} style={[styles.outerHeader, local.header]} />
      <View style={styles.loadWebViewErrorContainer}>
        <View style={styles.loadErrorImage}>
          <Image accessible={false} source={ImageCatalog.errorLoadingIcon} />
        </View>
        <Text accessibilityRole="header" adjustsFontSizeToFit style={styles.loadErrorMain}>
          {t('ErrorMessages.pelmPageLoadingError')}
        </Text>
        <Text adjustsFontSizeToFit style={styles.loadErrorSub}>
          {WebViewRef ? message : t('ErrorMessages.genericRelaunchMsg')}
        </Text>
        {WebViewRef && (
          <Button
            title={t('ErrorMessages.tryAgain')}
            onPress={() => {
              // Posted before the reload, so it counts presses and not successful loads.
              postAnalytics(Metrics.RELOAD_WEBVIEW, EventType.PAGE_VIEW_EVENT);
              // The caller has to keep the web view mounted behind this screen. While it isn't,
              // `current` is null and a press does nothing more than post the event.
              WebViewRef.current?.reload();
            }}
            style={styles.loadErrorButton}
            textStyle={styles.loadErrorButtonContent}
          />
        )}
      </View>
    </View>
  );
}

/**
 * Comes after the shared header style in the array and so overrides it: with `flex: 0` the header
 * takes no share of the free height.
 */
const local = StyleSheet.create({ header: { flex: 0, minHeight: 70 } });
