import type { Cloud } from 'local-cloud/cloud';
import type { Person } from 'local-cloud/people';
import type { Locator, Page } from 'playwright-core';

/** Steps that several end-to-end tests share. */

export const signInButton = (page: Page) => page.getByRole('button', { name: 'Sign In', exact: true });

/** Picks a user on the sign-on page and waits for Home. */
export async function signOnAs(page: Page, name: string) {
  await page.frameLocator('iframe').getByRole('link', { name }).click();
  await page.getByText(`Active Account : ${name.split('/').pop()}`).waitFor();
}

/** Sets the cookie that this user's earlier sign-on would have left. */
export async function setSignOnCookie(page: Page, { id }: Person) {
  const { origin } = new URL(page.url());
  await page.context().addCookies([{ name: 'signed-on', value: id, url: origin }]);
}

export async function pressDrawerItem(page: Page, entry: 'Accounts' | 'Settings' | 'Sign Out') {
  await page.getByTestId('sideDrawerMenu').filter({ visible: true }).click();
  await page.getByRole('button', { name: entry, exact: true }).click();
}

/** Returns a question's confirming button, which ignores presses for its first 500 ms on the screen. */
export async function waitUntilConfirmable(page: Page, name: string) {
  const button = page.getByRole('dialog').getByRole('button', { name, exact: true });
  // The app's time has started before the button can be found, so a busy machine only adds to the wait.
  await button.waitFor();
  await page.waitForTimeout(500);
  return button;
}

export async function confirmInDialog(page: Page, name: string) {
  await pressAndClose(await waitUntilConfirmable(page, name));
}

/**
 * Presses a control that closes its dialog or picker, and waits until the app takes presses again, 300 ms later. During
 * that time a `click` would scroll the whole page to find a free spot, and might miss.
 */
export async function pressAndClose(control: Locator, { clickCount = 1 } = {}) {
  const element = await control.elementHandle();
  await control.click({ clickCount });
  await element?.waitForElementState('hidden');
  await control.page().waitForTimeout(300);
}

/** Sends the app to the background and back to the foreground. */
export async function backgroundAndForeground(page: Page) {
  for (const state of ['hidden', 'visible']) {
    await page.evaluate((visibilityState) => {
      Object.defineProperty(document, 'visibilityState', { configurable: true, value: visibilityState });
      document.dispatchEvent(new Event('visibilitychange'));
    }, state);
  }
}

/** Returns a function that lists the distinct signers of all later requests, in order of first use. */
export function trackSigners(cloud: Cloud): () => string[] {
  const { length } = cloud.requests;
  return () => [...new Set(cloud.requests.slice(length).flatMap(({ signer }) => signer ?? []))];
}
