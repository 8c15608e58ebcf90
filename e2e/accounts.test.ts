import { keptAccounts } from 'local-cloud/keptAccounts';
import { type Person, people, person } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import type { Page } from 'playwright-core';
import { openApp } from './openApp';
import { fromDrawer, leaveAndReturn, leaveCookieOf, signersFromNow, signOnAs } from './steps';

/** Answers the dialog. */
const answer = (page: Page, name: string) =>
  page.getByRole('dialog').getByRole('button', { name, exact: true }).click();
const row = (page: Page, name: string) => page.getByRole('button', { name: `Account Name : ${name}.` });

/** Two people who use automatic sign-in on one device. */
async function openWithTwo({ days = 0, stored = {} } = {}) {
  const cloud = newCloud();
  const [tom, amira] = people(cloud) as [Person, Person];
  const kept = keptAccounts(tom, amira);
  const { secureStore } = kept.vault;
  secureStore.password = secureStore.password.replace(
    /"timestamp":(\d+)/g,
    (_, made) => `"timestamp":${made - days * 86_400_000}`,
  );
  return { ...(await openApp({ cloud, ...kept, stored: { ...kept.stored, ...stored } })), tom, amira };
}

test('one account signs in with its key, the other is removed, and the first goes on', async () => {
  const { page, cloud, shot, tom, amira } = await openWithTwo();
  await row(page, 'tom').waitFor();
  await shot('accounts-outside');
  // Of two quick presses the first counts.
  for (const name of ['tom', 'amira']) void row(page, name).dispatchEvent('click');
  await page.getByText('Signing you in.').waitFor();
  await shot('accounts-signing-in');
  await page.getByText('Active Account : tom').waitFor();

  await fromDrawer(page, 'Accounts');
  await row(page, 'amira').waitFor();
  await shot('accounts');
  await page.getByRole('button', { name: 'Accounts Menu' }).last().click();
  await shot('accounts-menu');
  await page.getByRole('menuitem', { name: 'Remove this account' }).click();
  await shot('accounts-removal');
  await answer(page, 'Yes');
  await page.getByText('Your account amira was removed.').waitFor();
  await shot('accounts-removed');
  expect(amira.keys).toHaveLength(0);
  // One's own account leads home, wherever its card is touched.
  await page
    .getByRole('button', { name: 'Active Account. Account Name : tom.' })
    .click({ position: { x: 340, y: 6 } });
  await page.getByText('Active Account : tom').waitFor();

  const signers = signersFromNow(cloud);
  await page.reload();
  await page.getByText('Active Account : tom').waitFor();
  expect(signers()).toEqual([`${tom.id} by key`]);
});

test('a second account is added and switched back from', async () => {
  const { page, cloud, tom } = await openWithTwo();
  const noor = people(cloud).find(({ name }) => name === 'noor') as Person;
  await row(page, 'tom').click();
  await page.getByText('Active Account : tom').waitFor();
  await fromDrawer(page, 'Accounts');
  await page.getByRole('button', { name: 'Add account' }).click();
  const signers = signersFromNow(cloud);
  await answer(page, 'Add account');
  await signOnAs(page, 'noor');
  await answer(page, 'No');
  // The last metrics of the session before go out while it can still sign them.
  expect(signers()).toEqual([`${tom.id} by key`, `${noor.id} by token`]);

  await fromDrawer(page, 'Accounts');
  await row(page, 'amira').click();
  await answer(page, 'Yes');
  await page.getByText('Active Account : amira').waitFor();
});

test('whoever adds an account that is here already signs as that user, also after a pause', async () => {
  const { page, cloud, amira } = await openWithTwo();
  await row(page, 'tom').click();
  await page.getByText('Active Account : tom').waitFor();
  await fromDrawer(page, 'Accounts');
  await page.getByRole('button', { name: 'Add account' }).click();
  await answer(page, 'Add account');
  await signOnAs(page, 'amira');

  const signers = signersFromNow(cloud);
  await leaveAndReturn(page);
  await page.getByRole('tab', { name: 'Alarms' }).click();
  await page.getByText('Compartment').waitFor();
  expect(signers().sort()).toEqual([`${amira.id} by key`, `${amira.id} by token`]);
});

