import type { Cloud } from 'local-cloud/cloud';
import type { Person } from 'local-cloud/people';
import type { Page } from 'playwright-core';

/** What customers do on their way in and out, for the journeys. */

export const signInButton = (page: Page) => page.getByRole('button', { name: 'Sign In', exact: true });

/** On the sign-on page; ends inside the app. */
export async function signOnAs(page: Page, name: string) {
  await page.frameLocator('iframe').getByRole('link', { name }).click();
  await page.getByText(`Active Account : ${name.split('/').pop()}`).waitFor();
}

/** Somebody has been on the sign-on page before, and it still knows them. */
export async function leaveCookieOf(page: Page, { id }: Person) {
  const { origin } = new URL(page.url());
  await page.context().addCookies([{ name: 'signed-on', value: id, url: origin }]);
}

export async function fromDrawer(page: Page, entry: 'Accounts' | 'Settings' | 'Sign Out') {
  await page.getByTestId('sideDrawerMenu').filter({ visible: true }).click();
  await page.getByRole('button', { name: entry, exact: true }).click();
}

/** The app leaves the screen and comes back. */
export async function leaveAndReturn(page: Page) {
  for (const state of ['hidden', 'visible']) {
    await page.evaluate((visibilityState) => {
      Object.defineProperty(document, 'visibilityState', { configurable: true, value: visibilityState });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  }
}

/** Tells who signs requests from here on: each of them once, in the order in which they first signed. */
export function signersFromNow(cloud: Cloud): () => string[] {
  const { length } = cloud.requests;
  return () => [...new Set(cloud.requests.slice(length).flatMap(({ signer }) => signer ?? []))];
}
