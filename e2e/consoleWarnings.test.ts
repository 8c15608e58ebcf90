/*
 * Runs the development bundle through a sign-on and a tour of several screens, collecting what the
 * browser logs. One known network error is allowed and nothing else.
 */
import { execFileSync } from 'node:child_process';
import { openApp } from './openApp';
import { pressAndClose, pressDrawerItem, signInButton, signOnAs } from './steps';

// The export has to finish before the app can open, and gets up to five minutes.
beforeAll(() => void execFileSync(process.execPath, ['scripts/export.mjs', 'web-dev']), 300_000);

test('the development bundle logs no errors or warnings in normal use', async () => {
  const { page, log } = await openApp({ bundle: 'web-dev', stored: { EulaAccepted: true } });
  await signInButton(page).click();
  await signOnAs(page, 'tom');
  await pressAndClose(page.getByRole('button', { name: 'No', exact: true }));
  await page.getByText('$412.08').waitFor();
  await page.getByRole('button', { name: /checkout-api/ }).click();
  await page.getByText('Transition Time').waitFor();
  for (const name of ['Resources', 'Limits', 'Home']) await page.getByRole('tab', { name }).click();
  await pressDrawerItem(page, 'Settings');
  await page.getByRole('switch').waitFor();
  // The whole list is compared, so a second 404 fails the test just as a warning does.
  expect(log.filter((line) => /^(error|warning|uncaught)/.test(line))).toEqual([
    // Chromium's own network log, not the app: the cloud answers 404 for a pay-as-you-go customer's subscription.
    'error: Failed to load resource: the server responded with a status of 404 (Not Found)',
  ]);
});
