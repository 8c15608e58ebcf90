import type { Page } from 'playwright-core';
import { openApp } from './openApp';

async function signOnAs(page: Page, name: string) {
  await page.frameLocator('iframe').getByRole('link', { name }).click();
  await page.getByText(/Germany \(Frankfurt\)/).waitFor();
}

async function signOut(page: Page) {
  await page.getByTestId('sideDrawerMenu').click();
  await page.getByRole('button', { name: 'Sign Out' }).click();
}

test('first start: the licence, the browser sign-on, the session, and out again', async () => {
  const { page, cloud, shot } = await openApp();
  const signIn = page.getByRole('button', { name: 'Sign In' });
  await signIn.waitFor();
  await shot('launch');
  await signIn.click();
  await page.getByRole('button', { name: 'I Agree' }).waitFor();
  await shot('eula');
  await page.getByRole('button', { name: 'I Agree' }).click();
  await signOnAs(page, 'tom');
  await shot('session');

  const leaving = cloud.disturb('GET /v1/logout', { hold: true });
  await signOut(page);
  await page.getByText('Loading ...').waitFor();
  await shot('signout');
  leaving.lift();
  await signIn.waitFor();
});
