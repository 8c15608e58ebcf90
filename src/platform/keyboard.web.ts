import type * as phone from './keyboard';

/** react-native-web would take the focus from the field at every scroll, even when the list just gets shorter. */
export const dismissKeyboardOnDrag = {} satisfies typeof phone.dismissKeyboardOnDrag;

/** react-native-web leaves Enter on a link to the browser, which only handles it for `<a href>`. */
export const pressOnEnter = ((onPress) => ({
  onKeyDown: ({ key, repeat }: KeyboardEvent) => key === 'Enter' && !repeat && onPress(),
})) satisfies typeof phone.pressOnEnter;

export const tabStop = { tabIndex: 0 } satisfies typeof phone.tabStop;

export const inert = { inert: true } satisfies typeof phone.inert;

export const movesFocusInDialogs = true satisfies typeof phone.movesFocusInDialogs;

export const takeFocus = ((view) => {
  const previous = document.activeElement as HTMLElement | null;
  (view as unknown as HTMLElement).focus({ preventScroll: true });
  return () => previous?.focus({ preventScroll: true });
}) satisfies typeof phone.takeFocus;
