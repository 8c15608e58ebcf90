/*
 * Exercises Home and the screens behind it against a local cloud whose data, faults and clock each
 * test sets up. Data is usually changed before the app opens, while faults are often added midway
 * and lifted again to watch loading, failure and recovery. Several tests compare the position of
 * Home's first tile over time, to catch content that jumps. Where time matters, the page's clock
 * and the cloud's are moved together, and bringing the app back to the foreground makes it load
 * again.
 */
import { people } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { remoteConfig } from 'local-cloud/services/configuration';
import { alarm, alarms } from 'local-cloud/services/monitoring';
import { compartment, tenancies } from 'local-cloud/services/tenancy';
import type { Page } from 'playwright-core';
import { openApp } from './openApp';
import { openAs } from './openAs';
import { backgroundAndForeground, pressAndClose, signInButton, signOnAs } from './steps';

const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).click();
const openTab = (page: Page, name: string) => page.getByRole('tab', { name }).click();

/** A compartment. On Home, its heading takes a second line only for the count of its alarms. */
const longName = 'eu-frankfurt-1-production-shop-stock';

/** How far down Home's first tile is. */
async function topOfTiles(page: Page) {
  const tile = page.getByRole('button', { name: 'Compute' });
  await tile.waitFor();
  // The system font, which the browser shows until then, is lower.
  await page.evaluate(() => document.fonts.ready.then(() => {}));
  // A tile without a box gives NaN, which fails the comparisons that use it instead of passing as
  // position 0.
  return (await tile.boundingBox())?.y ?? Number.NaN;
}

async function selectCompartment(page: Page, compartment: string) {
  await press(page, 'CompartmentDropDown');
  // The exact match matters: "production" is also a part of the long compartment name.
  await page.getByRole('button', { name: compartment, exact: true }).click();
  await pressAndClose(page.getByRole('button', { name: 'Done' }));
}

test('an alarm on Home opens its details and history; every screen follows the region and compartment', async () => {
  const cloud = newCloud();
  // This alarm is in another region, so it must stay out of the count of 3 below and appear only
  // once Washington is picked.
  alarms(cloud).push(alarm('replica: lag', { region: 'us-iad-1', severity: 'INFO', minutesAgo: 1 }));
  const { page, shot, log } = await openAs('tom', { cloud });
  await page.getByText('Alarms in harbour').waitFor();
  await page.getByText('(3)').waitFor();
  await page.getByText('Current charges').waitFor();
  await shot('home');
  // Home's list, its count and its heading must share one request.
  expect(cloud.seen('GET /20180401/alarmsStatus')).toHaveLength(1);
  expect(
    log.filter((line) => /^(error|uncaught)/.test(line) && !line.includes('Failed to load resource')),
  ).toEqual([]);

  // Only the details of an alarm fail; the list on Home still loads, so the alarm can be pressed.
  const failure = cloud.disturb('GET /20180401/alarms/{alarm}', { status: 500 });
  await press(page, /checkout-api/);
  await page.getByText('Error loading alarm details.').waitFor();
  await shot('alarm-failed');
  failure.lift();
  // Reopening the same alarm reloads it.
  await openTab(page, 'Home');
  await press(page, /checkout-api/);
  await page.getByText("The alarm fires when the query 'CpuUtilization").waitFor();
  await page.getByText('Transition Time').waitFor();
  await page.getByText('Suppressed: No').waitFor();
  await shot('alarm');
  // The tab keeps these details; another alarm on home opens its own.
  await openTab(page, 'Home');
  await press(page, /orders-db/);
  await page.getByText("The alarm fires when the query 'StorageUtilization").waitFor();
  // This alarm was opened from Home, so going back must lead there and not to the list of alarms.
  await press(page, /Go Back from orders-db/);
  await page.getByText('Current billing cycle').waitFor();

  await page.getByRole('link', { name: 'View all' }).click();
  await press(page, /nightly-reports/);
  await press(page, /Go Back from nightly-reports/);
  await selectCompartment(page, longName);
  await press(page, /shop-worker/);
  await page.getByText('Transition Time').waitFor();
  await shot('alarm-long-name');
  await press(page, /Go Back from/);
  await shot('alarms-long-name');
  await selectCompartment(page, 'sandbox');
  await page.getByText('You do not have any alarms.').last().waitFor();
  await shot('no-alarms');
  await selectCompartment(page, 'harbour');
  await page.getByRole('menu', { name: /Region Picker/ }).click();
  await pressAndClose(page.getByRole('menuitem', { name: 'US (Washington)' }));
  await page.getByRole('button', { name: /replica/ }).waitFor();
  await openTab(page, 'Home');
  await page.getByRole('button', { name: /replica/ }).waitFor();
  // Counted only after the new region's alarm shows, or the old list could still be on screen.
  expect(await page.getByRole('button', { name: /checkout-api/ }).count()).toBe(0);
});

