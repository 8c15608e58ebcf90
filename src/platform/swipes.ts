import type { RefObject } from 'react';
import type { PressableProps, View } from 'react-native';

/** Not needed on phones: the swipe gesture cancels the press on the row's content. */
export function suppressClickAfterSwipe(_content: View | null, _wasSwiped: RefObject<boolean>): () => void {
  return () => {};
}

/** Props that offer a row's swipe action without the gesture: as an accessibility action on phones. */
export function swipeAccessibilityProps(
  label: string,
  onAction: () => void,
  _onEnter?: () => void,
): PressableProps {
  return { accessibilityActions: [{ name: 'swipe', label }], onAccessibilityAction: onAction };
}
