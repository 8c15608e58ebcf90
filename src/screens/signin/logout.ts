import { ACCOUNTS, domain, LAUNCHPAGE, SIGNIN } from 'src/foundation/constants';
import type { SessionRouteParams } from 'src/foundation/routes';
import { consoleRootURL, websiteURL } from 'src/foundation/settings';

/** The console may forward to a region's own console, and Android's web view reports only the last page. */
const withoutRegion = (url: string) => url.replace(/\?.*/, '').replace(/\.[a-z]+(-[a-z]+)+-\d+\./, '.');

/** Whether the logout has redirected to the console, the public website or the last user's identity domain. */
export function isLogoutComplete(url: string, domainStripeUrl: string | undefined): boolean {
  return (
    withoutRegion(url) === withoutRegion(consoleRootURL) ||
    url.startsWith(websiteURL) ||
    (!!domainStripeUrl && url.includes(domainStripeUrl))
  );
}

/**
 * The regional logout covers a domain that is named in the token, so only "Unpair" loads that domain's page
 * too.
 */
export function showsUserLogout(url: string, unpairs: boolean): boolean {
  return url !== '' && (unpairs || !new URL(url).searchParams.has(domain));
}

/** What follows a logout: the next account's session, or a route on the launch stack. */
export function nextPage(
  { multiAccount, switchToRootNav, tenantName }: SessionRouteParams,
  hasMultipleAccounts: boolean,
): 'session' | typeof SIGNIN | typeof ACCOUNTS | typeof LAUNCHPAGE {
  if (switchToRootNav) return 'session';
  if (multiAccount || tenantName) return SIGNIN;
  return hasMultipleAccounts ? ACCOUNTS : LAUNCHPAGE;
}