test('the compartment tree scrolls when it is opened from a list', async () => {
  const cloud = newCloud();
  const names = Array.from({ length: 30 }, (_, index) => `zone ${index + 10}`);
  // Thirty compartments, "zone 10" to "zone 39", make the tree longer than its window.
  tenancies(cloud).default.compartments.push(...names.map((name) => compartment(name)));
  const { page } = await openAs('tom', { cloud });
  await openTab(page, 'Alarms');
  await press(page, 'CompartmentDropDown');
  // The list renders its rows in batches, and scrolls no further than they go.
  const last = await page.getByRole('button', { name: 'zone 39' }).elementHandle();
  // The wheel scrolls whatever is under the mouse, so the mouse has to be over the tree first.
  await page.getByRole('button', { name: 'zone 10' }).hover();
  await page.mouse.wheel(0, 3000);
  // Being in the document isn't enough: the point 5 pixels inside the row's corner must hit the
  // row itself, which fails while it is scrolled out or covered.
  await page.waitForFunction((row) => {
    const { x, y } = row?.getBoundingClientRect() ?? {};
    return row?.contains(document.elementFromPoint(Number(x) + 5, Number(y) + 5));
  }, last);
});

test.each([
  ['tom', 'Current charges', '$412.08', /^\d+ of \d+ days$/],
  ['amira', 'Trial credits used', '€126.50 of €300.00', '10 of 30 days'],
  ['idp/jane', 'Current charges', '$1,284.50 of $2,500.00', '10 of 30 days'],
])('billing of %s', async (name, title, money, days) => {
  const { page, shot } = await openAs(name);
  for (const text of [title, money, days]) await page.getByText(text).waitFor();
  // Only the trial customer's tile leads to the page checked below, so the other two cases end
  // here.
  if (title !== 'Trial credits used') return;
  await shot('home-trial');
  // A trial has a page of its own.
  await press(page, /Trial credits used/);
  await page.getByText('Trial days elapsed in the billing period').waitFor();
  await page.getByText('10 of 30 Days', { exact: true }).waitFor();
  await shot('trial');
});

test('limits load page by page, and a failed page can be retried', async () => {
  const { page, cloud, shot } = await openAs('tom');
  await openTab(page, 'Limits');
  await press(page, 'ResourceDropDown');
  await page.getByRole('menuitem', { name: 'Compute' }).waitFor();
  await shot('limits-services');
  await pressAndClose(page.getByRole('menuitem', { name: 'Compute' }));
  await press(page, 'Search limits');
  await page.getByText('100 of 100').waitFor();
  await shot('limits');
  // The fault is used up by one request, so the first press fails and the second one gets the
  // page.
  cloud.disturb('GET /20190401/limitValues', { status: 503, times: 1 });
  await press(page, 'Load more');
  await press(page, 'Load more');
  await page.getByText('1,240 of 2,000').waitFor();
  await press(page, 'Load more');
  await page.getByText('1,300 of 2,100').waitFor();
  // With the last page loaded, the button must be gone.
  expect(await page.getByText('Load more').count()).toBe(0);
});

test('each section and screen shows its own load error', async () => {
  const cloud = newCloud();
  // The three paths serve alarms, billing and limits. They fail from before the app opens, so the
  // first load of each already meets the error.
  const faults = ['/20180401/*', '/20190111/*', '/20190401/*'].map((path) =>
    cloud.disturb(path, { status: 500 }),
  );
  const { page, shot } = await openAs('tom', { cloud });
  for (const what of ['alarm data', 'billing data']) {
    await page.getByText(`Unable to display ${what}.`).waitFor();
  }
  await shot('home-failed');
  await page.getByRole('link', { name: 'View all' }).click();
  await page.getByText('Error loading alarms list.').waitFor();
  await shot('alarms-failed');
  await openTab(page, 'Limits');
  await page.getByText('Error Loading resources and their limits').waitFor();
  await shot('limits-failed');
  await pressAndClose(page.getByRole('button', { name: 'OK' }));

  // With the faults gone, picking a service and a compartment must load data again, without a
  // restart.
  for (const fault of faults) fault.lift();
  await press(page, 'ResourceDropDown');
  await pressAndClose(page.getByRole('menuitem', { name: 'Compute' }));
  await selectCompartment(page, 'production');
  await openTab(page, 'Home');
  await page.getByRole('button', { name: /web-green/ }).waitFor();
});

