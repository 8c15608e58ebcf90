import { ACCOUNTS, domain, LAUNCHPAGE, SIGNIN } from 'src/foundation/constants';
import type { SessionRouteParams } from 'src/foundation/routes';
import { consoleRootURL, websiteURL } from 'src/foundation/settings';

/**
 * Whether the logout has arrived: back at the console, on the maker's web site, or in the identity domain of whoever
 * signed in last with one.
 */
export function isLogoutComplete(url: string, domainStripeUrl: string | undefined): boolean {
  return (
    url === consoleRootURL ||
    url.startsWith(websiteURL) ||
    (!!domainStripeUrl && url.includes(domainStripeUrl))
  );
}

/** Only "Unpair" also shows the page of a domain that the token names: the regional logout takes care of that one. */
export function showsUserLogout(url: string, unpairs: boolean): boolean {
  return url !== '' && (unpairs || !new URL(url).searchParams.has(domain));
}

/** Where the app goes on after a logout: in the next account's session, or on a page of the launch stack. */
export function nextPage(
  { multiAccount, switchToRootNav, tenantName }: SessionRouteParams,
  hasMultipleAccounts: boolean,
): 'session' | typeof SIGNIN | typeof ACCOUNTS | typeof LAUNCHPAGE {
  if (switchToRootNav) return 'session';
  if (multiAccount || tenantName) return SIGNIN;
  return hasMultipleAccounts ? ACCOUNTS : LAUNCHPAGE;
}
