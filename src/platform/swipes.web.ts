import type { PressableProps } from 'react-native';
import type * as phone from './swipes';

/** Browsers fire a click at the end of a swipe, on the element where it started. */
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

/** On the web, Delete and Backspace trigger the action; screen readers announce them from `aria-keyshortcuts`. */
export const swipeAccessibilityProps = ((_label, onAction, onEnter) => {
  const keys = ['Delete', 'Backspace'];
  const onKeyDown = ({ key }: KeyboardEvent) => {
    if (keys.includes(key)) onAction();
    // An element has only one `onKeyDown`, so this one also handles Enter for rows that are links.
    if (key === 'Enter') onEnter?.();
  };
  return { 'aria-keyshortcuts': keys, onKeyDown } as PressableProps;
}) satisfies typeof phone.swipeAccessibilityProps;
