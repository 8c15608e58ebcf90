import { useEffect } from 'react';
import { logKeyUnpaired } from 'src/auth';
import { KeyPairingFailureDialog } from './KeyPairingFailureDialog';
import type { AppNavigation } from './navigators';

/** Replaces a screen when the device's API key is no longer registered, and logs that. */
export function KeyFailure({ page, navigation }: { page: string; navigation: AppNavigation }) {
  useEffect(() => {
    logKeyUnpaired(page);
  }, [page]);
  return <KeyPairingFailureDialog navigation={navigation} />;
}
