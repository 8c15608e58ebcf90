/*
 * Checks what Home and the alarms tab show while their data ages, requests fail or the user loses
 * access, on the phones in `platforms`. The tests drive the clock with `letTimePass` and break
 * requests with `cloud.disturb`, either for a number of `times` or until `lift`. Counts from
 * `cloud.seen` tell how often the app has asked. Many expectations stand inside a wait's
 * condition, so that they are checked while the app is still retrying and not only at the end.
 */
import { newCloud } from 'local-cloud/services';
import { accounts } from 'local-cloud/services/billing';
import { setFeatureFlags } from 'local-cloud/services/configuration';
import { alarm, alarms } from 'local-cloud/services/monitoring';
import { storedAccounts } from 'local-cloud/storedAccounts';
import { openHome, openPhone, platforms, restart, tomOf } from './openPhone';
import { openTab } from './steps';

const HOUR_MS = 3_600_000;
const ALARMS = 'GET /20180401/alarmsStatus';
const ENTITLEMENTS = 'GET /20180827/purchaseEntitlements';
const USAGE = 'GET /20190111/usageRecords';
const ANNOUNCEMENTS = '/prod/announcements.json';

test.each(platforms)(
  '%s: Home loads alarms and charges again when they are old or have failed',
  async (os) => {
    const cloud = newCloud();
    const phone = await openHome(os, { cloud });
    // The counts keep this order, so `slice(1)` below leaves out the alarms and compares
    // entitlements and usage.
    const requests = () => [ALARMS, ENTITLEMENTS, USAGE].map((request) => cloud.seen(request).length);
    const atStart = requests();
    async function visitAnotherTab() {
      await openTab(phone, 'Limits');
      await openTab(phone, 'Home');
    }
    // One minute short of an hour, the charges still count as fresh. The loop below lets an hour
    // and one minute pass, after which they are requested again.
    phone.letTimePass(HOUR_MS - 60_000);
    await visitAnotherTab();
    // Only the alarms are read more often.
    expect(requests().slice(1)).toEqual(atStart.slice(1));

    // Weeks later, before the network is back.
    phone.toBackground();
    phone.letTimePass(500 * HOUR_MS, { isAsleep: true });
    alarms(cloud).unshift(alarm('disk full'));
    accounts(cloud).harbour = { plan: 'trial', spent: 7.5, bought: 300, currency: 'USD' };
    // These two fail once and recover only if the app retries. The entitlements are held instead,
    // which keeps the charges undecided until `lift`.
    for (const request of [ALARMS, USAGE]) cloud.disturb(request, { cut: true, times: 1 });
    const slow = cloud.disturb(ENTITLEMENTS, { hold: true });
    phone.toForeground();
    await phone.find('button', /disk full/);
    // The amount from before the sleep must be gone while the new answer is pending, although the
    // alarms have already arrived.
    expect(phone.shows('$412.08')).toBe(false);
    slow.lift();
    await phone.see('$7.50 of $300.00');

    // A failure stays until there is data.
    const message = 'Unable to display alarm data.';
    const noCharges = 'Unable to display billing data.';
    for (const status of [404, 500]) {
      const outages = [ALARMS, USAGE].map((request) => cloud.disturb(request, { status }));
      phone.letTimePass(HOUR_MS + 60_000);
      await visitAnotherTab();
      await phone.waitLongFor('the failures', () => phone.shows(message) && phone.shows(noCharges));
      // Counted while both failures are on display. After the outages end, one more request of
      // each kind has to be enough, the entitlements included, although they did not fail.
      const seen = requests();
      for (const outage of outages) outage.lift();
      await phone.waitLongFor('the alarms', () => phone.query('button', /disk full/));
      await phone.waitLongFor('the charges', () => phone.shows('$7.50 of $300.00'));
      expect(requests()).toEqual(seen.map((count) => count + 1));
    }

    // Nor does the trial's own page show old credits as today's.
    await phone.press(/Trial credits used/);
    await phone.see('Trial days elapsed in the billing period');
    phone.toBackground();
    phone.letTimePass(24 * HOUR_MS, { isAsleep: true });
    const outage = cloud.disturb(USAGE, { cut: true });
    phone.toForeground();
    // The old amount has to go before the failure is reported, so the two waits are separate.
    await phone.waitFor('the placeholder', () => !phone.shows('$7.50 of $300.00'));
    await phone.waitLongFor('the failure', () => phone.shows('Error loading usage data'));
    outage.lift();
    await phone.waitLongFor('the credits', () => phone.shows('$7.50 of $300.00'));
  },
);

