/*
 * Checks how stored accounts are opened, added, switched and removed, and which user and
 * credential sign the requests meanwhile. Most tests start from a device that holds tom and amira,
 * whose person objects are shared with the local cloud, so a test can read or empty their keys
 * directly. Signers are tracked from a chosen moment, which decides what a test counts. Faults, a
 * fake clock and a cut connection then show what happens when a key, the logout page or the
 * network fails.
 */
import { type Person, people, person } from 'local-cloud/people';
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
  signOnAs,
  trackSigners,
} from './steps';

/**
 * Looks only inside the dialog, so a button of the same name on the screen behind can't match.
 */
const pressInDialog = (page: Page, name: string) =>
  pressAndClose(page.getByRole('dialog').getByRole('button', { name, exact: true }));
/**
 * A string matches part of a button's name. The full stop ends the account name, so "tom" doesn't
 * match "tommy", while the longer label of the active account still matches.
 */
const row = (page: Page, name: string) => page.getByRole('button', { name: `Account Name : ${name}.` });

/** Opens the app with two stored accounts, whose keys are `days` old. */
async function openWithTwo({ days = 0, stored = {} } = {}) {
  const cloud = newCloud();
  const [tom, amira] = people(cloud) as [Person, Person];
  const device = storedAccounts(tom, amira);
  const { secureStore } = device.vault;
  // The keys' creation times sit in the stored text in milliseconds, so ageing them means
  // rewriting that text. For 130 days each timestamp drops by 130 * 86,400,000 = 11,232,000,000.
  secureStore.password = secureStore.password.replace(
    /"timestamp":(\d+)/g,
    (_, createdAt) => `"timestamp":${createdAt - days * 86_400_000}`,
  );
  // The caller's values are spread last, so they win over those of the stored accounts.
  return { ...(await openApp({ cloud, ...device, stored: { ...device.stored, ...stored } })), tom, amira };
}

test('one account signs in with its key, the other is removed, and the first stays signed in', async () => {
  const { page, cloud, shot, tom, amira } = await openWithTwo();
  await row(page, 'tom').waitFor();
  await shot('accounts-outside');
  // Only the first of two quick presses counts.
  for (const name of ['tom', 'amira']) void row(page, name).dispatchEvent('click');
  await page.getByText('Signing you in.').waitFor();
  await shot('accounts-signing-in');
  await page.getByText('Active Account : tom').waitFor();

  await pressDrawerItem(page, 'Accounts');
  await row(page, 'amira').waitFor();
  await shot('accounts');
  await page.getByRole('button', { name: 'Accounts Menu' }).last().click();
  await shot('accounts-menu');
  await page.getByRole('menuitem', { name: 'Remove this account' }).click();
  await shot('accounts-removal');
  await confirmInDialog(page, 'Yes');
  await page.getByText('Your account amira was removed.').waitFor();
  await shot('accounts-removed');
  // Removing an account must delete its key in the cloud too, not just on the device.
  expect(amira.keys).toHaveLength(0);
  // Pressing anywhere on the active account's card opens Home.
  await page
    .getByRole('button', { name: 'Active Account. Account Name : tom.' })
    .click({ position: { x: 340, y: 6 } });
  await page.getByText('Active Account : tom').waitFor();

  // Tracking starts just before the reload, so the list holds only what the restarted app signs. A
  // single entry by key means that no new sign-on took place.
  const signers = trackSigners(cloud);
  await page.reload();
  await page.getByText('Active Account : tom').waitFor();
  expect(signers()).toEqual([`${tom.id} by key`]);
});

