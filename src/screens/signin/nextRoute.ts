import { AddAccount, EULAPAGE, EulaAccepted, SIGNIN, SIGNOUT } from 'src/foundation/constants';
import { getData, LocalStorageKey } from 'src/foundation/storage';

interface NextRoute {
  route: typeof EULAPAGE | typeof SIGNIN | typeof SIGNOUT;
  params?: { tenantName: string; issuerRegion: string };
  /** Replaces the stack, so that Back doesn't return to the launch page. */
  resetsStack?: boolean;
  caller?: typeof AddAccount;
}

/**
 * Where the Sign In button leads: first to the licence; then, when somebody has signed in here before, through the
 * end of that browser session, so that the next user is not let in as the last one.
 */
export async function nextRouteToSignIn(): Promise<NextRoute> {
  const [accepted, tenantName, issuerRegion] = await Promise.all(
    [EulaAccepted, LocalStorageKey.LastTenantName, LocalStorageKey.LastIssuerRegion].map(getData),
  );
  if (accepted !== 'true') return { route: EULAPAGE };
  if (!tenantName || !issuerRegion) return { route: SIGNIN };
  return { route: SIGNOUT, params: { tenantName, issuerRegion }, resetsStack: true, caller: AddAccount };
}
