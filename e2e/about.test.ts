/*
 * Opens the app with one stored account and walks from the drawer to About, comparing the version
 * on screen with the package manifest. It then follows both links and visits the legal terms. The
 * steps share one page, so each starts where the last one ended.
 */
import { people } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { storedAccounts } from 'local-cloud/storedAccounts';
import { CopyrightURL, PrivacyURL } from 'src/foundation/constants';
import { packageManifest } from 'src/foundation/settings';
import { openApp } from './openApp';

test('About shows the version, opens its links, and leads to the legal terms and back', async () => {
  const cloud = newCloud();
  const { page, shot } = await openApp({ ...storedAccounts(...people(cloud).slice(0, 1)), cloud });
  await page.getByTestId('sideDrawerMenu').first().click();
  await page.getByRole('button', { name: 'About', exact: true }).click();
  await page.getByText(packageManifest.version).waitFor();
  await shot('about');

  const year = new Date().getFullYear();
  for (const [link, address] of [
    [`© ${year} Velkor.`, CopyrightURL],
    ['Velkor Privacy Policy', PrivacyURL],
  ] as const) {
    // The wait starts before the click, or a fast request could slip past unseen.
    const opened = page.context().waitForEvent('request', (request) => request.url() === address);
    await page.getByRole('link', { name: link }).click();
    await opened;
  }

  await page.getByRole('button', { name: 'Legal Terms' }).click();
  await page.mouse.move(195, 500);
  await page.mouse.wheel(0, 1000);
  // A div with a nonzero scrollTop proves that the wheel scrolled the terms.
  await page.waitForFunction(() => [...document.querySelectorAll('div')].some(({ scrollTop }) => scrollTop));
  await page.getByRole('button', { name: 'Go Back', exact: true }).click();
  await page.getByText(packageManifest.version).waitFor();
});
