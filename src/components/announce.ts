import { NavigationContext } from '@react-navigation/native';
import { useContext, useEffect, useRef } from 'react';
import { AccessibilityInfo, AppState, Platform } from 'react-native';
import { IOS } from 'src/foundation/constants';
import { uncoveredFor } from './openModals';

/** When a page changes, the screen reader first says where its cursor is now. That would interrupt an announcement. */
const DELAY_MS = 500;

/** Call this when a live region changes: iOS has none. */
export function announceOnIOS(text: string): void {
  if (Platform.OS === IOS) AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });
}

interface Props {
  /** Nothing is read out while it is absent. */
  text?: string;
  /** How long the text stays the same before it is read out. */
  delayMs?: number;
}

/**
 * Has the screen reader say once what no live region, toast or dialog does. If the page isn't in front, that waits until it is.
 * Mount a new one for each message: a text that changes after it has been read out isn't read again.
 */
export function Announcement({ text, delayMs = DELAY_MS }: Props) {
  // An error page may show outside of any navigator.
  const navigation = useContext(NavigationContext);
  const isRead = useRef(false);
  useEffect(() => {
    if (!text || isRead.current) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const read = () => {
      const isInFront = AppState.currentState === 'active' && (navigation?.isFocused() ?? true);
      if (!isInFront || isRead.current) return;
      const rest = delayMs - uncoveredFor();
      if (rest > 0) {
        timer = setTimeout(read, rest);
        return;
      }
      isRead.current = true;
      if (Platform.OS === IOS) announceOnIOS(text);
      else AccessibilityInfo.announceForAccessibility(text);
    };
    const startTimer = () => {
      clearTimeout(timer);
      timer = setTimeout(read, delayMs);
    };
    startTimer();
    const subscription = AppState.addEventListener('change', startTimer);
    const listeners = [
      navigation?.addListener('focus', startTimer),
      // Who has seen the page and gone on has found out.
      navigation?.addListener('blur', () => {
        isRead.current = true;
      }),
    ];
    return () => {
      clearTimeout(timer);
      subscription.remove();
      for (const stopListening of listeners) stopListening?.();
    };
  }, [text, delayMs, navigation]);
  return null;
}
