import { keptAccounts } from 'local-cloud/keptAccounts';
import { type Person, people } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import type { Page } from 'playwright-core';
import { openApp } from './openApp';

async function openAccounts(page: Page) {
  await page.getByTestId('sideDrawerMenu').first().click();
  await page.getByRole('button', { name: 'Accounts', exact: true }).click();
}

test('two accounts with keys: one signs in, the other is removed, and the first goes on', async () => {
  const cloud = newCloud();
  const [tom, amira] = people(cloud) as [Person, Person];
  const { page, shot } = await openApp({ cloud, ...keptAccounts(tom, amira) });
  await page.getByText('Tenancy : harbour').waitFor();
  await shot('accounts-outside');
  await page.getByText('Tenancy : harbour').click();
  await page.getByText('Signing you in.').waitFor();
  await shot('accounts-signing-in');
  await page.getByText('Active Account : tom').waitFor();

  await openAccounts(page);
  await page.getByText('Tenancy : meadow').waitFor();
  await shot('accounts');
  await page.getByRole('button', { name: 'Accounts Menu' }).last().click();
  await shot('accounts-menu');
  await page.getByRole('menuitem', { name: 'Remove this account' }).click();
  await shot('accounts-removal');
  await page.getByRole('button', { name: 'Yes' }).click();
  await page.getByText('Your account amira was removed.').waitFor();
  await shot('accounts-removed');
  expect(amira.keys).toHaveLength(0);
});