test.each(platforms)(
  '%s: charges that the user may not see any more stay away, also while their service fails',
  async (os) => {
    const cloud = newCloud();
    setFeatureFlags(cloud, { showBillingError: false });
    const phone = await openHome(os, { cloud });
    // Without `times` the refusal lasts until `lift`, so retries are refused as well. That is what
    // makes the charges go, unlike the single refusal further down.
    const refusal = cloud.disturb(ENTITLEMENTS, { status: 403 });
    phone.toBackground();
    phone.letTimePass(2 * HOUR_MS, { isAsleep: true });
    phone.toForeground();
    await phone.waitLongFor('the charges to go', () => !phone.shows('Current billing cycle'));
    refusal.lift();
    const outage = cloud.disturb(ENTITLEMENTS, { status: 500 });
    // Counted after the refusal has given way to the outage. More than `length + 2` means at least
    // three requests since then, and the card must not return during any of these checks.
    const { length } = cloud.seen(ENTITLEMENTS);
    await phone.waitLongFor('three attempts', () => {
      expect(phone.shows('Current billing cycle')).toBe(false);
      return cloud.seen(ENTITLEMENTS).length > length + 2;
    });
    outage.lift();
    await phone.waitLongFor('the charges', () => phone.shows('$412.08'));

    // A single refusal takes nothing away, not even at the next start, nor does null.
    await phone.waitFor('the store', () =>
      phone.disk.store.get(tomOf(cloud).id)?.includes('hasCharges":true'),
    );
    // Each round restarts the phone of the round before, so the second start follows one that had
    // met a refusal.
    let next = phone;
    for (const answer of [{ status: 403 }, { body: 'null' }]) {
      // Only the first request of the coming start gets the bad answer; a retry gets the real one.
      // The disturbance must be in place before `restart`.
      cloud.disturb(ENTITLEMENTS, { ...answer, times: 1 });
      next = restart(next);
      await next.find('button', 'Profile Icon');
      await next.waitFor('the charges', () => {
        // The card has to be there from the first check on, before its amount has loaded.
        expect(next.shows('Current billing cycle')).toBe(true);
        return next.shows('$412.08');
      });
    }
  },
);

test.each(platforms)(
  '%s: who may not see charges never sees their card, not even at the first start',
  async (os) => {
    const cloud = newCloud();
    // The delay leaves a while without any answer, in which a card that is shown too early would
    // be caught.
    cloud.disturb(ENTITLEMENTS, { status: 403, delay: 200 });
    const phone = openPhone(os, { cloud, ...storedAccounts(tomOf(cloud)) });
    await phone.find('button', 'Profile Icon');
    await phone.waitLongFor('three attempts', () => {
      expect(phone.shows('Current billing cycle')).toBe(false);
      return cloud.seen(ENTITLEMENTS).length > 2;
    });
  },
);

test.each(platforms)(
  '%s: a new alarm shows within minutes, and those on display stay meanwhile',
  async (os) => {
    const cloud = newCloud();
    const phone = await openHome(os, { cloud });
    const older = /checkout-api/;
    await phone.find('button', older);
    // The second round repeats everything on the Alarms tab, with an alarm name of its own, so
    // that a leftover from Home cannot satisfy it.
    for (const tab of ['Home', 'Alarms']) {
      await openTab(phone, tab);
      await phone.find('button', older);
      const fired = `watched on ${tab}`;
      alarms(cloud).unshift(alarm(fired));
      const start = cloud.now();
      await phone.waitFor('the new alarm', () => {
        // Each check moves the clock on by five seconds, so the limit of six minutes below allows
        // for about 72 checks.
        phone.letTimePass(5000);
        return phone.query('button', new RegExp(fired));
      });
      expect(cloud.now() - start).toBeLessThan(6 * 60_000);

      // A gap in the network, or a refusal that passes, takes nothing away.
      phone.toBackground();
      phone.letTimePass(10 * 60_000, { isAsleep: true });
      const { length } = cloud.seen(ALARMS);
      for (const fault of [{ cut: true }, { status: 404 }]) cloud.disturb(ALARMS, { ...fault, times: 1 });
      // Takes away the alarm that `unshift` put in front. Its disappearance from the screen shows
      // that a fresh answer has arrived.
      alarms(cloud).shift();
      phone.toForeground();
      await phone.waitLongFor('the end of the alarm', () => {
        expect(phone.query('button', older)).toBeDefined();
        return !phone.query('button', new RegExp(fired));
      });
      // Three requests: the one that is cut, the one answered with 404 and the one that succeeds.
      expect(cloud.seen(ALARMS).length).toBe(length + 3);
    }

    // 10 fit into an answer.
    alarms(cloud).push(...Array.from({ length: 200 }, (_, index) => alarm(`many ${index}`)));
    await phone.pullToRefresh();
    // The full stop keeps the pattern from matching `many 70` to `many 79`.
    await phone.find('button', /many 7\./);
    const { length } = cloud.seen(ALARMS);
    for (let minute = 0; minute < 60; minute++) {
      phone.letTimePass(60_000);
      // For requests to leave.
      await new Promise((resolve) => setTimeout(resolve, 40));
    }
    // At 10 alarms an answer, reading 200 takes at least 20 requests. Fewer than 12 in an hour
    // therefore means that the long list is not read in full even once.
    expect(cloud.seen(ALARMS).length - length).toBeLessThan(12);
  },
);

