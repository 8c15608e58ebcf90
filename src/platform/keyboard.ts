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

/** Whether a dialog moves the focus to its controls. A phone's screen reader starts at the top, with the question. */
export const movesFocusInDialogs: boolean = false;

/** How long the drawer slides in. Until then the screen reader's cursor can't move to it. */
const SLIDE_IN_MS = 500;

/** Moves the focus to a view that has begun to slide in. Returns a function that restores the previous focus. */
export function takeFocus(view: View): () => void {
  const timer = setTimeout(() => AccessibilityInfo.sendAccessibilityEvent(view, 'focus'), SLIDE_IN_MS);
  return () => clearTimeout(timer);
}
