import { beginSignOn, completeSignOn, getIDPTokenPart, PelmAuthenticator } from 'src/auth';
import { AddAccount, AvoidLaunchPages } from 'src/foundation/constants';
import { consoleRootURL } from 'src/foundation/settings';
import { LocalStorageKey, storeDataMapToAsync } from 'src/foundation/storage';
import { store } from 'src/foundation/store';
import type { TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { UserInfoBasedLoggerClient } from 'src/telemetry';

/** The values to prefill on the sign-on page: tenancy, identity provider, user, domain. */
export function signOnPrefill(
  account: TokenClaims | undefined,
): Parameters<PelmAuthenticator['buildPelmUrl']> {
  if (!account) return [];
  const [username, provider] = getIDPTokenPart(account.name);
  return [account.tenant_name, provider, username, account.domain_name];
}

/**
 * The address of the sign-on page; whoever adds an account starts from an empty one. Nothing of an earlier sign-on
 * reaches into this one: no cookie, which would let its owner in whoever is meant to sign in, and no keys that are
 * still being made. So this may end after its page was left.
 */
export async function prepareSignOn(): Promise<string> {
  const { Caller, StoreUserToken } = store.getState();
  const account = Caller?.caller === AddAccount ? undefined : StoreUserToken?.userToken;
  const cookiesCleared = beginSignOn();
  const authenticator = PelmAuthenticator.getInstance();
  await Promise.all([cookiesCleared, authenticator.init()]);
  return authenticator.buildPelmUrl(...signOnPrefill(account));
}

const consoleOrigin = new URL(consoleRootURL).origin;

/** Only the console hands out tokens: any page could put some into its address. */
export function isConsoleUrl(url: string): boolean {
  return url === consoleOrigin || url.startsWith(`${consoleOrigin}/`);
}

/** Takes the tokens when the sign-on has landed at this address. */
export function hasLanded(url: string): boolean {
  return isConsoleUrl(url) && PelmAuthenticator.getInstance().isPELMLandingPage(url);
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
  await completeSignOn();
}
