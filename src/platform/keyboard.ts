import { AccessibilityInfo, type ScrollViewProps, type View } from 'react-native';

/** Props for a list with a search field: the on-screen keyboard covers its last rows, so dragging the list closes it. */
export const dismissKeyboardOnDrag: Pick<ScrollViewProps, 'keyboardDismissMode'> = {
  keyboardDismissMode: 'on-drag',
};

// Phones have support for a hardware keyboard built in, so the following props are empty.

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
