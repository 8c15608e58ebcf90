import { getIDPTokenPart, PelmAuthenticator, SDKAuthProvider, settleSignOn } from 'src/auth';
import { AddAccount, AvoidLaunchPages } from 'src/foundation/constants';
import { consoleRootURL } from 'src/foundation/settings';
import { LocalStorageKey, storeDataMapToAsync } from 'src/foundation/storage';
import { store } from 'src/foundation/store';
import type { TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { clearCookies } from 'src/platform/cookies';
import { UserInfoBasedLoggerClient } from 'src/telemetry';

/** What the sign-on page is told of the account to sign in again: tenancy, identity provider, user, domain. */
export function knownOf(account: TokenClaims | undefined): Parameters<PelmAuthenticator['buildPelmUrl']> {
  if (!account) return [];
  const [username, provider] = getIDPTokenPart(account.name);
  return [account.tenant_name, provider, username, account.domain_name];
}

/** The address of the sign-on page. Whoever adds an account starts from an empty one. */
export async function prepareSignOn(isOnTheWayToAnother: boolean): Promise<string> {
  const { Caller, StoreUserToken } = store.getState();
  const adds = Caller?.caller === AddAccount;
  if (adds || isOnTheWayToAnother) {
    await clearCookies().catch((error) => console.error('The cookies could not be cleared:', error?.message));
  }
  const authenticator = PelmAuthenticator.getInstance();
  await authenticator.init();
  SDKAuthProvider.setIsAnyActiveUser(false);
  return authenticator.buildPelmUrl(...knownOf(adds ? undefined : StoreUserToken?.userToken));
}

const consoleOrigin = new URL(consoleRootURL).origin;

/** Only the console hands out tokens: any page could put some into its address. */
export function isOfConsole(url: string): boolean {
  return url === consoleOrigin || url.startsWith(`${consoleOrigin}/`);
}

/** Takes the tokens when the sign-on has landed at this address. */
export function hasLanded(url: string): boolean {
  return isOfConsole(url) && PelmAuthenticator.getInstance().isPELMLandingPage(url);
}

/** Makes the user who has landed the one who is signed in. To be awaited before anything of the session shows. */
export async function beginSession(): Promise<void> {
  const claims = PelmAuthenticator.getInstance().getIdentityToken();
  void storeDataMapToAsync(
    new Map<string, unknown>([
      [AvoidLaunchPages, true],
      [LocalStorageKey.LastTenantName, claims?.tenant_name],
      [LocalStorageKey.LastIssuerRegion, claims?.issuer_region],
      [LocalStorageKey.DomainStripeUrl, claims?.domain_stripe_url],
    ]),
    false,
  );
  UserInfoBasedLoggerClient.getInstance().updateUserInfo(claims?.tenant, userIdOf(claims));
  await settleSignOn();
}
