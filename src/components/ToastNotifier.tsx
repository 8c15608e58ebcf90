import { useEffect, useEffectEvent, useRef, useState } from 'react';
import {
  Animated,
  AppState,
  type AppStateStatus,
  PanResponder,
  type StyleProp,
  View,
  type ViewStyle,
} from 'react-native';
import { t } from 'src/foundation/i18n';
import { Colors, styles } from 'src/foundation/theme';
import { nativeDriver } from './animation';
import { announceOnIOS } from './announce';
import { InlineLink } from './Link';
import { uncoveredFor } from './openModals';
import { Text } from './Text';

const OFFSCREEN_Y = -700;
const SLIDE_MS = 500;
const DEFAULT_TIMEOUT_MS = 5000;
/** For messages that take longer to read. */
export const LONG_TOAST_TIMEOUT_MS = 10_000;
/** A tap on the link may move this far without counting as a swipe. */
const SWIPE_SLOP = 10;

interface Props {
  message?: string;
  /** How long the toast stays once it has slid in, or once the app is back in front. */
  timeout?: number;
  color?: string;
  customStyle?: StyleProp<ViewStyle>;
  url?: string;
  urlText?: string;
  /** Called once, after the timeout or a swipe; never after the toast is unmounted. */
  onCloseCallback?: () => void;
}

/**
 * A toast that slides in from the top when mounted. Mount a new one for each message. It takes no space: render it after
 * the page's header, so that it covers what is below.
 */
export function ToastNotifier(props: Props) {
  const {
    message = '',
    timeout = DEFAULT_TIMEOUT_MS,
    color = Colors.lightGreen,
    customStyle,
    url,
    urlText = t('Common.learnMore'),
  } = props;
  const [offset] = useState(() => new Animated.Value(OFFSCREEN_Y));
  const [isSwiped, setSwiped] = useState(false);
  const isClosed = useRef(false);

  const close = useEffectEvent((duration: number) => {
    if (isClosed.current) return;
    isClosed.current = true;
    slide(offset, OFFSCREEN_Y, duration);
    props.onCloseCallback?.();
  });

  const spokenText = url ? `${message.trimEnd()} ${urlText}` : message;
  useEffect(() => {
    slide(offset, 0, SLIDE_MS);
    let timer: ReturnType<typeof setTimeout> | undefined;
    function end() {
      const rest = timeout - uncoveredFor();
      if (rest > 0) timer = setTimeout(end, rest);
      else close(SLIDE_MS);
    }
    function startTimeout(state: AppStateStatus) {
      clearTimeout(timer);
      if (state !== 'active') return;
      timer = setTimeout(end, SLIDE_MS + timeout);
      announceOnIOS(spokenText);
    }
    startTimeout(AppState.currentState);
    const subscription = AppState.addEventListener('change', startTimeout);
    return () => {
      clearTimeout(timer);
      subscription.remove();
    };
  }, [offset, timeout, spokenText]);

  useEffect(() => {
    if (isSwiped) close(0);
  }, [isSwiped]);

  const [{ panHandlers }] = useState(() =>
    PanResponder.create({
      onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.hypot(dx, dy) > SWIPE_SLOP,
      onPanResponderRelease: () => setSwiped(true),
    }),
  );

  // The outer view takes no space, but places the toast below what is rendered before it.
  return (
    <View style={styles.toastNotifierView}>
      <Animated.View
        {...panHandlers}
        accessibilityLiveRegion="polite"
        accessibilityRole="alert"
        style={[
          styles.toastAnimation,
          customStyle,
          { backgroundColor: color, transform: [{ translateY: offset }] },
        ]}
      >
        <Text style={styles.toastText}>
          {message.trimEnd()}
          {url ? (
            <>
              {' '}
              <InlineLink url={url} style={[styles.boldText, styles.underline]}>
                {urlText}
              </InlineLink>
            </>
          ) : null}
        </Text>
      </Animated.View>
    </View>
  );
}

const slide = (offset: Animated.Value, toValue: number, duration: number) =>
  Animated.timing(offset, { toValue, duration, ...nativeDriver }).start();
