import type { RefObject } from 'react';
import type { PressableProps, View } from 'react-native';

/** On phones a swipe takes the touch away from what lies under the finger. */
export function suppressClickAfterSwipe(_content: View | null, _wasSwiped: RefObject<boolean>): () => void {
  return () => {};
}

/** For a row's content: a way to the row's action that takes no swipe. Here the screen reader offers it. */
export function swipeAccessibilityProps(
  label: string,
  act: () => void,
  _onEnter?: () => void,
): PressableProps {
  return { accessibilityActions: [{ name: 'swipe', label }], onAccessibilityAction: act };
}
