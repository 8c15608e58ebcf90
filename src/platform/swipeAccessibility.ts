import type { PressableProps } from 'react-native';

/** Props that offer a row's swipe action without the gesture: as an accessibility action on phones. */
export function swipeAccessibilityProps(
  label: string,
  onAction: () => void,
  _onEnter?: () => void,
): PressableProps {
  return { accessibilityActions: [{ name: 'swipe', label }], onAccessibilityAction: onAction };
}
