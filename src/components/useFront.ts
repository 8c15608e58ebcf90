import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useRef } from 'react';
import { AppState } from 'react-native';

/**
 * Calls `onFront` whenever the page comes to the front: when it opens, and when the user returns to it or to the app. While
 * `isBusy`, the call waits.
 */
export function useFront(onFront: () => void, isBusy = false): void {
  const isFocused = useIsFocused();
  const isWaiting = useRef(false);
  const notify = useEffectEvent(() => {
    isWaiting.current = isBusy;
    if (!isBusy) onFront();
  });
  useEffect(() => {
    if (!isFocused) return;
    notify();
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') notify();
    });
    return () => subscription.remove();
  }, [isFocused]);
  useEffect(() => {
    if (!isBusy && isWaiting.current) notify();
  }, [isBusy]);
}
