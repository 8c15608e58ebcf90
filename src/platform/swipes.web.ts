import type * as phone from './swipes';

/** A browser takes the end of a swipe for a click on what lay under the pointer when it began. */
export const keepFromClicks = ((content, wasSwiped) => {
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
}) satisfies typeof phone.keepFromClicks;
