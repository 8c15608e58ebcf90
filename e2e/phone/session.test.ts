/*
 * Follows a session through its whole life on a simulated phone: the first sign-in, the key that
 * later signs in automatically, switching accounts, outages, and the sign-out that deletes the
 * key. Three places hold state that must agree: the person's keys in the cloud, and the vault and
 * the store on the phone's disk. Tests change one of them directly, or hold and cut requests, to
 * reach moments a user could hardly time. A restart goes on from the phone it is given, so what an
 * earlier run left behind decides how the next one begins.
 */
import { type ApiKey, type Person, people } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { alarm, alarms } from 'local-cloud/services/monitoring';
import { storedAccounts } from 'local-cloud/storedAccounts';
import { flatten } from './native/views';
import { openHome, openPhone, platforms, restart, tomOf } from './openPhone';
import { fromDrawer, openTab, signInForTheFirstTime, signOut } from './steps';

/**
 * The request by which the app finds out whether its key still exists. Tests hold, fail or count
 * it to steer that check.
 */
const KEY_LIST = 'GET /20160918/users/*';

test.each(platforms)(
  '%s: licence, sign-on, key, automatic sign-in, alarm, limits, and out with the key gone',
  async (os) => {
    const first = openPhone(os);
    const tom = tomOf(first.cloud);
    // Reads the vault anew on each call and as one text, so a private key is found in whichever
    // entry it is.
    const vault = () => JSON.stringify([...first.disk.vault]);
    await signInForTheFirstTime(first);
    expect(tom.keys).toHaveLength(1);
    expect(vault()).toContain('PRIVATE KEY');

    // Nobody signs in after this restart; reaching the alarm proves that the stored key did.
    const phone = restart(first);
    await phone.press(/checkout-api/);
    await phone.see('Transition Time');
    await openTab(phone, 'Limits');
    await phone.press(/ResourceDropDown/);
    await phone.press('Compute', 'menuitem');
    // The picker passes the choice on in an effect, which has run by the time its list opens again.
    await phone.press(/ResourceDropDown/);
    await phone.press('Cancel');
    await phone.press(/Search limits/);
    await phone.see('Available: 160 of 200');

    const metrics = 'POST /v1/metrics';
    // Slows the metrics down so that they are still under way when the sign-out begins. Deleting
    // the key too early would leave them without a signer.
    phone.cloud.disturb(metrics, { delay: 500 });
    await signOut(phone);
    expect(tom.keys).toHaveLength(0);
    // The last metrics have arrived before the key was deleted.
    expect(phone.cloud.seen(metrics).filter(({ signer }) => !signer)).toEqual([]);
    expect(vault()).not.toContain('PRIVATE KEY');
  },
);

test.each(platforms)('%s: switching to another account, and removing the first one', async (os) => {
  const cloud = newCloud();
  const [tom, amira] = people(cloud) as [Person, Person];
  const phone = openPhone(os, { cloud, ...storedAccounts(tom, amira) });
  await phone.press(/^Account Name : tom/);
  await phone.see('$412.08');
  await fromDrawer(phone, 'Accounts');
  await phone.press(/^Account Name : amira/);
  await phone.press('Yes');
  await phone.see('Trial credits used');
  await fromDrawer(phone, 'Accounts');
  await phone.press('Accounts Menu');
  await phone.press('Remove this account', 'menuitem');
  await phone.press('Yes');
  await phone.see('Your account tom was removed.');
  // Removing an account deletes its key in the cloud too, while the account in use keeps its own.
  expect([tom.keys.length, amira.keys.length]).toEqual([0, 1]);
});

test.each(platforms)(
  '%s: a store that takes more than five seconds after a reboot leaves the choice between two accounts to the user',
  async (os) => {
    const cloud = newCloud();
    const [tom, amira] = people(cloud) as [Person, Person];
    const phone = openPhone(os, { cloud, ...storedAccounts(tom, amira) });
    // Only the first read never ends; later ones reach the real vault again.
    const read = jest.spyOn(phone.disk.vault, 'get').mockReturnValueOnce(new Promise(() => {}) as never);
    // The read must have begun before the time is moved on, or the five seconds would pass before
    // the app started to wait.
    await phone.waitFor('the accounts to be read', () => read.mock.calls.length > 0);
    phone.letTimePass(5000);
    await phone.press(/^Account Name : amira/);
    await phone.see('Trial credits used');
  },
);

