import { type ComponentProps, createContext, useContext, useRef } from 'react';
import { type GestureResponderEvent, View } from 'react-native';
import { Button } from './Button';

/** Tells whether the enclosing modal has only just appeared, or had at a touch's time. `QueuedModal` provides it. */
export const JustOpenedContext = createContext<(touchedAt?: number) => boolean>(() => false);

/**
 * The button that says yes to a dialog's question. It can open under the finger that asked, so it ignores a press that
 * begins while the dialog has only just appeared. It doesn't look disabled meanwhile.
 */
export function ConfirmButton({ onPress, ...button }: ComponentProps<typeof Button>) {
  const hasJustOpened = useContext(JustOpenedContext);
  const beganEarly = useRef(false);

  function capturesTouch({ nativeEvent }: GestureResponderEvent) {
    beganEarly.current = hasJustOpened(nativeEvent.timestamp);
    return beganEarly.current;
  }

  // Keyboards and screen readers press without a touch, and a browser sends its click even after a captured one.
  function press() {
    const isEarly = beganEarly.current || hasJustOpened();
    beganEarly.current = false;
    if (!isEarly) onPress();
  }

  return (
    <View onStartShouldSetResponderCapture={capturesTouch}>
      <Button {...button} onPress={press} />
    </View>
  );
}
