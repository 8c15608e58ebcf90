import { beginSignOut } from 'src/auth';
import { SIGNOUT, UNPAIR } from 'src/foundation/constants';
import type { AppNavigation } from './navigators';

/** Resets the enclosing launch stack to the sign-out screen. Signing out needs the network, so check that first. */
export async function leaveSession(navigation: AppNavigation): Promise<void> {
  const hasKey = await beginSignOut();
  const params = { multiAccount: false, switchToRootNav: false };
  navigation.reset({ index: 0, routes: [hasKey ? { name: UNPAIR, params } : { name: SIGNOUT }] });
}
