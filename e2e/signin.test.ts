import { type Person, people } from 'local-cloud/people';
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

/** What the device keeps of its accounts. */
async function keptRecords(page: Page): Promise<{ authAccountType: string; private_key?: string }[]> {
  const entry = await page.evaluate(() => localStorage.getItem('vault/secureStore'));
  return entry ? JSON.parse(JSON.parse(entry).password) : [];
}

test('first start with the licence, the offer accepted, automatic sign-in, and out with the key gone', async () => {
  const { page, cloud, shot } = await openApp();
  const [tom] = people(cloud) as [Person];
  const signIn = page.getByRole('button', { name: 'Sign In' });
  await signIn.waitFor();
  await shot('launch');
  await signIn.click();
  await page.getByRole('button', { name: 'I Agree' }).waitFor();
  await shot('eula');
  await page.getByRole('button', { name: 'I Agree' }).click();
  await signOnAs(page, 'tom');
  await page.getByRole('button', { name: 'Yes, enable' }).click();
  await page.getByText('Automatic sign-in successfully enabled.').waitFor();
  expect(tom.keys).toHaveLength(1);

  await page.reload();
  await page.getByText('Signing you in.').waitFor();
  await shot('signing-in');
  await page.getByText('Alarms in').waitFor();

  const leaving = cloud.disturb('GET /v1/logout', { hold: true });
  await signOut(page);
  await shot('signout-question');
  await page.getByRole('button', { name: 'Yes, sign out' }).click();
  await page.getByText('Loading ...').waitFor();
  await shot('signout');
  leaving.lift();
  await signIn.waitFor();
  expect(tom.keys).toHaveLength(0);
  expect(await keptRecords(page)).toMatchObject([{ authAccountType: 'Pelm' }]);
});