// Home's alarm section has a different height with no, one or several alarms, and the long name
// adds a second heading line, so each case has its own position to keep.
test.each([
  ['no', 'sandbox'],
  ['one', longName],
  ['several', 'harbour'],
])('Home opens as it was left, and nothing moves as it loads, with alarms: %s', async (count, selected) => {
  const { page, cloud, shot } = await openAs('tom');
  await openTab(page, 'Alarms');
  if (selected !== 'harbour') await selectCompartment(page, selected);
  await openTab(page, 'Home');
  const charges = page.getByText('$412.08');
  // Matches an alarm or the empty state, so the same wait serves the case without alarms.
  const alarm = page.getByTestId(/^(homePageAlarm|emptyAlarm)$/).filter({ visible: true });
  const news = page.getByText('Network maintenance');
  for (const content of [news, charges, alarm.first()]) await content.waitFor();
  // The reference position, taken once news, charges and alarms have all arrived.
  const before = await topOfTiles(page);
  // `onLayout` reports whole points in the browser.
  const expectSamePlace = async () =>
    expect(Math.abs((await topOfTiles(page)) - before)).toBeLessThanOrEqual(1);

  const paths = ['/20180401/*', '/20190111/*'];
  // Each fault catches one request and holds it, which keeps Home in its loading state until the
  // lift.
  const faults = paths.map((path) => cloud.disturb(path, { hold: true, cut: true, times: 1 }));
  // Two hours later the data counts as old, so returning to the app loads it again. The cloud gets
  // the same 7,200,000 ms, so both sides agree on the time.
  await page.clock.setSystemTime(Date.now() + 2 * 3_600_000);
  cloud.clockOffsetMs = 2 * 3_600_000;
  await backgroundAndForeground(page);
  await charges.waitFor({ state: 'detached' });
  await alarm.first().waitFor({ state: 'detached' });
  await shot(`home-loads-again-${count}`);
  await expectSamePlace();
  // The outages start before the held requests are let go, since each of those faults covers just
  // one request and a further attempt would otherwise succeed.
  const outages = [...paths, '/prod/announcements.json'].map((path) => cloud.disturb(path, { cut: true }));
  for (const fault of faults) fault.lift();
  await page.getByText('Unable to display alarm data.').waitFor();
  await page.getByText('Unable to display billing data.').waitFor();
  await shot(`home-fails-again-${count}`);
  await expectSamePlace();

  // After a reload nothing is left in memory, so the app has to reserve the right height before
  // its data arrives.
  await page.reload();
  await expectSamePlace();
  for (const what of ['announcements', 'alarm data', 'billing data'])
    await page.getByText(`Unable to display ${what}.`).waitFor();
  await shot(`home-fails-at-start-${count}`);
  await expectSamePlace();
  // The content has to come back without a press or a reload.
  for (const outage of outages) outage.lift();
  for (const content of [news, charges, alarm.first()]) await content.waitFor();
  await expectSamePlace();

  await openTab(page, 'Limits');
  for (const path of paths) cloud.disturb(path, { hold: true });
  // Counted from the real time, so this is four hours in all, not two plus four. Doubling the
  // cloud's offset gives the same 14,400,000 ms.
  await page.clock.setSystemTime(Date.now() + 4 * 3_600_000);
  cloud.clockOffsetMs *= 2;
  // This time a tab change, not a return from the background, has to notice that the data is old.
  await openTab(page, 'Home');
  await charges.waitFor({ state: 'detached' });
  await expectSamePlace();
});

/** Waits until a control shows that takes no taps, because something is in front of it. */
const waitForPause = (page: Page, label: string) =>
  page.waitForFunction((text) => {
    // A control that isn't there yet returns false, so the wait goes on. Otherwise its centre is
    // probed: if another element is found there, that one would get the tap.
    const control = document.querySelector(`[aria-label*="${text}"]`);
    if (!control) return false;
    const { x, y, width, height } = control.getBoundingClientRect();
    return !control.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  }, label);