test("the second removal's toast outlasts the first one's timeout", async () => {
  const { page } = await openWithTwo();
  // The fake clock is installed before the reload, so the reloaded app sets its timers on it.
  await page.clock.install();
  await page.reload();
  for (const name of ['tom', 'amira']) {
    // Once tom is gone, amira's menu is the first one, so the same step serves both rounds.
    await page.getByRole('button', { name: 'Accounts Menu' }).first().click();
    await page.getByRole('menuitem', { name: 'Remove this account' }).click();
    await confirmInDialog(page, 'Yes');
    await page.getByText(`Your account ${name} was removed.`).waitFor();
    await page.clock.runFor(3000);
  }
  const toast = page.getByText('Your account amira was removed.');
  expect(await toast.count()).toBe(1);
  // The second toast was 3 seconds old at the count above, when the first would have been 6.
  // Another 3 seconds bring the second to 6, and it must be gone.
  await page.clock.runFor(3000);
  await toast.waitFor({ state: 'detached' });
});

test('adding an account, then switching to a stored one', async () => {
  const { page, shot, cloud, tom } = await openWithTwo();
  // This user exists in the cloud but isn't stored on the device, so the sign-on adds a new
  // account.
  const noor = people(cloud).find(({ name }) => name === 'noor') as Person;
  await row(page, 'tom').click();
  await page.getByText('Active Account : tom').waitFor();
  await pressDrawerItem(page, 'Accounts');
  await page.getByRole('button', { name: 'Add account' }).click();
  await page.getByRole('dialog').waitFor();
  await shot('accounts-add');
  const signers = trackSigners(cloud);
  await confirmInDialog(page, 'Add account');
  await signOnAs(page, 'noor');
  await pressInDialog(page, 'No');
  // The previous session's last metrics are sent while it can still sign them.
  expect(signers()).toEqual([`${tom.id} by key`, `${noor.id} by token`]);

  await pressDrawerItem(page, 'Accounts');
  await row(page, 'amira').click();
  await page.getByRole('dialog').waitFor();
  await shot('accounts-switch');
  await confirmInDialog(page, 'Yes');
  await page.getByText('Active Account : amira').waitFor();
});

test('adding an account that is already stored signs requests as that user, also after backgrounding', async () => {
  const { page, cloud, amira } = await openWithTwo();
  await row(page, 'tom').click();
  await page.getByText('Active Account : tom').waitFor();
  await pressDrawerItem(page, 'Accounts');
  await page.getByRole('button', { name: 'Add account' }).click();
  await confirmInDialog(page, 'Add account');
  await signOnAs(page, 'amira');

  const signers = trackSigners(cloud);
  await backgroundAndForeground(page);
  await page.getByRole('tab', { name: 'Alarms' }).click();
  await page.getByText('Compartment').waitFor();
  // Sorted, because the order in which the two credentials are used isn't fixed. What counts is
  // that both belong to amira and none to tom.
  expect(signers().sort()).toEqual([`${amira.id} by key`, `${amira.id} by token`]);
});

test('an account with a key opens although the logout page answers with an error', async () => {
  const { page, cloud } = await openWithTwo({
    stored: { LastTenantName: 'harbour', LastIssuerRegion: 'FRA' },
  });
  cloud.disturb('GET /v1/logout', { status: 500 });
  await row(page, 'amira').click();
  await page.getByText('Active Account : amira').waitFor({ timeout: 12_000 });
  // Proves that the failing logout page was really requested, and just once.
  expect(cloud.seen('GET /v1/logout')).toHaveLength(1);
});

test('a 130-day-old key is deleted when its account is opened', async () => {
  const { page, tom, amira } = await openWithTwo({ days: 130 });
  await row(page, 'amira').click();
  await page.frameLocator('iframe').getByRole('link', { name: 'amira' }).waitFor();
  // Both keys are equally old, but only the opened account loses its key; tom's stays until his
  // turn.
  expect([tom.keys.length, amira.keys.length]).toEqual([1, 0]);
});

