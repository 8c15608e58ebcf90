import { resourcesOf } from 'local-cloud/resources';
import { flatten, type View } from './native/views';
import { openHome, openPhone, platforms } from './openPhone';
import type { Phone } from './phone';
import { inFront, type Name, nameOf } from './screen';
import { fromDrawer, openTab, signInForTheFirstTime } from './steps';

const HOUR_MS = 3_600_000;

test.each(platforms)(
  '%s: the cursor stays at the top of a question, and moves to the drawer once that is open',
  async (os) => {
    const phone = await openHome(os);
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
    expect(focused()).toBeUndefined();
    await phone.waitFor('the focus', () => focused() === 'Close Drawer');
  },
);

/** What TalkBack stops at on the screen: its name, and the names of stops inside it, which are read again or too late. */
function stops(phone: Phone) {
  const isStop = ({ props }: View) => props.accessible === true || props.focusable === true;
  return inFront(phone.native.views)
    .filter(isStop)
    .map((view) => [nameOf(view), ...flatten(view.children).filter(isStop).map(nameOf)]);
}

test('TalkBack reads each element once and by its name', async () => {
  const phone = await openHome('android');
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
    expect(stops(phone).filter(([name, ...inner]) => !name || inner.length > 0)).toEqual([]);
  }
});

test('TalkBack reads the badge of a resource, and the latest value of a graph', async () => {
  const phone = await openHome('android');
  const readsValue = (role: string, name: Name, value?: string) =>
    phone.waitFor(`${name} to have the value ${value}`, () => {
      const view = phone.query(role, name);
      return view && (view.props.accessibilityValue as { text?: string } | undefined)?.text === value;
    });
  const metrics = 'POST /20180401/metrics/*';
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
  const { tag } = await phone.find('button', 'Resource bastion');
  resourcesOf(phone.cloud, 'tom').get('Compute', 'bastion').record.systemTags = {};
  await phone.pullToRefresh();
  await readsValue('button', 'Resource bastion', undefined);
  // Android never takes a value away from a view.
  expect((await phone.find('button', 'Resource bastion')).tag).not.toBe(tag);
});

test.each(platforms)('%s: a failed sign-out no longer reads that it is loading', async (os) => {
  const phone = openPhone(os);
  await signInForTheFirstTime(phone);
  const logout = phone.cloud.disturb('GET /v1/logout', { hold: true, cut: true });
  await fromDrawer(phone, 'Sign Out');
  await phone.press('Yes, sign out');
  await phone.see('Loading ...');
  logout.lift();
  await phone.waitFor('the error alone', () => phone.shows(/relaunch/) && !phone.shows('Loading ...'));
});
