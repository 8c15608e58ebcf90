import { beginSignOut } from 'src/auth';
import { checkInternetConnectivity } from 'src/foundation/appUtils';
import { SIGNOUT, UNPAIR } from 'src/foundation/constants';
import type { AppNavigation } from './navigators';

/**
 * Resets the enclosing launch stack to the sign-out screen. Returns false and does nothing when offline, because
 * signing out needs the network.
 */
export async function leaveSession(navigation: AppNavigation): Promise<boolean> {
  if (!(await checkInternetConnectivity())) return false;
  const hasKey = await beginSignOut();
  const params = { multiAccount: false, switchToRootNav: false };
  navigation.reset({ index: 0, routes: [hasKey ? { name: UNPAIR, params } : { name: SIGNOUT }] });
  return true;
}