test.each(platforms)('%s: a new key signs requests only once the service knows it everywhere', async (os) => {
  const phone = openPhone(os);
  await signInForTheFirstTime(phone);
  const { keys } = tomOf(phone.cloud);
  const glanceAtAnotherApp = () => {
    phone.toBackground();
    phone.toForeground();
  };
  // Empties the very array the cloud looks keys up in, so the service doesn't know the key while
  // the phone still holds it. Assigning a new array would leave the cloud's untouched.
  const [key] = keys.splice(0) as [ApiKey];
  glanceAtAnotherApp();
  await openTab(phone, 'Limits');
  await phone.press(/Search limits/);
  // The limits load although the service would refuse the key, so the requests must be signed in
  // another way until then.
  await phone.see(/^Available/);

  keys.push(key);
  phone.letTimePass(300_000);
  // Time alone is not enough here: the app is also brought to the front again before a request
  // signed with the key is expected.
  glanceAtAnotherApp();
  await openTab(phone, 'Alarms');
  await phone.waitFor('a request signed with the key', () =>
    phone.cloud.requests.at(-1)?.signer?.endsWith('by key'),
  );
});

test.each(platforms)('%s: a clock that is corrected during the key check costs no key', async (os) => {
  const first = await openHome(os);
  first.setClock(-600_000);
  const check = first.cloud.disturb(KEY_LIST, { hold: true });
  // Forgets the requests of the first run, so that the wait below can't be met by an old key
  // check.
  first.cloud.requests.length = 0;
  const phone = restart(first);
  await phone.waitFor('the key check', () => phone.cloud.seen(KEY_LIST).length > 0);
  // The clock jumps while the answer is held, so the check starts and ends under different times.
  phone.setClock(600_000);
  check.lift();
  await phone.see(/Try again in a few minutes/);
  // Another start signs in without a password, which shows that the key was kept.
  await restart(phone).see('$412.08');
});

test.each(platforms)('%s: a start on a slow network finds out that the key is deleted', async (os) => {
  const first = await openHome(os);
  const { cloud } = first;
  tomOf(cloud).keys.length = 0;
  cloud.requests.length = 0;
  // Holds one request only, which leaves the second check to a hold of its own.
  const firstCheck = cloud.disturb(KEY_LIST, { hold: true, times: 1 });
  const phone = restart(first);
  await phone.waitFor('the first check', () => cloud.seen(KEY_LIST).length === 1);
  // Set up only once the first check has arrived, so that it can't catch that one as well.
  const secondCheck = cloud.disturb(KEY_LIST, { hold: true });
  phone.letTimePass(10_000);
  firstCheck.lift();
  await phone.waitLongFor('the second check', () => cloud.seen(KEY_LIST).length === 2);
  const later = cloud.now() + 10_000;
  // Keeps the second check waiting for ten seconds of the cloud's time. The app must still take
  // its late answer and not give up on it.
  await phone.waitLongFor('ten seconds to pass', () => cloud.now() > later);
  secondCheck.lift();
  await phone.see(/^Sign in with your password/);
});

test.each(platforms)(
  '%s: an outage of the sign-in services ends no session, a deleted key does',
  async (os) => {
    const phone = await openHome(os);
    const { cloud } = phone;
    await openTab(phone, 'Alarms');
    // Three ways for the key check to fail without saying that the key is gone: an error of the
    // service, a lost connection, and a single refusal that the next check contradicts.
    for (const keyCheck of [{ status: 503 }, { cut: true }, { status: 401, times: 1 }]) {
      await phone.find('button', /checkout-api/);
      // One refused request for the alarms makes the app doubt its session and check the key.
      cloud.disturb('GET /20180401/alarmsStatus', { status: 401, times: 1 });
      const outage = cloud.disturb(KEY_LIST, keyCheck);
      const { length } = cloud.seen(KEY_LIST);
      await phone.pullToRefresh();
      // Each round has to make exactly two checks. With the single 401, the first is refused and
      // the second gets the cloud's real answer.
      await phone.waitLongFor('the key checks', () => cloud.seen(KEY_LIST).length === length + 2);
      outage.lift();
      await phone.waitLongFor('the alarms', () => phone.query('button', /checkout-api/));
    }
    // Now the cloud itself refuses the key, with no outage set up, and the same gesture ends the
    // session.
    tomOf(cloud).keys.length = 0;
    await phone.pullToRefresh();
    await phone.waitLongFor('the end', () => phone.shows(/^Sign in with your password/));
  },
);

