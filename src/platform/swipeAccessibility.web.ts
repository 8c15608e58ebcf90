import type { PressableProps } from 'react-native';
import type * as phone from './swipeAccessibility';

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
