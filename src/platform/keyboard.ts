import { AccessibilityInfo, type View } from 'react-native';

/** Keyboard support that only the web build needs. Phones have it built in, so these props are empty. */

/** Props for an element with the role "link", so that Enter follows it. */
export const pressOnEnter = (_onPress: () => void): object => ({});

/** Props that put a scroll area without controls into the Tab order. */
export const tabStop: object = {};

/** Props that take a view and its children out of the Tab order. */
export const inert: object = {};

/** Moves the focus to a view. Returns a function that restores the previous focus. */
export function takeFocus(view: View): () => void {
  AccessibilityInfo.sendAccessibilityEvent(view, 'focus');
  return () => {};
}