test.each(platforms)('%s: the alarms tab never shows old alarms as those that fire now', async (os) => {
  const cloud = newCloud();
  const phone = await openHome(os, { cloud });
  const alarmName = /checkout-api/;
  const failure = 'Error loading alarms list.';
  await phone.find('button', alarmName);
  const nothing = async () => {};
  // The order matters, as each case starts where the last one ended. The first sleeps on Home and
  // opens the tab afterwards, the second sleeps on the tab itself, and the third sleeps on an
  // alarm's own page and goes back.
  for (const { leave, comeBack } of [
    { leave: nothing, comeBack: () => openTab(phone, 'Alarms') },
    { leave: nothing, comeBack: nothing },
    { leave: () => phone.press(alarmName), comeBack: () => phone.press(/Go Back from/) },
  ]) {
    await leave();
    phone.toBackground();
    phone.letTimePass(12 * HOUR_MS, { isAsleep: true });
    const outage = cloud.disturb(ALARMS, { cut: true });
    const { length } = cloud.seen(ALARMS);
    phone.toForeground();
    await comeBack();
    await phone.waitFor('the first attempt', () => cloud.seen(ALARMS).length > length);
    // Once the first attempt has left, the alarms of twelve hours ago must already be hidden,
    // before any failure is reported.
    expect(phone.shows(alarmName)).toBe(false);
    await phone.waitLongFor('the failure', () => phone.shows(failure));
    // At least five requests since waking, with the failure on display throughout: a retry must
    // not bring back the placeholder or the old alarms.
    await phone.waitLongFor('further attempts', () => {
      expect(phone.shows(failure)).toBe(true);
      return cloud.seen(ALARMS).length > length + 4;
    });
    outage.lift();
    // The next case needs the alarm on display again, as it may press it.
    await phone.waitLongFor('the alarms', () => phone.query('button', alarmName));
  }
});

test.each(platforms)(
  '%s: only who has had charges or announcements is told that they are missing',
  async (os) => {
    const cloud = newCloud();
    const failures = ['Unable to display billing data.', 'Unable to display announcements.'];
    // Returns the disturbances so that they can be lifted. The second call, before the restart,
    // ignores them, and that outage lasts to the end of the test.
    const cut = () => [ENTITLEMENTS, ANNOUNCEMENTS].map((request) => cloud.disturb(request, { cut: true }));
    const outages = cut();
    const first = openPhone(os, { cloud, ...storedAccounts(tomOf(cloud)) });
    await first.waitLongFor('further attempts', () => {
      expect(failures.some((text) => first.shows(text))).toBe(false);
      return [ENTITLEMENTS, ANNOUNCEMENTS].every((request) => cloud.seen(request).length > 3);
    });
    // The placeholder stays: there may be charges.
    expect(first.shows('Current billing cycle')).toBe(true);
    for (const outage of outages) outage.lift();
    await first.waitLongFor('the data', () => first.shows('$412.08') && first.shows(/Network maintenance/));
    // The next start can tell that there were charges only if this has reached the store, so the
    // restart has to wait for it.
    await first.waitFor('the store', () => first.disk.store.get(tomOf(cloud).id)?.includes('hasCharges'));

    cut();
    const second = restart(first);
    await second.find('button', 'Compute');
    await second.waitLongFor('the failures', () => failures.every((text) => second.shows(text)));
  },
);

test.each(platforms)('%s: a host that answers with errors is asked ever less often', async (os) => {
  const cloud = newCloud();
  cloud.disturb(ANNOUNCEMENTS, { status: 503 });
  const phone = await openHome(os, { cloud });
  // An hour in steps of a minute, with a short real pause in each for requests to leave. Fewer
  // than 60 requests in total, those of the start included, means that the app asks less than once
  // a minute.
  for (let minute = 0; minute < 60; minute++) {
    phone.letTimePass(60_000);
    await phone.find('button', 'Compute');
    await new Promise((resolve) => setTimeout(resolve, 20));
  }
  expect(cloud.seen(ANNOUNCEMENTS).length).toBeLessThan(60);
});

test.each(platforms)("%s: Home's first frame shows no error of a load that has succeeded", async (os) => {
  const phone = openPhone(os, { stored: { EulaAccepted: true } });
  const frames: boolean[] = [];
  // Registered before the sign-in, so that Home's first commit is not missed. Commits without the
  // `Compute` button are skipped, which makes `frames[0]` the first one of Home; a check after
  // loading would overlook an error that shows only briefly.
  phone.native.views.onCommit(() => {
    if (phone.query('button', 'Compute')) frames.push(phone.shows(/did not open correctly/));
  });
  await phone.press('Sign In');
  await phone.followLink('tom');
  await phone.waitFor('Home', () => frames.length > 0);
  expect(frames[0]).toBe(false);
});
