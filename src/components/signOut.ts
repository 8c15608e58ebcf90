import { beginSignOut } from 'src/auth';
import { checkInternetConnectivity } from 'src/foundation/appUtils';
import { SIGNOUT, UNPAIR } from 'src/foundation/constants';
import type { AppNavigation } from './navigators';

/**
 * Leaves the session for the page that ends it. Offline it stays and gives back false: the page could not do its work.
 * The routes are those of the launch stack around the session, which takes the reset.
 */
export async function leaveSession(navigation: AppNavigation): Promise<boolean> {
  if (!(await checkInternetConnectivity())) return false;
  const hasKey = await beginSignOut();
  const params = { multiAccount: false, switchToRootNav: false };
  navigation.reset({ index: 0, routes: [hasKey ? { name: UNPAIR, params } : { name: SIGNOUT }] });
  return true;
}
