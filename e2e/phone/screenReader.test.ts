/*
 * Runs the app on a simulated phone against a local cloud and checks what TalkBack and VoiceOver
 * users get from it. Focus, names and accessibility values are read from the native views, while
 * spoken messages are read from the announcements list of the simulated system. Tests change the
 * cloud between steps, by holding, failing or emptying answers, and then wait for the phone to
 * follow. The steps within a test build on each other, since each one starts from the page the
 * last one left.
 */
import { resourcesOf } from 'local-cloud/resources';
import { newCloud } from 'local-cloud/services';
import { setFeatureFlags } from 'local-cloud/services/configuration';
import { flatten, type View } from './native/views';
import { openHome, openPhone, platforms } from './openPhone';
import type { Phone } from './phone';
import { inFront, isText, type Name, nameOf, textOf } from './screen';
import { fromDrawer, openTab, signInForTheFirstTime } from './steps';

const HOUR_MS = 3_600_000;

test.each(platforms)(
  '%s: the cursor stays at the top of a question, and moves to the drawer once that is open',
  async (os) => {
    const phone = await openHome(os);
    // Gives undefined while nothing has the focus, which the checks below use as proof that the
    // cursor was not moved.
    const focused = () => {
      const view = phone.native.views.focused();
      return view && nameOf(view);
    };
    await phone.press('Object Storage');
    await phone.press('Resource uploads');
    await phone.press('Delete');
    await phone.fill('uploads');
    expect(focused()).toBeUndefined();
    await phone.press('Cancel');

    await phone.press('Profile Icon');
    await phone.find('button', 'Close Drawer');
    // The button can already be found before the focus arrives, so this sees the state in between
    // and the wait below sees the move.
    expect(focused()).toBeUndefined();
    await phone.waitFor('the focus', () => focused() === 'Close Drawer');
  },
);

/** What TalkBack stops at on the screen: its name, and the names of stops inside it, which are read again or too late. */
function stops(phone: Phone) {
  // Either property makes a view a stop, so both have to be looked at.
  const isStop = ({ props }: View) => props.accessible === true || props.focusable === true;
  // A stop inside another appears twice: a focusable row "Alarm" around a button "Mute" gives
  // ['Alarm', 'Mute'] and ['Mute']. Only the first entry shows the nesting.
  return inFront(phone.native.views)
    .filter(isStop)
    .map((view) => [nameOf(view), ...flatten(view.children).filter(isStop).map(nameOf)]);
}

test('TalkBack reads each element once and by its name', async () => {
  const phone = await openHome('android');
  // The order matters: each visit starts on the page where the one before it ended.
  const visits = [
    () => phone.press(/checkout-api/),
    () => phone.see('Transition Time'),
    () => openTab(phone, 'Limits'),
    () => phone.press(/Search limits/),
    () => phone.see('Available: 8 of 10'),
    () => fromDrawer(phone, 'Accounts'),
    () => phone.find('button', 'Add account'),
    () => phone.pressBack(),
    () => fromDrawer(phone, 'Settings'),
    () => phone.find('switch'),
  ];
  for (const visit of visits) {
    await visit();
    // Keeps just the offenders, stops without a name or with another stop inside, so a failure
    // prints their names.
    expect(stops(phone).filter(([name, ...inner]) => !name || inner.length > 0)).toEqual([]);
  }
});

test('TalkBack reads the badge of a resource, and the latest value of a graph', async () => {
  const phone = await openHome('android');
  // The view has to exist even when the expected value is undefined. A button that is missing
  // keeps the wait going instead of passing as one without a value.
  const readsValue = (role: string, name: Name, value?: string) =>
    phone.waitFor(`${name} to have the value ${value}`, () => {
      const view = phone.query(role, name);
      return view && (view.props.accessibilityValue as { text?: string } | undefined)?.text === value;
    });
  const metrics = 'POST /20180401/metrics/*';
  // The first value is two minutes old and the second one minute. The latest, 20,480, is 20 × 1024
  // and is read as 20 KB; a graph that took the older one would say 40.
  const aggregatedDatapoints = [40_960, 20_480].map((value, index) => ({
    timestamp: new Date(Date.now() - (2 - index) * 60_000),
    value,
  }));
  phone.cloud.disturb(metrics, { body: [{ aggregatedDatapoints }] });
  await phone.press('Compute');
  await readsValue('button', 'Resource bastion', 'Bellwyn');
  await readsValue('button', 'Resource api-gateway', undefined);
  await phone.press('Resource bastion');
  await readsValue('button', / Go Back from bastion/, 'Bellwyn');
  await readsValue('image', /^Disk Read Bytes/, '20 Bytes (KB)');
  phone.cloud.disturb(metrics, { body: [] });
  phone.letTimePass(HOUR_MS);
  await phone.pullToRefresh();
  await readsValue('image', /^Disk Read Bytes/, 'No Data');

  await phone.press(/Go Back from/);
  // The tag identifies the native view, so the last check can tell a replaced view from an updated
  // one.
  const { tag } = await phone.find('button', 'Resource bastion');
  resourcesOf(phone.cloud, 'tom').get('Compute', 'bastion').record.systemTags = {};
  await phone.pullToRefresh();
  await readsValue('button', 'Resource bastion', undefined);
  // Android never takes a value away from a view.
  expect((await phone.find('button', 'Resource bastion')).tag).not.toBe(tag);
});

/** Long enough for whatever waits to be read out. */
async function passTime(phone: Phone) {
  // The condition counts its own calls and first holds on the ninth.
  let steps = 0;
  await phone.waitLongFor('four seconds to pass', () => ++steps > 8);
}

