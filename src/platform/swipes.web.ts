import type { PressableProps } from 'react-native';
import type * as phone from './swipes';

/** A browser takes the end of a swipe for a click on what lay under the pointer when it began. */
export const suppressClickAfterSwipe = ((content, wasSwiped) => {
  const element = content as unknown as HTMLElement;
  const begin = () => {
    wasSwiped.current = false;
  };
  const click = (event: Event) => {
    if (wasSwiped.current) event.stopPropagation();
  };
  element.addEventListener('pointerdown', begin, true);
  element.addEventListener('click', click, true);
  return () => {
    element.removeEventListener('pointerdown', begin, true);
    element.removeEventListener('click', click, true);
  };
}) satisfies typeof phone.suppressClickAfterSwipe;

/** A browser's screen reader names the keys. */
export const swipeAccessibilityProps = ((_label, act, onEnter) => {
  const keys = ['Delete', 'Backspace'];
  const onKeyDown = ({ key }: KeyboardEvent) => {
    if (keys.includes(key)) act();
    // A row that is a link gets Enter from here: it can have only one key handler.
    if (key === 'Enter') onEnter?.();
  };
  return { 'aria-keyshortcuts': keys, onKeyDown } as PressableProps;
}) satisfies typeof phone.swipeAccessibilityProps;
