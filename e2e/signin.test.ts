import type { Cloud } from 'local-cloud/cloud';
import { type Person, people } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { storedAccounts } from 'local-cloud/storedAccounts';
import type { Page } from 'playwright-core';
import { openApp } from './openApp';
import {
  backgroundAndForeground,
  confirmInDialog,
  pressAndClose,
  pressDrawerItem,
  setSignOnCookie,
  signInButton,
  signOnAs,
  trackSigners,
} from './steps';

/** The account records in the secure store. */
async function storedRecords(page: Page): Promise<{ authAccountType: string; private_key?: string }[]> {
  const entry = await page.evaluate(() => localStorage.getItem('vault/secureStore'));
  return entry ? JSON.parse(JSON.parse(entry).password) : [];
}

test('first start: accept the licence, enable automatic sign-in, restart, then sign out, which deletes the key', async () => {
  const { page, cloud, shot } = await openApp();
  const [tom] = people(cloud) as [Person];
  const signIn = signInButton(page);
  await signIn.waitFor();
  await shot('launch');
  await signIn.click();
  await page.getByRole('button', { name: 'I Agree' }).waitFor();
  await shot('eula');
  await page.getByRole('button', { name: 'I Agree' }).click();
  await signOnAs(page, 'tom');
  await confirmInDialog(page, 'Yes, enable');
  await page.getByText('Automatic sign-in successfully enabled.').waitFor();
  await shot('home-toast');
  expect(tom.keys).toHaveLength(1);

  await page.reload();
  await page.getByText('Signing you in.').waitFor();
  await shot('signing-in');
  await page.getByText('Alarms in').waitFor();

  const logout = cloud.disturb('GET /v1/logout', { hold: true });
  await pressDrawerItem(page, 'Sign Out');
  await shot('signout-question');
  await confirmInDialog(page, 'Yes, sign out');
  await page.getByText('Loading ...').waitFor();
  await shot('signout');
  logout.lift();
  await signIn.waitFor();
  expect(tom.keys).toHaveLength(0);
  expect(await storedRecords(page)).toMatchObject([{ authAccountType: 'Pelm' }]);
});

/** Starts the app with automatic sign-in enabled for Tom. */
async function startAsTom(prepare: (cloud: Cloud) => void = () => {}) {
  const cloud = newCloud();
  const [tom, amira] = people(cloud) as [Person, Person];
  const device = storedAccounts(tom);
  prepare(cloud);
  return { ...(await openApp({ cloud, ...device })), tom, amira };
}

const keysOfTom = '/20160918/users/kyrid1.user.tom/apiKeys';

test('a sign-out whose key cannot be deleted: the next start deletes it instead of signing in', async () => {
  const { page, cloud, tom } = await startAsTom();
  await page.getByText('Active Account : tom').waitFor();
  const outage = cloud.disturb(`DELETE ${keysOfTom}/*`, { status: 503 });
  await pressDrawerItem(page, 'Sign Out');
  const refused = page.waitForResponse((response) => response.status() === 503);
  await confirmInDialog(page, 'Yes, sign out');
  await refused;

  const deletion = cloud.disturb(`DELETE ${keysOfTom}/*`, { hold: true });
  outage.lift();
  await page.reload();
  await page.getByText('Loading').waitFor();
  deletion.lift();
  await signInButton(page).waitFor();
  expect(tom.keys).toHaveLength(0);
  expect(await storedRecords(page)).toMatchObject([{ authAccountType: 'Pelm' }]);
});

test('a key that is created just before or during sign-out is deleted', async () => {
  const { page, cloud } = await openApp({ stored: { EulaAccepted: true } });
  const [tom] = people(cloud) as [Person];
  await signInButton(page).click();
  await signOnAs(page, 'tom');
  const first = cloud.disturb(`POST ${keysOfTom}`, { hold: true });
  await confirmInDialog(page, 'Yes, enable');
  await page.getByTestId('sideDrawerMenu').click();
  const signOut = page.getByRole('button', { name: 'Sign Out', exact: true });
  await signOut.waitFor();
  first.lift();
  await page.getByText('Automatic sign-in successfully enabled.').waitFor();
  await signOut.click();
  await confirmInDialog(page, 'Yes, sign out');
  await signInButton(page).click();
  await signOnAs(page, 'tom');
  expect(tom.keys).toHaveLength(0);

  await pressDrawerItem(page, 'Settings');
  const second = cloud.disturb(`POST ${keysOfTom}`, { hold: true });
  await page.getByRole('switch', { name: 'Switch to enable or disable Auto-Sign In' }).click();
  await page.getByRole('button', { name: 'Go Back from Settings' }).click();
  const logout = cloud.disturb('GET /v1/logout', { hold: true });
  await pressDrawerItem(page, 'Sign Out');
  await page.getByText('Loading ...').waitFor();
  const deleted = page.waitForResponse((response) => response.request().method() === 'DELETE');
  second.lift();
  await deleted;
  logout.lift();
  await signInButton(page).waitFor();
  expect(tom.keys).toHaveLength(0);
  expect(await storedRecords(page)).toMatchObject([{ authAccountType: 'Pelm' }]);
});

test("a key check that ends after its timeout doesn't affect the user who signed in meanwhile", async () => {
  let check = { lift() {} };
  const { page, cloud, amira } = await startAsTom((cloud) => {
    check = cloud.disturb(`GET ${keysOfTom}`, { hold: true });
  });
  await page.clock.install();
  await page.reload();
  await page.getByText('Signing you in.').waitFor();
  await page.clock.fastForward(15_000);
  await signInButton(page).click();
  await signOnAs(page, 'amira');
  const signers = trackSigners(cloud);
  check.lift();
  await page.getByRole('tab', { name: 'Alarms' }).click();
  await page.getByText('Compartment').waitFor();
  expect(signers()).toEqual([`${amira.id} by token`]);
});

