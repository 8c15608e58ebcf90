import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Animated, PanResponder, type StyleProp, View, type ViewStyle } from 'react-native';
import { t } from 'src/foundation/i18n';
import { Colors, styles } from 'src/foundation/theme';
import { nativeDriver } from './animation';
import { InlineLink } from './Link';
import { Text } from './Text';

const OUT_OF_SIGHT = -700;
const SLIDE_MILLISECONDS = 500;

interface Props {
  message?: string;
  /** How long the toast stays once it has slid in. */
  timeout?: number;
  color?: string;
  customStyle?: StyleProp<ViewStyle>;
  url?: string;
  urlText?: string;
  /** Called once, when the toast has had its time or was swiped away. */
  onCloseCallback?: () => void;
}

/** A notice that slides in from above when mounted. Mount a new one for each message. */
export function ToastNotifier(props: Props) {
  const {
    message = '',
    timeout = 5000,
    color = Colors.lightGreen,
    customStyle,
    url,
    urlText = t('Common.learnMore'),
  } = props;
  const [offset] = useState(() => new Animated.Value(OUT_OF_SIGHT));
  const [isSwiped, setSwiped] = useState(false);
  const isClosed = useRef(false);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const close = useEffectEvent((duration: number) => {
    if (isClosed.current) return;
    isClosed.current = true;
    slide(offset, OUT_OF_SIGHT, duration);
    props.onCloseCallback?.();
  });

  // The timer outlives the toast: whoever leaves the page has still seen the message.
  useEffect(() => {
    slide(offset, 0, SLIDE_MILLISECONDS);
    timer.current ??= setTimeout(close, SLIDE_MILLISECONDS + timeout, SLIDE_MILLISECONDS);
  }, [offset, timeout]);

  useEffect(() => {
    if (isSwiped) close(0);
  }, [isSwiped]);

  const [{ panHandlers }] = useState(() =>
    PanResponder.create({
      // A tap on the link may move a little without being a swipe.
      onMoveShouldSetPanResponder: (_, { dx, dy }) => Math.hypot(dx, dy) > 10,
      onPanResponderRelease: () => setSwiped(true),
    }),
  );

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
          {message}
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