test("a key that was deleted elsewhere leads to the sign-on page of its user, despite another user's cookie", async () => {
  const { page, shot, tom, amira } = await openWithTwo();
  await setSignOnCookie(page, tom);
  // Empties the array in place, because the cloud looks at the same one. A new array would leave
  // the old key valid.
  amira.keys.length = 0;
  await row(page, 'amira').click();
  await page.getByText('Unable to authenticate.').waitFor();
  await shot('accounts-refused');
  await pressInDialog(page, 'OK');
  // The sign-on page offers only that user.
  const people = page.frameLocator('iframe').getByRole('link');
  await people.first().waitFor();
  expect(await people.allTextContents()).toEqual(['amira']);
});

test("a disabled key whose deletion hangs doesn't block adding an account, and signs no more requests", async () => {
  const { page, cloud, tom } = await openWithTwo();
  await page.clock.install();
  await page.reload();
  await row(page, 'tom').click();
  await page.getByText('Active Account : tom').waitFor();
  await pressDrawerItem(page, 'Settings');
  await page.getByRole('switch', { name: 'Switch to enable or disable Auto-Sign In' }).click();
  await page.getByText('API key fingerprint').waitFor({ state: 'hidden' });
  await page.getByRole('button', { name: 'Go Back from Settings' }).click();
  // The deletion is held back until it is lifted, so the rest of the test runs while it hangs.
  const heldDeletion = cloud.disturb('DELETE /20160918/*', { hold: true });
  await pressDrawerItem(page, 'Accounts');
  await page.getByRole('button', { name: 'Add account' }).click();
  const deletion = page.waitForRequest((request) => request.method() === 'DELETE');
  await confirmInDialog(page, 'Add account');
  await deletion;
  // Jumps 15 seconds ahead, so that the app gives up waiting for the deletion and goes on to the
  // sign-on page.
  await page.clock.fastForward(15_000);
  // Tracking starts after the deletion was sent, so that request, signed with the old key, isn't
  // counted.
  const signers = trackSigners(cloud);
  await signOnAs(page, 'noor');
  expect(signers()).toEqual(['kyrid1.user.noor by token']);
  // Waits from before the release, since the answer may arrive at once.
  const deleted = page.waitForResponse((response) => response.request().method() === 'DELETE');
  heldDeletion.lift();
  await deleted;
  expect(tom.keys).toHaveLength(0);
});

test('at most ten accounts are stored', async () => {
  const cloud = newCloud();
  // The users go into the cloud and onto the device alike, so the list is exactly full.
  const ten = Array.from({ length: 10 }, (_, index) => person(`user-${index}`));
  people(cloud).push(...ten);
  const device = storedAccounts(...ten);
  // The session load has just rejected an eleventh user.
  const stored = { ...device.stored, MaxAccountLimitReached: true };
  const { page, shot } = await openApp({ cloud, ...device, stored });
  await page.getByText('Account Limit Reached').waitFor();
  await pressInDialog(page, 'OK');
  await page.getByRole('button', { name: 'Add account' }).click();
  await page.getByText('Account Limit Reached').waitFor();
  await shot('accounts-limit');
  await pressInDialog(page, 'OK');
});

test('without a connection the accounts stay as they are', async () => {
  const { page, amira } = await openWithTwo();
  await row(page, 'amira').waitFor();
  // The connection is cut only once the list shows, since the app itself has to load first.
  await page.context().setOffline(true);
  const attempts = [
    () => row(page, 'amira').click(),
    () => page.getByRole('button', { name: 'Add account' }).click(),
    async () => {
      await page.getByRole('button', { name: 'Accounts Menu' }).last().click();
      await page.getByRole('menuitem', { name: 'Remove this account' }).click();
      // Removal is confirmed first; the missing connection is reported only after that.
      await confirmInDialog(page, 'Yes');
    },
  ];
  for (const attempt of attempts) {
    await attempt();
    await page.getByText('No internet connection').waitFor();
    await pressInDialog(page, 'OK');
  }
  await row(page, 'amira').waitFor();
  expect(amira.keys).toHaveLength(1);
});
