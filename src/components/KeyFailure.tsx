import { useEffect } from 'react';
import { logKeyUnpaired } from 'src/auth';
import { KeyPairingFailureDialog } from './KeyPairingFailureDialog';
import type { AppNavigation } from './navigators';

/** Takes the place of a page that found out that the device's key is registered no more. */
export function KeyFailure({ page, navigation }: { page: string; navigation: AppNavigation }) {
  useEffect(() => {
    logKeyUnpaired(page);
  }, [page]);
  return <KeyPairingFailureDialog navigation={navigation} />;
}
