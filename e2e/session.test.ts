import { people, person } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { tenancies } from 'local-cloud/services/tenancy';
import { regionKeyTable } from 'src/foundation/regions';
import { openAs } from './openAs';

const home = /^Region Picker - Selected Region : Germany/;

test('a region chosen among forty holds on every page and after a restart', async () => {
  const cloud = newCloud();
  tenancies(cloud).default.regions = [...new Set(['FRA', ...Object.keys(regionKeyTable)])].slice(0, 40);
  const loading = cloud.disturb('GET /20160918/compartments', { hold: true });
  const { page, shot } = await openAs('tom', { cloud });
  await page.getByText('Loading', { exact: true }).waitFor();
  await shot('session-loading');
  loading.lift();

  await page.getByRole('menu', { name: home }).click();
  await page.getByRole('menuitem', { name: 'Japan (Tokyo)' }).scrollIntoViewIfNeeded();
  await shot('session-regions');
  await page.getByRole('menuitem', { name: 'Japan (Tokyo)' }).dblclick();
  await page.getByRole('menuitem').first().waitFor({ state: 'hidden' });
  await page.getByRole('tab', { name: 'Limits' }).click();
  await page.getByText('Japan (Tokyo)').last().waitFor();
  await page.reload();
  await page.getByText('Japan (Tokyo)').waitFor();
  expect(cloud.seen('GET monitoring.jp-nrt-1.kyr.example/*').length).toBeGreaterThan(0);
});

test('the drawer says who is signed in, leads to every page, and keeps one in while offline', async () => {
  const cloud = newCloud();
  const name = 'a-federation-with-a-rather-long-name/maximiliane.von-und-zu-schoenhausen@example.com';
  const tenancy = { id: 'kyrid1.tenancy.long', name: 'northern-region-warehouses-and-logistics-production' };
  people(cloud).push(person(name, { tenancy, federated: true, domain: { name: 'Default' } }));
  const { page, shot } = await openAs(name, { cloud });
  const menu = page.getByRole('button', { name: 'Profile Icon' });
  await menu.click();
  await page.getByText('a-federation-with-a-rather-long-name').waitFor();
  await shot('session-drawer');

  for (const item of ['Accounts', 'Settings', 'About']) {
    await page.getByRole('button', { name: item, exact: true }).click();
    await page.getByRole('button', { name: `Go Back from ${item}` }).click();
    await menu.click();
  }
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('button', { name: 'Yes, sign out' }).click();
  await page.getByText('No internet connection').waitFor();
  await shot('session-offline');
  await page.getByRole('button', { name: 'OK' }).click();
  await page.getByRole('button', { name: 'Close Drawer', exact: true }).click();
  await page.getByText(/Alarms in/).waitFor();
});

test('without regions and compartments the pages still open', async () => {
  const cloud = newCloud();
  cloud.disturb('GET /20160918/tenancies/*', { status: 500 });
  cloud.disturb('GET /20160918/compartments', { cut: true });
  const { page, shot } = await openAs('tom', { cloud });
  await page.getByText(/did not open correctly/).waitFor();
  await shot('session-failed');
});

test('keys reach what is shown, and nothing else', async () => {
  const { page } = await openAs('tom');
  await page.getByText('Current billing cycle').waitFor();
  await page.getByRole('tab', { name: 'Limits' }).click();
  await page.getByRole('button', { name: 'Search limits' }).waitFor();
  // From the tab that was pressed, the last stop, back to the page's beginning.
  await page.keyboard.press('Tab');
  const stops: string[] = [];
  do {
    await page.keyboard.press('Tab');
    stops.push(await page.evaluate(() => document.activeElement?.ariaLabel?.trim() ?? ''));
  } while (stops.at(-1));
  expect(stops.filter((name) => !home.test(name))).toEqual([
    'Profile Icon',
    'Go Back from Limits',
    'CompartmentDropDown',
    'ResourceDropDown',
    'Search limits',
    ...['Home', 'Alarms', 'Resources', 'Limits'],
    '',
  ]);
});
