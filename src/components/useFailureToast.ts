import { useState } from 'react';
import { Colors } from 'src/foundation/theme';

/**
 * The props of `BackButtonHeader` for a toast that says once that what the page shows can't be loaded again. While `isUndecided`,
 * the absence of a message doesn't mean that it could.
 */
export function useFailureToast(message: string | undefined, isUndecided = false) {
  const [isClosed, setClosed] = useState(false);
  if (isClosed && !message && !isUndecided) setClosed(false);
  return {
    toastOptions: message && !isClosed ? { message, color: Colors.lightRed, hasLink: false } : undefined,
    toastOptionsCallback: () => setClosed(true),
  };
}
