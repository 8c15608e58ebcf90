import { useState } from 'react';
import { checkInternetConnectivity } from 'src/foundation/appUtils';
import { LoadingSpinnerModal } from './LoadingSpinnerModal';

/** A check that ends sooner shows nothing. */
const SPINNER_DELAY_MS = 500;

/** The connectivity check for an action that the user waits for. Render `spinner`: it shows while `isOnline` is slow. */
export function useConnectivityCheck() {
  const [isSlow, setSlow] = useState(false);

  async function isOnline(): Promise<boolean> {
    const timer = setTimeout(() => setSlow(true), SPINNER_DELAY_MS);
    const online = await checkInternetConnectivity();
    clearTimeout(timer);
    setSlow(false);
    return online;
  }

  return { isOnline, spinner: isSlow && <LoadingSpinnerModal /> };
}
