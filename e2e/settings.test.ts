import { type Person, people } from 'local-cloud/people';
import { openApp } from './openApp';
import { pressAndClose } from './steps';

async function openSettings() {
  const { page, cloud, shot } = await openApp({ stored: { EulaAccepted: true } });
  const [tom] = people(cloud) as [Person];
  await page.getByRole('button', { name: 'Sign In' }).click();
  await page.frameLocator('iframe').getByRole('link', { name: 'tom' }).click();
  await pressAndClose(page.getByRole('button', { name: 'No', exact: true }));

  await page.getByTestId('sideDrawerMenu').first().click();
  await page.getByRole('button', { name: 'Settings' }).click();
  const automatic = page.getByRole('switch', { name: 'Switch to enable or disable Auto-Sign In' });
  return { page, cloud, shot, tom, automatic };
}

test('with an unreadable vault the switch reports its failure and registers no key', async () => {
  const { page, tom, automatic } = await openSettings();
  await page.evaluate(() => localStorage.setItem('vault/secureStore', 'unreadable'));
  await automatic.click();
  await page.getByText('Automatic sign-in isn’t available yet. Try again in a few minutes.').waitFor();
  expect(await automatic.isChecked()).toBe(false);
  expect(tom.keys).toHaveLength(0);
});

test('automatic sign-in is switched on in the settings, off again, and its key is deleted at the next start', async () => {
  const { page, cloud, shot, tom, automatic } = await openSettings();
  await shot('settings');
  const outage = cloud.disturb('GET /20160918/users/{id}/apiKeys', { cut: true });
  await automatic.click();
  await page.getByText('Automatic sign-in isn’t available yet. Try again in a few minutes.').waitFor();
  await shot('settings-failed');
  // The toast, which stays for 10 seconds, leaves the header free.
  await page.getByRole('button', { name: 'Go Back from Settings' }).click({ trial: true, timeout: 3000 });
  outage.lift();
  const keyUpload = cloud.disturb('POST /20160918/users/{id}/apiKeys', { hold: true });
  await automatic.click();
  expect(await automatic.isDisabled()).toBe(true);
  keyUpload.lift();
  await page.getByText('Automatic sign-in successfully enabled.').waitFor();
  await page.getByLabel(`API key fingerprint: ${tom.keys[0]?.fingerprint}`).waitFor();
  await shot('settings-on');

  await automatic.click();
  await page.getByText('API key fingerprint').waitFor({ state: 'hidden' });
  expect(tom.keys).toHaveLength(1);
  await page.getByRole('button', { name: /Set time zone/ }).click();
  await page.getByRole('dialog').waitFor();
  await shot('settings-time-zones');
  await pressAndClose(page.getByRole('menuitem', { name: 'UTC' }));
  await shot('settings-off');

  await page.reload();
  await page.getByRole('button', { name: 'Sign In' }).waitFor();
  expect(tom.keys).toHaveLength(0);
});