test('VoiceOver reads the outcome of a search once', async () => {
  const cloud = newCloud();
  setFeatureFlags(cloud, { pollingDuration: 300 });
  const own = resourcesOf(cloud, 'tom');
  own.setState(own.get('Compute', 'bastion'), 'STOPPING');
  const phone = await openHome('ios', { cloud });
  const { announcements } = phone.native.system;
  // Takes everything out of the list, so each call judges only what was said since the last one.
  // The exact comparison also fails if a second message has come along with the expected one.
  async function hear(text: string) {
    await phone.waitLongFor(text, () => announcements.length);
    expect(announcements.splice(0)).toEqual([text]);
  }

  await phone.press('Compute');
  await phone.find('button', 'Resource api-gateway');
  await phone.fill('bas');
  await phone.waitFor('the result', () => !phone.query('button', 'Resource api-gateway'));
  // The search goes on before anything was heard for "bas", and both inputs together may lead to
  // one message only.
  await phone.fill('basti');
  await hear('Instances: 1');
  own.add('Compute', 'bastion-2');
  // Nobody pulls to refresh here: the app has to load the list again by itself to show the new
  // instance.
  await phone.find('button', 'Resource bastion-2');
  await passTime(phone);
  // Submitting the unchanged text asks for the outcome again, now with two instances.
  phone.native.views.emit(await phone.find('textbox'), 'topSubmitEditing');
  await hear('Instances: 2');
  // Whoever opens a result at once has found it.
  await phone.fill('bastion-2');
  // Relies on string names matching as a whole, as "Resource bastion-2" stays on the screen.
  await phone.waitLongFor('the result', () => !phone.query('button', 'Resource bastion'));
  await phone.press('Resource bastion-2');
  await phone.find('text', 'RUNNING');
  await phone.press(/Go Back from/);
  await phone.find('button', 'Resource bastion-2');
  await passTime(phone);
  expect(announcements).toEqual([]);

  // With one result a page, the two instances take two requests.
  own.searchPageSize = 1;
  const search = 'POST /20180409/resources';
  const { length } = cloud.seen(search);
  const slow = cloud.disturb(search, { hold: true });
  // Lets the first request through, so that the hold above catches the second page. No count may
  // be read while only one of the two pages is there.
  cloud.disturb(search, { times: 1 });
  await phone.fill('bastio');
  await phone.waitLongFor('the second page', () => cloud.seen(search).length > length + 1);
  await passTime(phone);
  expect(announcements).toEqual([]);
  slow.lift();
  await hear('Instances: 2');
  const outage = cloud.disturb(search, { status: 500 });
  await phone.fill('bast');
  await hear('Error loading resource list.');
  outage.lift();
  // The text has not changed since the error, so the app must have tried again by itself.
  await hear('Instances: 2');
  await phone.fill('nothing');
  await hear('No Resources are available');

  await openTab(phone, 'Limits');
  await phone.press('Search limits');
  await hear('Limits: 4');
  await phone.press('ResourceDropDown');
  await phone.press('Compute', 'menuitem');
  // Without this wait, the next search could still meet the limits listed before the choice of a
  // service.
  await phone.waitFor('the limits to go', () => !phone.shows(/^Available/));
  await phone.press('Search limits');
  await hear('Limits: 10+');
  await phone.press('Load more');
  await phone.see(/of 2,000/);
  await passTime(phone);
  // Loading more of the same result is not a new outcome and stays silent.
  expect(announcements).toEqual([]);
});

test('VoiceOver reads an error page once, as soon as it is in front', async () => {
  const phone = await openHome('ios');
  const { announcements } = phone.native.system;
  phone.cloud.disturb('GET /20180401/alarms*', { status: 404 });
  await openTab(phone, 'Alarms');
  await openTab(phone, 'Home');
  const message = 'Access Denied';
  // Looks through all mounted views, because the error page is behind Home and inFront would leave
  // it out.
  await phone.waitLongFor('the error page', () =>
    flatten(phone.native.views.roots()).some((view) => isText(view) && textOf(view) === message),
  );
  await passTime(phone);
  expect(announcements).toEqual([]);
  await openTab(phone, 'Alarms');
  // iOS halts the timers some seconds later.
  phone.native.system.setAppState('background');
  // The alarms page is in front again, but the app is in the background, where nothing may be
  // read.
  await passTime(phone);
  expect(announcements).toEqual([]);
  phone.native.system.setAppState('active');
  await phone.waitLongFor('the message', () => announcements.length);
  await openTab(phone, 'Home');
  await openTab(phone, 'Alarms');
  await phone.see(message);
  await passTime(phone);
  // The list was never emptied, so this covers the whole test: returning to the tab must not add a
  // second message.
  expect(announcements).toEqual([message]);
});

test.each(platforms)('%s: a failed sign-out no longer reads that it is loading', async (os) => {
  const phone = openPhone(os);
  await signInForTheFirstTime(phone);
  // The request is held first and loses its connection when lifted, which leaves time to see the
  // loading text before the sign-out fails.
  const logout = phone.cloud.disturb('GET /v1/logout', { hold: true, cut: true });
  await fromDrawer(phone, 'Sign Out');
  await phone.press('Yes, sign out');
  await phone.see('Loading ...');
  await phone.waitFor('the request', () => phone.cloud.seen('GET /v1/logout').length > 0);
  logout.lift();
  await phone.waitFor('the error alone', () => phone.shows(/relaunch/) && !phone.shows('Loading ...'));
});
