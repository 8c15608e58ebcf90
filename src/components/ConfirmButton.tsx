import { type ComponentProps, createContext, useContext, useRef } from 'react';
import { View } from 'react-native';
import { Button } from './Button';

/** Tells whether the enclosing modal has only just appeared. `QueuedModal` provides it. */
export const JustOpenedContext = createContext<() => boolean>(() => false);

/**
 * The button that says yes to a dialog's question. It can open under the finger that asked, so it ignores a press that
 * begins while the dialog has only just appeared. It doesn't look disabled meanwhile.
 */
export function ConfirmButton({ onPress, ...button }: ComponentProps<typeof Button>) {
  const hasJustOpened = useContext(JustOpenedContext);
  const beganEarly = useRef(false);

  function capturesTouch() {
    beganEarly.current = hasJustOpened();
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
