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
