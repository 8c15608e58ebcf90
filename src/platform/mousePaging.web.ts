import type * as phone from './mousePaging';

/** A sideways drag this long turns one page. */
const PAGING_DISTANCE = 40;

/** Browsers scroll by touch, wheel and keys, but not by a mouse drag. */
export const pageOnMouseDrag = ((pager) => {
  const element = pager as unknown as HTMLElement;
  let origin: MouseEvent | undefined;

  function start(event: MouseEvent) {
    if (event.button === 0) origin = event;
  }

  function move({ clientX, clientY }: MouseEvent) {
    if (!origin) return;
    const left = origin.clientX - clientX;
    const vertical = Math.abs(origin.clientY - clientY);
    if (Math.hypot(left, vertical) < PAGING_DISTANCE) return;
    end();
    // The scroll snapping of `pagingEnabled` finds the page's exact position.
    if (Math.abs(left) > vertical)
      element.scrollBy({ left: Math.sign(left) * element.clientWidth, behavior: 'smooth' });
  }

  function end() {
    origin = undefined;
  }

  const listeners = new AbortController();
  const options = { capture: true, signal: listeners.signal };
  element.addEventListener('mousedown', start, options);
  element.addEventListener('selectstart', (event) => event.preventDefault(), options);
  window.addEventListener('mousemove', move, options);
  window.addEventListener('mouseup', end, options);
  return () => listeners.abort();
}) satisfies typeof phone.pageOnMouseDrag;
