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
 * The route that the Sign In button opens. The licence comes first. If somebody has signed in before, their
 * browser session is ended next, so that the new user isn't signed in as them.
 */
export async function nextRouteToSignIn(): Promise<NextRoute> {
  const [accepted, tenantName, issuerRegion] = await Promise.all(
    [EulaAccepted, LocalStorageKey.LastTenantName, LocalStorageKey.LastIssuerRegion].map(getData),
  );
  if (accepted !== 'true') return { route: EULAPAGE };
  if (!tenantName || !issuerRegion) return { route: SIGNIN };
  return { route: SIGNOUT, params: { tenantName, issuerRegion }, resetsStack: true, caller: AddAccount };
}
