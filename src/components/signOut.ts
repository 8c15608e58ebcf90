import { SDKAuthProvider } from 'src/auth';
import { checkInternetConnectivity } from 'src/foundation/appUtils';
import { SIGNOUT, UNPAIR } from 'src/foundation/constants';
import { UserInfoBasedLoggerClient } from 'src/telemetry';
import type { AppNavigation } from './navigators';

/** Whether signing out must also take back a key that signs this user in by itself. */
export async function usesDeviceKey(): Promise<boolean> {
  return !!(await SDKAuthProvider.getInstance()).getActiveUserKyrid() || SDKAuthProvider.getKeySession();
}

/**
 * Leaves the session for the page that ends it. Offline it stays and gives back false: the page could not do its work.
 * The routes are those of the launch stack around the session, which takes the reset.
 */
export async function leaveSession(navigation: AppNavigation, withDeviceKey: boolean): Promise<boolean> {
  if (!(await checkInternetConnectivity())) return false;
  if (withDeviceKey) UserInfoBasedLoggerClient.getInstance().clearUserInfo();
  const params = { multiAccount: false, switchToRootNav: false };
  navigation.reset({ index: 0, routes: [withDeviceKey ? { name: UNPAIR, params } : { name: SIGNOUT }] });
  return true;
}
