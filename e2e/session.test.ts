/*
 * Browser tests drive the app through its accessible roles, names and visible text, against a fake
 * cloud built anew for each test that needs special data or faults. Tenancies, people and
 * disturbances are set up on that cloud before `openAs` starts the page, so they are in place for
 * its first requests. Between them the tests cover region choice, the profile drawer, failed
 * loading and keyboard order.
 */
import { people, person } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { tenancies } from 'local-cloud/services/tenancy';
import { regionKeyTable } from 'src/foundation/regions';
import { openAs } from './openAs';
import { confirmInDialog, pressAndClose } from './steps';

/**
 * Anchored only at the start, so the accessible name may continue after the region. It serves both
 * as a locator and as a filter on tab stops.
 */
const homeRegionPicker = /^Region Picker - Selected Region : Germany/;

test('a region chosen among forty applies to every screen and survives a restart', async () => {
  const cloud = newCloud();
  // FRA goes first so the cut to 40 cannot drop it, and the Set removes the second FRA if the
  // table has one too.
  tenancies(cloud).default.regions = [...new Set(['FRA', ...Object.keys(regionKeyTable)])].slice(0, 40);
  const loading = cloud.disturb('GET /20160918/compartments', { hold: true });
  const { page, shot } = await openAs('tom', { cloud });
  await page.getByText('Loading', { exact: true }).waitFor();
  await shot('session-loading');
  loading.lift();

  await page.getByRole('menu', { name: homeRegionPicker }).click();
  await page.getByRole('menuitem', { name: 'Japan (Tokyo)' }).scrollIntoViewIfNeeded();
  await shot('session-regions');
  await pressAndClose(page.getByRole('menuitem', { name: 'Japan (Tokyo)' }), { clickCount: 2 });
  await page.getByRole('tab', { name: 'Limits' }).click();
  // Playwright locators are strict: waiting on several matches throws, so `last()` settles on one.
  // After the reload the text must match exactly once.
  await page.getByText('Japan (Tokyo)').last().waitFor();
  await page.reload();
  await page.getByText('Japan (Tokyo)').waitFor();
  expect(cloud.seen('GET monitoring.jp-nrt-1.kyr.example/*').length).toBeGreaterThan(0);
});

test('the drawer shows the user, opens each of its screens, and refuses to sign out while offline', async () => {
  const cloud = newCloud();
  const name = 'a-federation-with-a-rather-long-name/maximiliane.von-und-zu-schoenhausen@example.com';
  const tenancy = { id: 'kyrid1.tenancy.long', name: 'northern-region-warehouses-and-logistics-production' };
  people(cloud).push(person(name, { tenancy, federated: true, domain: { name: 'Default' } }));
  const { page, shot } = await openAs(name, { cloud });
  const menu = page.getByRole('button', { name: 'Profile Icon' });
  await menu.click();
  await page.getByText('a-federation-with-a-rather-long-name').waitFor();
  await shot('session-drawer');

  // Each pass ends by pressing the menu again, which leaves the drawer ready for the next item
  // and, after the last, for Sign Out.
  for (const item of ['Accounts', 'Settings', 'About']) {
    await page.getByRole('button', { name: item, exact: true }).click();
    await page.getByRole('button', { name: `Go Back from ${item}` }).click();
    await menu.click();
  }
  // The context stays offline to the end of the test, so the closing steps must also work without
  // a network.
  await page.context().setOffline(true);
  await page.getByRole('button', { name: 'Sign Out' }).click();
  await confirmInDialog(page, 'Yes, sign out');
  await page.getByText('No internet connection').waitFor();
  await shot('session-offline');
  await pressAndClose(page.getByRole('button', { name: 'OK' }));
  await page.getByRole('button', { name: 'Close Drawer', exact: true }).click();
  await page.getByText(/Alarms in/).waitFor();
});

test('the screens still open when regions and compartments fail to load', async () => {
  const cloud = newCloud();
  cloud.disturb('GET /20160918/tenancies/*', { status: 500 });
  cloud.disturb('GET /20160918/compartments', { cut: true });
  const { page, shot } = await openAs('tom', { cloud });
  await page.getByText(/did not open correctly/).waitFor();
  await shot('session-failed');
});

test('the Tab key reaches only visible controls', async () => {
  const { page } = await openAs('tom');
  await page.getByText('Current billing cycle').waitFor();
  await page.getByRole('tab', { name: 'Limits' }).click();
  await page.getByRole('button', { name: 'Search limits' }).waitFor();
  // The pressed tab is the last tab stop, so this wraps around to the top of the page.
  await page.keyboard.press('Tab');
  const stops: string[] = [];
  // The label is stored before it is tested, so the empty one that ends the loop is also the last
  // entry expected below. An element without an aria-label counts as empty too.
  do {
    await page.keyboard.press('Tab');
    stops.push(await page.evaluate(() => document.activeElement?.ariaLabel?.trim() ?? ''));
  } while (stops.at(-1));
  expect(stops.filter((name) => !homeRegionPicker.test(name))).toEqual([
    'Profile Icon',
    'Go Back from Limits',
    'CompartmentDropDown',
    'ResourceDropDown',
    'Search limits',
    ...['Home', 'Alarms', 'Resources', 'Limits'],
    '',
  ]);
});
