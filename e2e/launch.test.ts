/*
 * Checks where the app's launch ends under bad circumstances: at the update dialog for an
 * unsupported version, but at the sign-in button when the configuration or the stored entries are
 * broken. The cloud is prepared before `openApp`, which loads the page before it returns.
 */
import { newCloud } from 'local-cloud/services';
import { remoteConfig } from 'local-cloud/services/configuration';
import { packageManifest } from 'src/foundation/settings';
import { openApp } from './openApp';

const signIn = { name: 'Sign In' };

test('an unsupported version is blocked by the update dialog', async () => {
  const cloud = newCloud();
  remoteConfig(cloud).unsupportedVersions['android-unsupported-versions'].push(packageManifest.version);
  const { page, shot } = await openApp({ cloud });
  await page.getByRole('button', { name: 'Update' }).waitFor();
  await shot('update-required');
  // Waiting starts before the click, or the new page could open unnoticed.
  const store = page.context().waitForEvent('page');
  await page.getByRole('button', { name: 'Update' }).click();
  // The browser resolves no host names, so the store's page may end as a chrome-error URL. Either
  // address proves that a page was opened.
  expect(decodeURIComponent((await store).url())).toMatch(/play-store|chrome-error/);
  expect(await page.getByRole('button', { name: 'Update' }).isVisible()).toBe(true);
});

test.each([
  ['the connection drops', { cut: true }],
  ['the remote configuration is malformed', { body: '{"broken' }],
])('the launch screen shows although %s', async (_, fault) => {
  const cloud = newCloud();
  cloud.disturb('/prod/*', fault);
  const { page } = await openApp({ cloud });
  await page.getByRole('button', signIn).waitFor();
});

test('the launch screen shows although the stored entries are unreadable', async () => {
  const { page } = await openApp({
    stored: { EulaAccepted: true },
    vault: { secureStore: { username: '["jane', password: '[{' } },
  });
  await page.getByRole('button', signIn).waitFor();
  // `openApp` writes its entries as JSON, so text that does not parse as JSON has to be set inside
  // the page, followed by a reload.
  await page.evaluate(() => localStorage.setItem('store/EulaAccepted', '{"broken'));
  await page.reload();
  await page.getByRole('button', signIn).waitFor();
  expect(await page.evaluate(() => localStorage.getItem('vault/secureStore'))).not.toBeNull();
});
