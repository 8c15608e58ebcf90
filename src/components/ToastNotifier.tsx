import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { Linking, type StyleProp, View, type ViewStyle } from 'react-native';
import { Gesture, GestureDetector } from 'react-native-gesture-handler';
import Animated from 'react-native-reanimated';
import { t } from 'src/foundation/i18n';
import { Colors, styles } from 'src/foundation/theme';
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

/** A notice that slides in from above when it is built. Each message takes a new one. */
export function ToastNotifier(props: Props) {
  const {
    message = '',
    timeout = 5000,
    color = Colors.lightGreen,
    customStyle,
    url,
    urlText = t('Common.learnMore'),
  } = props;
  const [place, setPlace] = useState<'above' | 'shown' | 'swiped'>('above');
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);

  const close = useEffectEvent(() => {
    setPlace('above');
    props.onCloseCallback?.();
  });

  // The timer outlives the toast: whoever leaves the page has still seen the message.
  useEffect(() => {
    setPlace('shown');
    timer.current ??= setTimeout(close, SLIDE_MILLISECONDS + timeout);
  }, [timeout]);

  const swipe = Gesture.Pan()
    .runOnJS(true)
    .withTestId('toast')
    .onEnd(() => {
      if (place !== 'shown') return;
      clearTimeout(timer.current);
      setPlace('swiped');
      props.onCloseCallback?.();
    });

  return (
    <View style={styles.toastNotifierView} pointerEvents="box-none">
      <GestureDetector gesture={swipe}>
        <Animated.View
          accessibilityLiveRegion="polite"
          accessibilityRole="alert"
          style={[
            styles.toastAnimation,
            customStyle,
            {
              backgroundColor: color,
              transform: [{ translateY: place === 'shown' ? 0 : OUT_OF_SIGHT }],
              transitionProperty: 'transform',
              transitionDuration: place === 'swiped' ? 0 : SLIDE_MILLISECONDS,
            },
          ]}
        >
          <Text style={styles.toastText}>
            {message}
            {url ? (
              <>
                {' '}
                <Text
                  accessibilityRole="link"
                  style={[styles.boldText, styles.underline]}
                  onPress={() => void Linking.openURL(url)}
                >
                  {urlText}
                </Text>
              </>
            ) : null}
          </Text>
        </Animated.View>
      </GestureDetector>
    </View>
  );
}
