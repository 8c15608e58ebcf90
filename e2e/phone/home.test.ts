import { newCloud } from 'local-cloud/services';
import { accounts } from 'local-cloud/services/billing';
import { alarm, alarms } from 'local-cloud/services/monitoring';
import { openHome, platforms } from './openPhone';
import { openTab } from './steps';

const HOUR_MS = 3_600_000;
const ALARMS = 'GET /20180401/alarmsStatus';
const ENTITLEMENTS = 'GET /20180827/purchaseEntitlements';
const USAGE = 'GET /20190111/usageRecords';

test.each(platforms)(
  '%s: Home loads alarms and charges again when they are old or have failed',
  async (os) => {
    const cloud = newCloud();
    const phone = await openHome(os, { cloud });
    const requests = () => [ALARMS, ENTITLEMENTS, USAGE].map((request) => cloud.seen(request).length);
    const atStart = requests();
    async function visitAnotherTab() {
      await openTab(phone, 'Limits');
      await openTab(phone, 'Home');
      await phone.see('Current billing cycle');
    }
    phone.letTimePass(HOUR_MS - 60_000);
    await visitAnotherTab();
    expect(requests()).toEqual(atStart);

    // Weeks later, before the network is back.
    phone.toBackground();
    phone.letTimePass(500 * HOUR_MS, { isAsleep: true });
    alarms(cloud).unshift(alarm('disk full'));
    accounts(cloud).harbour = { plan: 'trial', spent: 7.5, bought: 300, currency: 'USD' };
    for (const request of [ALARMS, USAGE]) cloud.disturb(request, { cut: true, times: 1 });
    const slow = cloud.disturb(ENTITLEMENTS, { hold: true });
    phone.toForeground();
    await phone.find('button', /disk full/);
    expect(phone.shows('$412.08')).toBe(false);
    slow.lift();
    await phone.see('$7.50 of $300.00');

    // A refusal stays for an hour, and any other failure until the next visit.
    const message = 'Unable to display alarm data.';
    for (const [status, reloads] of [
      [404, 0],
      [500, 1],
    ]) {
      const outage = cloud.disturb(ALARMS, { status });
      phone.letTimePass(HOUR_MS + 60_000);
      await visitAnotherTab();
      await phone.see(message);
      phone.letTimePass(3000);
      await phone.see(message);
      outage.lift();
      const { length } = cloud.seen(ALARMS);
      await visitAnotherTab();
      await phone.see(reloads ? /disk full/ : message);
      expect(cloud.seen(ALARMS).length - length).toBe(reloads);
    }

    // Charges that failed give no way to a placeholder while they load again, or the tiles below would move.
    const noCharges = 'Unable to display billing data.';
    cloud.disturb(USAGE, { body: {} });
    phone.letTimePass(HOUR_MS + 60_000);
    await visitAnotherTab();
    await phone.see(noCharges);
    cloud.disturb(ENTITLEMENTS, { hold: true });
    const { length } = cloud.seen(ENTITLEMENTS);
    await visitAnotherTab();
    await phone.waitFor('the next load', () => cloud.seen(ENTITLEMENTS).length > length);
    expect(phone.shows(noCharges)).toBe(true);
  },
);
