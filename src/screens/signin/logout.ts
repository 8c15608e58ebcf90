import { ACCOUNTS, domain, LAUNCHPAGE, SIGNIN } from 'src/foundation/constants';
import { consoleRootURL, websiteURL } from 'src/foundation/settings';

/** What the pages that end a session are told. An absent switch is off. */
export interface SessionRouteParams {
  /** On the way to another account: the stored credentials outlive this session. */
  multiAccount?: boolean;
  /** The other account signs in with its key, which is loaded already. */
  switchToRootNav?: boolean;
  /** Given by the launch page, which ends the last user's browser session before a new sign-on. */
  tenantName?: string;
}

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
