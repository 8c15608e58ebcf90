import {
  type BrowserSession,
  beginSignOn,
  completeSignOn,
  getIDPTokenPart,
  PelmAuthenticator,
} from 'src/auth';
import { AddAccount, AvoidLaunchPages } from 'src/foundation/constants';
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
 * Returns the sign-on page's URL, prefilled unless an account is being added. Each call starts with cleared
 * cookies and its own authenticator, so an earlier call that finishes late can't affect this sign-on.
 */
export async function prepareSignOn(): Promise<string> {
  const { Caller, StoreUserToken } = store.getState();
  const account = Caller?.caller === AddAccount ? undefined : StoreUserToken?.userToken;
  const cookiesCleared = beginSignOn();
  const authenticator = PelmAuthenticator.getInstance();
  await Promise.all([cookiesCleared, authenticator.init()]);
  return authenticator.buildPelmUrl(...signOnPrefill(account));
}

/**
 * Whether this URL is the sign-on's final redirect. The console may forward it to another host, and Android's web view reports only
 * that one. Any page could put tokens in its URL, so they still have to be verified.
 */
export const isSignOnRedirect = (url: string): boolean =>
  url.startsWith('https://') && PelmAuthenticator.getInstance().isPELMLandingPage(url);

/** Starts the session after a browser sign-on. Await it before rendering the main navigator. */
export async function beginSession(verified: BrowserSession): Promise<void> {
  const authenticator = PelmAuthenticator.getInstance();
  authenticator.startSession(verified);
  const claims = authenticator.getIdentityToken();
  void storeDataMapToAsync(
    new Map<string, unknown>([
      [AvoidLaunchPages, true],
      [LocalStorageKey.LastTenantName, claims?.tenant_name],
      [LocalStorageKey.LastIssuerRegion, claims?.issuer_region],
      [LocalStorageKey.DomainStripeUrl, claims?.domain_stripe_url],
    ]),
    false,
  );
  const extraLogging = UserInfoBasedLoggerClient.getInstance();
  // The previous user's session may have ended without a sign-out.
  extraLogging.clearUserInfo();
  extraLogging.updateUserInfo(claims?.tenant, userIdOf(claims));
  await completeSignOn();
}