test.each(platforms)(
  '%s: a key never signs in again after a sign-out that got no answer to its deletion',
  async (os) => {
    const first = await openHome(os);
    const tom = tomOf(first.cloud);
    // The connection is cut, so the app never learns whether its deletion went through.
    const outage = first.cloud.disturb('DELETE /20160918/users/*', { cut: true });
    await fromDrawer(first, 'Sign Out');
    await first.press('Yes, sign out');
    await first.waitLongFor('the launch page', () => first.query('button', 'Sign In'));
    // It has arrived all the same.
    tom.keys.length = 0;
    const phone = restart(first);
    await phone.waitLongFor('the launch page', () => phone.query('button', 'Sign In'));
    outage.lift();
    await phone.press('Sign In');
    await phone.followLink('tom');
    await fromDrawer(phone, 'Settings');
    // The switch is driven by its native change event, with the new value in it.
    phone.native.views.emit(await phone.find('switch'), 'topChange', { value: true });
    await phone.see('Automatic sign-in successfully enabled.');
    // The old key was removed above, so the one counted here is new.
    expect(tom.keys).toHaveLength(1);
    await restart(phone).see('$412.08');
  },
);

test("Android: after a system update has broken the vault's key, automatic sign-in can be turned on again", async () => {
  const cloud = newCloud();
  const { vault, stored } = storedAccounts(tomOf(cloud));
  const phone = openPhone('android', {
    cloud,
    stored,
    vault: {
      secureStore: { ...vault.secureStore, isKeyBroken: true },
      // The app was killed while it tested the vault after an earlier update.
      vaultTest: { username: 'test', password: 'test', isKeyBroken: true },
    },
  });
  await phone.press('Sign In');
  await phone.followLink('tom');
  await fromDrawer(phone, 'Settings');
  // Signing in by hand must leave the broken entry alone; turning the switch on is what has to
  // replace it.
  expect(phone.disk.vault.get('secureStore')?.isKeyBroken).toBe(true);
  phone.native.views.emit(await phone.find('switch'), 'topChange', { value: true });
  await phone.see('Automatic sign-in successfully enabled.');
  await restart(phone).see('$412.08');
});

test.each(platforms)(
  '%s: a sign-out holds when the app is killed as it notes which key to delete',
  async (os) => {
    const first = await openHome(os);
    const { store } = first.disk;
    // Bound to the store because it is called below as a plain function, without the object in
    // front.
    const write = store.set.bind(store);
    const killed = new Promise<void>((resolve) => {
      // Stops the app at the moment it writes this entry, yet still carries the write out. The
      // disk then holds the note while the deletion it announces has not been seen through.
      store.set = (name, text) => {
        if (name === 'tokenUserKyridToDelete') {
          first.stop();
          resolve();
        }
        return write(name, text);
      };
    });
    await fromDrawer(first, 'Sign Out');
    await first.press('Yes, sign out');
    await killed;
    // Put back before the restart, which goes on with the same disk.
    store.set = write;
    await restart(first).find('button', 'Sign In');
    // The launch page alone would not do: the key noted before the kill must be gone from the
    // cloud as well.
    expect(tomOf(first.cloud).keys).toEqual([]);
  },
);

