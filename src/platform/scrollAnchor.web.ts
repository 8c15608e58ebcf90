import type * as phone from './scrollAnchor';

/** A browser would keep the footer in view, skip the new rows and so load one page after the other. */
export const noScrollAnchor = { overflowAnchor: 'none' } as typeof phone.noScrollAnchor;