test.each([
  ['has no charges', { body: [] }],
  ['is not told about charges', { status: 400 }],
])('where a customer %s, the tiles move up, and Home takes no taps for a moment', async (_, response) => {
  const cloud = newCloud();
  // The answer is held back, so the tiles can be measured while Home still keeps room for charges.
  const answer = cloud.disturb('GET /20180827/purchaseEntitlements', { hold: true, ...response });
  const { page } = await openAs('tom', { cloud });
  for (const text of ['Network maintenance', '(3)']) await page.getByText(text).waitFor();
  const tile = page.getByRole('button', { name: 'Compute' });
  // A trial click waits until the tile could be pressed but doesn't press it, so Home stays open.
  const waitUntilPressable = () => tile.click({ trial: true });

  const before = await topOfTiles(page);
  await waitUntilPressable();
  // The watch starts before the answer is released, because the pause is short and could be over
  // before a later check began.
  const tilesPause = waitForPause(page, 'Compute');
  answer.lift();
  await tilesPause;
  expect(await topOfTiles(page)).toBeLessThan(before - 100);

  // A new alarm takes the place of another one, and the page stays as high.
  await waitUntilPressable();
  // Put at the front, the new alarm pushes another one out of Home's short list.
  alarms(cloud).unshift(alarm('disk full'));
  const alarmsPause = waitForPause(page, 'disk full');
  // Ten minutes are enough for the alarms to be loaded again on return.
  await page.clock.setSystemTime(Date.now() + 600_000);
  cloud.clockOffsetMs = 600_000;
  await backgroundAndForeground(page);
  await alarmsPause;
  // A real press this time: it waits for the pause to end and must open the list of resources.
  await tile.click();
  await page.getByText('api-gateway').waitFor();
});

test('a key that is deleted during the session shows one dialog, whichever screen gets the 401', async () => {
  const cloud = newCloud();
  const { page, shot } = await openAs('tom', { cloud });
  await page.getByText('Current charges').waitFor();
  // The keys vanish in the cloud while the app still holds its copy, so its next signed request is
  // refused.
  for (const person of people(cloud)) person.keys.length = 0;
  await openTab(page, 'Limits');
  await page.getByRole('dialog').getByText('Unable to authenticate.').waitFor();
  await shot('key-failure');
  // Several requests may fail together, yet they must share one dialog.
  expect(await page.getByText('Unable to authenticate.').count()).toBe(1);
});

test('a long unbroken announcement stays inside its card', async () => {
  const cloud = newCloud();
  // 120 letters without a space offer no place to break the line, so only a forced break keeps
  // them inside.
  const message = 'x'.repeat(120);
  remoteConfig(cloud).announcements.push({ id: 9, message, showBanner: 'true' } as never);
  const { page, shot } = await openAs('tom', { cloud });
  await page.getByText(message).waitFor();
  await shot('home-long-announcement');
  const text = await page.getByText(message).boundingBox();
  const card = await page.getByTestId(message).boundingBox();
  // The text's right edge may not pass the card's. A missing box makes the expression falsy and
  // fails the test too.
  expect(text && card && text.x + text.width <= card.x + card.width).toBe(true);
});

test('dialogs show one at a time, and only while their screen is focused', async () => {
  const cloud = newCloud();
  // The unknown region comes first, so it is met right after sign-on, and Frankfurt is left as one
  // to switch to.
  tenancies(cloud).default.regions = ['XXX', 'FRA'];
  const { page, shot } = await openApp({ cloud, stored: { EulaAccepted: true } });
  await signInButton(page).click();
  await signOnAs(page, 'tom');
  const dialog = page.getByRole('dialog');
  // The second click must not fall through to the dialog that follows, which would close it
  // unread.
  await dialog.getByRole('button', { name: 'No' }).dblclick();
  await dialog.getByText('Region not supported').waitFor();
  await shot('region-not-supported');
  await pressAndClose(page.getByRole('button', { name: 'OK' }));

  // Limits is visited first, so it is already open in the background when the region changes on
  // Home.
  await openTab(page, 'Limits');
  await openTab(page, 'Home');
  cloud.disturb('GET /20190401/services', { status: 500 });
  // The alarms come a second late, so the failure of the limits is already there when the alarm
  // shows. No dialog at that point means that it was held back, not that it was still to come.
  cloud.disturb('GET /20180401/alarmsStatus', { delay: 1000 });
  await page.getByRole('menu', { name: /Region Picker/ }).click();
  await pressAndClose(page.getByRole('menuitem', { name: 'Germany (Frankfurt)' }));
  await page.getByRole('button', { name: /checkout-api/ }).waitFor();
  expect(await dialog.count()).toBe(0);
  await openTab(page, 'Limits');
  await dialog.getByText('Error Loading resources and their limits').waitFor();
});

test('the billing screen shows its loading and error states', async () => {
  const { page, cloud, shot } = await openAs('amira');
  await page.getByText('Trial credits used').waitFor();
  // One fault covers both states: while it is held the screen loads, and once lifted the same
  // request ends in the 403.
  const failure = cloud.disturb('GET /20160918/compartments/{id}/capabilities', { hold: true, status: 403 });
  await press(page, /Trial credits used/);
  await page.getByRole('progressbar').waitFor();
  await shot('trial-loading');
  failure.lift();
  await page.getByRole('button', { name: 'Go Back', exact: true }).waitFor();
  await shot('trial-failed');
});