test('iOS: an automatic sign-in waits for its answer after a phone call', async () => {
  const cloud = newCloud();
  const amira = people(cloud).find(({ name }) => name === 'amira') as Person;
  const device = storedAccounts(amira);
  // A list answer with Amira's keys in it, which tells the app that her key still exists once it
  // is released.
  const body = { totalResults: 1, Resources: amira.keys.map(({ id, fingerprint }) => ({ id, fingerprint })) };
  const answer = cloud.disturb('GET /admin/*', { hold: true, body });
  const phone = openPhone('ios', { cloud, ...device });
  await phone.waitFor('the key check', () => cloud.seen('GET /admin/*').length > 0);
  phone.toBackground();
  // Five minutes go by in the background, so timers set for the key check are overdue when the app
  // returns.
  phone.letTimePass(300_000);
  phone.toForeground();
  // First, all timers fire at once.
  await new Promise((resolve) => setTimeout(resolve, 100));
  answer.lift();
  await phone.see('Trial credits used');
});

test.each(platforms)('%s: pulling the alarms down shows one that has begun to fire', async (os) => {
  const phone = await openHome(os);
  await openTab(phone, 'Alarms');
  await phone.find('button', /nightly-reports/);
  // Added to the cloud after the list was loaded, so it takes the pull to bring it to the screen.
  alarms(phone.cloud).push(alarm('replica: lag', { severity: 'CRITICAL', minutesAgo: 1 }));
  await phone.pullToRefresh();
  await phone.find('button', /replica: lag/);
});

test("Android's back button closes the drawer, leaves a page, and on home asks before signing out", async () => {
  const phone = await openHome('android');
  // This way leads over a second launch page, whose own back handler must not stay.
  await fromDrawer(phone, 'Accounts');
  await phone.press('Add account');
  await phone.find('header', /^Add/);
  await phone.press('Add account');
  await phone.press('Go Back');
  await phone.see('$412.08');

  await phone.press('Profile Icon');
  await phone.find('button', 'Sign Out');
  // Closes the drawer only. The next steps need Home to be still there, with no question in front.
  phone.pressBack();
  await fromDrawer(phone, 'Settings');
  await phone.find('switch');
  phone.pressBack();
  await phone.see('$412.08');

  // From an alarm that Home has opened, it leads back to Home, also while that loads.
  const details = phone.cloud.disturb('GET /20180401/alarms/{alarm}', { hold: true });
  await phone.press(/checkout-api/);
  await phone.see('Loading...');
  phone.pressBack();
  await phone.press(/checkout-api/);
  // The page arrives behind the open drawer, which closes first.
  await phone.press('Profile Icon');
  await phone.find('button', 'Sign Out');
  details.lift();
  // Searches all mounted views, since the open drawer hides the alarm from a look at the front.
  await phone.waitFor('the alarm', () =>
    flatten(phone.native.views.roots()).some(({ props }) => props.text === 'Transition Time'),
  );
  phone.pressBack();
  await phone.see('Transition Time');
  phone.pressBack();
  await phone.see('$412.08');
  const refusal = phone.cloud.disturb('GET /20180401/alarms/{alarm}', { status: 404 });
  await phone.press(/checkout-api/);
  // The refused alarm shows an error page, and its own button has to lead to Home too.
  await phone.press('Go Back');
  refusal.lift();
  await phone.see('$412.08');
  // Two quick presses don't leave the app.
  await phone.press(/checkout-api/);
  await phone.see('Transition Time');
  phone.pressBack();
  // The first press leaves the alarm and the second already counts for Home, where it opens the
  // question instead of closing the app.
  phone.pressBack();
  await phone.find('button', 'Yes');
  expect(phone.native.system.isInForeground()).toBe(true);
});

test("Android's back button does nothing on the launch page, nor during an automatic sign-in", async () => {
  const first = openPhone('android');
  await first.find('button', 'Sign In');
  first.pressBack();
  expect(first.native.system.isInForeground()).toBe(true);

  const { cloud } = first;
  const phone = openPhone('android', { cloud, ...storedAccounts(tomOf(cloud)) });
  await phone.see('Signing you in.');
  // Presses back every 50 milliseconds for as long as the message shows, to cover the whole
  // sign-in and not one moment of it.
  while (phone.shows('Signing you in.')) {
    phone.pressBack();
    await new Promise((resolve) => setTimeout(resolve, 50));
  }
  // No question is in front of it.
  await phone.see('$412.08');
  expect(phone.native.system.isInForeground()).toBe(true);
});
