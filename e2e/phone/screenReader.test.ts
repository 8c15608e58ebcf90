import { flatten, type View } from './native/views';
import { openHome, openPhone, platforms } from './openPhone';
import type { Phone } from './phone';
import { inFront, nameOf } from './screen';
import { fromDrawer, openTab, signInForTheFirstTime } from './steps';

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