test('an account with a key opens although the logout page answers with an error', async () => {
  const { page, cloud } = await openWithTwo({
    stored: { LastTenantName: 'harbour', LastIssuerRegion: 'FRA' },
  });
  cloud.disturb('GET /v1/logout', { status: 500 });
  await row(page, 'amira').click();
  await page.getByText('Active Account : amira').waitFor({ timeout: 12_000 });
  expect(cloud.seen('GET /v1/logout')).toHaveLength(1);
});

test('a key of 130 days is retired on the way to its account', async () => {
  const { page, tom, amira } = await openWithTwo({ days: 130 });
  await row(page, 'amira').click();
  await page.frameLocator('iframe').getByRole('link', { name: 'amira' }).waitFor();
  expect([tom.keys.length, amira.keys.length]).toEqual([1, 0]);
});

test('a key that was deleted elsewhere leads to the sign-on page of its user, whoever was there last', async () => {
  const { page, shot, tom, amira } = await openWithTwo();
  await leaveCookieOf(page, tom);
  amira.keys.length = 0;
  await row(page, 'amira').click();
  await page.getByText('Unable to authenticate.').waitFor();
  await shot('accounts-refused');
  await answer(page, 'OK');
  // The sign-on page knows whom it is about.
  const people = page.frameLocator('iframe').getByRole('link');
  await people.first().waitFor();
  expect(await people.allTextContents()).toEqual(['amira']);
});

test('an unwanted key that cannot be deleted now keeps nobody waiting, and signs nothing more', async () => {
  const { page, cloud, tom } = await openWithTwo();
  await page.clock.install();
  await page.reload();
  await row(page, 'tom').click();
  await page.getByText('Active Account : tom').waitFor();
  await fromDrawer(page, 'Settings');
  await page.getByRole('switch', { name: 'Switch to enable or disable Auto-Sign In' }).click();
  await page.getByText('API key fingerprint').waitFor({ state: 'hidden' });
  await page.getByRole('button', { name: 'Go Back from Settings' }).click();
  const silence = cloud.disturb('DELETE /20160918/*', { hold: true });
  await fromDrawer(page, 'Accounts');
  await page.getByRole('button', { name: 'Add account' }).click();
  const deletion = page.waitForRequest((request) => request.method() === 'DELETE');
  await answer(page, 'Add account');
  await deletion;
  await page.clock.fastForward(15_000);
  const signers = signersFromNow(cloud);
  await signOnAs(page, 'noor');
  expect(signers()).toEqual(['kyrid1.user.noor by token']);
  const deleted = page.waitForResponse((response) => response.request().method() === 'DELETE');
  silence.lift();
  await deleted;
  expect(tom.keys).toHaveLength(0);
});

test('at most ten accounts are stored', async () => {
  const cloud = newCloud();
  const ten = Array.from({ length: 10 }, (_, index) => person(`user-${index}`));
  people(cloud).push(...ten);
  const kept = keptAccounts(...ten);
  // The session load has just turned an eleventh user away.
  const stored = { ...kept.stored, MaxAccountLimitReached: true };
  const { page, shot } = await openApp({ cloud, ...kept, stored });
  await page.getByText('Account Limit Reached').waitFor();
  await answer(page, 'OK');
  await page.getByRole('button', { name: 'Add account' }).click();
  await page.getByText('Account Limit Reached').waitFor();
  await shot('accounts-limit');
  await answer(page, 'OK');
});

test('without a connection the accounts stay as they are', async () => {
  const { page, amira } = await openWithTwo();
  await row(page, 'amira').waitFor();
  await page.context().setOffline(true);
  const attempts = [
    () => row(page, 'amira').click(),
    () => page.getByRole('button', { name: 'Add account' }).click(),
    async () => {
      await page.getByRole('button', { name: 'Accounts Menu' }).last().click();
      await page.getByRole('menuitem', { name: 'Remove this account' }).click();
      await answer(page, 'Yes');
    },
  ];
  for (const attempt of attempts) {
    await attempt();
    await page.getByText('No internet connection').waitFor();
    await answer(page, 'OK');
  }
  await row(page, 'amira').waitFor();
  expect(amira.keys).toHaveLength(1);
});