test('a key check that fails with 503 keeps the key, and a 401 removes it', async () => {
  const { page, cloud, shot, amira } = await startAsTom((cloud) =>
    cloud.disturb(`GET ${keysOfTom}`, { status: 503 }),
  );
  await page.getByText('Automatic sign-in isn’t available yet. Try again in a few minutes.').waitFor();
  await shot('launch-refused');
  expect(await storedRecords(page)).toMatchObject([{ authAccountType: 'API' }]);

  // Another service still accepts a key that isn't gone.
  for (const request of [`GET ${keysOfTom}`, 'GET /20190401/services'] as const)
    cloud.disturb(request, { status: 401 });
  await page.reload();
  await page.getByText('Sign in with your password to continue using the app.').waitFor();
  expect(await storedRecords(page)).toMatchObject([{ authAccountType: 'Pelm' }]);
  await setSignOnCookie(page, amira);
  await pressAndClose(page.getByRole('button', { name: 'OK' }));
  await signOnAs(page, 'tom');
});

test('an abandoned sign-on does not affect the next one', async () => {
  const { page, shot, cloud } = await openApp({ stored: { EulaAccepted: true } });
  await page.evaluate(() => {
    const { subtle } = crypto;
    const generateKey = subtle.generateKey.bind(subtle) as (...input: unknown[]) => Promise<CryptoKeyPair>;
    const first = new Promise((resolve) => Object.assign(window, { makeFirstKey: resolve }));
    subtle.generateKey = async (...input: unknown[]) => {
      subtle.generateKey = generateKey as typeof subtle.generateKey;
      await first;
      return generateKey(...input) as never;
    };
  });
  await signInButton(page).click();
  await page.getByRole('button', { name: 'Go Back' }).click();
  await signInButton(page).click();
  await page.frameLocator('iframe').getByRole('link', { name: 'tom' }).waitFor();
  await shot('signon');
  await page.evaluate(async () => {
    (window as unknown as { makeFirstKey(): void }).makeFirstKey();
    // Generating more keys gives the abandoned sign-on time to finish with its own.
    const kind = { name: 'RSASSA-PKCS1-v1_5', hash: 'SHA-256', modulusLength: 2048 };
    for (const _ of [1, 2, 3]) {
      await crypto.subtle.generateKey({ ...kind, publicExponent: Uint8Array.of(1, 0, 1) }, true, ['sign']);
    }
  });
  const signers = trackSigners(cloud);
  await signOnAs(page, 'tom');
  expect(signers()).toEqual(['kyrid1.user.tom by token']);
});

test('a logout page that answers with an error can be tried again', async () => {
  const { page, cloud, shot } = await openApp({
    stored: { EulaAccepted: true, LastTenantName: 'harbour', LastIssuerRegion: 'FRA' },
  });
  const outage = cloud.disturb('GET /v1/logout', { status: 503 });
  await signInButton(page).click();
  await page.getByText('Oops! Something went wrong.').waitFor();
  await shot('signout-failed');
  outage.lift();
  await page.getByRole('button', { name: 'Try again' }).click();
  await signOnAs(page, 'tom');
});

test.each([
  ['never answers', { hold: true }],
  ['answers without redirecting', { status: 200, body: 'Down for maintenance' }],
])('a logout page that %s times out', async (_, disturbance) => {
  const { page, cloud } = await openApp({
    stored: { EulaAccepted: true, LastTenantName: 'harbour', LastIssuerRegion: 'FRA' },
  });
  cloud.disturb('GET /v1/logout', disturbance);
  await page.clock.install();
  const requested = page.waitForRequest(/v1\/logout/);
  await signInButton(page).click();
  await requested;
  if ('body' in disturbance) await page.frameLocator('iframe').getByText(disturbance.body).waitFor();
  await page.clock.fastForward(15_000);
  await signOnAs(page, 'tom');
});

test('a session that expires leads back through the sign-on', async () => {
  const { page, cloud, shot } = await openApp({ stored: { EulaAccepted: true } });
  await signInButton(page).click();
  await signOnAs(page, 'tom');
  await pressAndClose(page.getByRole('button', { name: 'No', exact: true }));
  await page.clock.setSystemTime(Date.now() + 2 * 3_600_000);
  cloud.clockOffsetMs = 2 * 3_600_000;
  await backgroundAndForeground(page);
  await page.getByText('Your session has expired').first().waitFor();
  await shot('session-expired');
  await page.getByRole('button', { name: 'Sign-in' }).first().click();
  await signInButton(page).click();
  await signOnAs(page, 'tom');
});

test('offline, every sign-in path shows an error, and works again online', async () => {
  const { page, cloud, shot } = await startAsTom();
  await page.addInitScript(() =>
    Object.defineProperty(navigator, 'onLine', { configurable: true, value: false }),
  );
  const signers = trackSigners(cloud);
  await page.reload();
  await page.getByText('No internet connection').waitFor();
  await shot('launch-offline');
  await pressAndClose(page.getByRole('button', { name: 'OK' }));
  await signInButton(page).click();
  await page.getByText('No internet connection').waitFor();
  await pressAndClose(page.getByRole('button', { name: 'OK' }));
  expect(signers()).toEqual([]);

  await page.evaluate(() => Object.defineProperty(navigator, 'onLine', { value: true }));
  const cut = cloud.disturb('GET /v1/oauth2/authorize', { cut: true });
  await signInButton(page).click();
  await page.getByText('Oops! Something went wrong.').waitFor();
  await shot('signon-failed');
  cut.lift();
  await page.getByRole('button', { name: 'Try again' }).click();
  await signOnAs(page, 'tom');
});
