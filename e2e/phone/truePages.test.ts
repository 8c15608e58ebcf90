/*
 * Drives the phone app against a local cloud and checks that lists, details pages and messages
 * come to agree with the services again. A test opens a page, changes the cloud through `own` or
 * distorts its answers with `disturb`, and waits for what the page makes of it. Phone and cloud
 * time are simulated, so hours pass in a jump, and the number of requests seen in a span of time
 * shows whether the app polls, repeats or rests. A disturbance lasts until it is lifted or its
 * `times` are used up, so the order of disturbing, acting and lifting decides which request is
 * hit.
 */
import type { Cloud } from 'local-cloud/cloud';
import { resourcesOf } from 'local-cloud/resources';
import { newCloud } from 'local-cloud/services';
import { alarm, alarms } from 'local-cloud/services/monitoring';
import type { OS } from './native/module';
import { openHome, platforms } from './openPhone';
import type { Phone } from './phone';
import { isDisabled } from './screen';
import { openTab } from './steps';

/** How each page becomes true by itself: after hours, after a bad network, and while a colleague is at work. */

const HOUR_MS = 3_600_000;
const LIST = 'GET /20160918/instances';
const READ = 'GET /20160918/instances/{id}';
const ACT = 'POST /20160918/instances/{id}';
const GRAPH = 'POST /20180401/metrics/actions/summarizeMetricsData';

/**
 * Pass a cloud when it has to be filled or disturbed before the app starts. `own` changes tom's
 * resources directly, which to the app looks like the work of a colleague.
 */
async function openList(os: OS, tile: string, cloud = newCloud()) {
  const phone = await openHome(os, { cloud });
  await phone.press(tile);
  return { phone, cloud, own: resourcesOf(cloud, 'tom') };
}

/**
 * Returns once the page shows RUNNING, so the named instance has to start in that state. Reads
 * that a test counts or disturbs afterwards come after this first load.
 */
async function openInstance(os: OS, name: string) {
  const opened = await openList(os, 'Compute');
  await opened.phone.press(`Resource ${name}`);
  await opened.phone.find('text', 'RUNNING');
  return { ...opened, instance: opened.own.get('Compute', name) };
}

/**
 * Gives undefined while the row isn't rendered, so waiting for a state also waits for the row.
 */
const stateInList = (phone: Phone, name: string) =>
  phone.query('button', `Resource ${name}`)?.props.accessibilityHint;

/**
 * Android uses the system's back button, iOS the button in the header.
 */
async function goBack(phone: Phone) {
  if (phone.os === 'android') phone.pressBack();
  else await phone.press(/Go Back from/);
}

async function pickRegion(phone: Phone, name: string) {
  await phone.press(/^Region Picker/, 'menu');
  await phone.press(name, 'menuitem');
}

/**
 * The button on the page and the one in the dialog have the same name. Without the wait for the
 * question, the second press could hit the page's button again.
 */
async function confirm(phone: Phone, action: string) {
  await phone.press(action);
  await phone.see(/Are you sure you want to/);
  await phone.press(action);
}

/**
 * The change is made while the app is still in the background, so whatever it had loaded is out of
 * date at the moment it returns.
 */
function returnAfter(phone: Phone, milliseconds: number, change: () => void) {
  phone.toBackground();
  phone.letTimePass(milliseconds, { isAsleep: true });
  change();
  phone.toForeground();
}

/** The requests that match the pattern while that much time passes for the phone. */
async function requestsWithin(phone: Phone, cloud: Cloud, pattern: string, milliseconds: number) {
  // Earlier requests are subtracted: with 5 matches before and 9 at the end, the result is 4.
  const { length } = cloud.seen(pattern);
  const end = cloud.now() + milliseconds;
  await phone.waitLongFor('time to pass', () => cloud.now() >= end);
  return cloud.seen(pattern).length - length;
}

describe.each(platforms)('%s', (os) => {
  test('a list shows when a stopped instance has stopped, with no more requests for many pages than for one', async () => {
    const { phone, cloud, own, instance } = await openInstance(os, 'bastion');
    await confirm(phone, 'Stop');
    await phone.find('text', 'STOPPING');
    own.setState(instance, 'STOPPING');
    // While the listing is held, no answer can bring the new state to the list. The row has to
    // take it over from what the app learned on the details page.
    const listing = cloud.disturb(LIST, { hold: true });
    await goBack(phone);
    await phone.waitFor('the new state', () => stateInList(phone, 'bastion') === 'STOPPING');
    listing.lift();
    const minutes = 4 * 60_000;
    const forOnePage = await requestsWithin(phone, cloud, LIST, minutes);
    // More than 20 requests in 240 seconds is a poll at least every 12 seconds on average, as long
    // as a row is changing.
    expect(forOnePage).toBeGreaterThan(20);
    // From here the same rows take several pages. If 30 requests were made before, fewer than 39
    // are allowed now, whereas two pages per poll at the old pace would already make 60. Polls
    // therefore have to become rarer as pages are added.
    own.pageSize = 2;
    expect(await requestsWithin(phone, cloud, LIST, minutes)).toBeLessThan(forOnePage * 1.3);
    own.setState(instance, 'STOPPED');
    await phone.waitLongFor('the end', () => stateInList(phone, 'bastion') === 'STOPPED');
    // With the instance at rest, four minutes have to pass without a single listing.
    expect(await requestsWithin(phone, cloud, LIST, minutes)).toBe(0);
  });

  test('a list and a search show what a colleague does, and say nothing of a poll that fails', async () => {
    const cloud = newCloud();
    resourcesOf(cloud, 'tom').addMany('Compute', 80, 'copy');
    const { phone, own } = await openList(os, 'Compute', cloud);
    const instance = own.get('Compute', 'bastion');
    // Both helpers return a function, so that `returnAfter` and the waits can call it at their own
    // moment. That is why the direct use below has a second pair of parentheses.
    const change = (state: string) => () => own.setState(instance, state);
    const shows = (state: string) => () => stateInList(phone, 'bastion') === state;
    await phone.waitFor('the list', shows('RUNNING'));
    change('STOPPED')();
    await phone.waitLongFor('the next poll', shows('STOPPED'));
    // A poll that is due doesn't wait for its timer, which stood still.
    returnAfter(phone, 3 * 60_000, change('RUNNING'));
    await phone.waitFor('the new state', shows('RUNNING'));
    await phone.fill('bast');
    // Both the list and the result contain bastion, so only the missing api-gateway row tells that
    // the search has been answered.
    await phone.waitLongFor('the result', () => !phone.query('button', 'Resource api-gateway'));
    await phone.waitFor('the hit', shows('RUNNING'));
    // Now the state changes under an open search, so the hit itself has to be brought up to date,
    // not just the list.
    returnAfter(phone, 3 * 60_000, change('STOPPED'));
    await phone.waitFor('the new state', shows('STOPPED'));

    // Leaves the search, because the cut below hits the list's own requests.
    await phone.fill('');
    const outage = cloud.disturb(LIST, { cut: true });
    const { length } = cloud.seen(LIST);
    // At least two new requests are needed. The second shows that polling went on after the first
    // had failed, and that a message had its chance to appear.
    await phone.waitLongFor('two failures', () => cloud.seen(LIST).length > length + 1);
    expect(phone.shows('Error loading resource list.')).toBe(false);
    outage.lift();
  });

  test('a list whose polls are refused says so once, and again after a pull, and goes on', async () => {
    const { phone, cloud, own } = await openList(os, 'Compute');
    const instance = own.get('Compute', 'bastion');
    own.setState(instance, 'STOPPING');
    // Brings STOPPING into the list, so that a row is changing and the list has a reason to poll
    // while it is refused.
    await phone.pullToRefresh();
    await phone.waitFor('the state', () => stateInList(phone, 'bastion') === 'STOPPING');

    const refusal = cloud.disturb(LIST, { status: 400 });
    await phone.waitLongFor('the message', () => phone.query('alert', 'Error loading resource list.'));
    await phone.waitLongFor('the message to go', () => !phone.query('alert'));
    const { length } = cloud.seen(LIST);
    // The expectation sits inside the condition, so the absence of a message is checked during the
    // wait and not just at its end. The wait ends with the third new request.
    await phone.waitLongFor('two polls', () => {
      expect(phone.query('alert')).toBeUndefined();
      return cloud.seen(LIST).length > length + 2;
    });
    // Repeated failures of polls stay silent, but a pull is the user's own question and gets an
    // answer each time.
    await phone.pullToRefresh();
    await phone.find('alert', 'Error loading resource list.');
    refusal.lift();
    own.setState(instance, 'STOPPED');
    await phone.waitLongFor('the new state', () => stateInList(phone, 'bastion') === 'STOPPED');
  });

  test('whoever goes back while an action runs is told once that it has failed, on whatever list comes next', async () => {
    const { phone, cloud } = await openList(os, 'Compute');
    // Holds both Stops until the test has left the list, then answers them with 404. The failures
    // arrive when neither instance's page is open.
    const refusal = cloud.disturb(ACT, { hold: true, status: 404 });
    for (const name of ['bastion', 'api-gateway']) {
      await phone.press(`Resource ${name}`);
      await confirm(phone, 'Stop');
      await phone.find('text', 'PROCESSING...');
      await goBack(phone);
    }
    await phone.waitFor('both requests', () => cloud.seen(ACT).length === 2);
    await openTab(phone, 'Home');
    refusal.lift();

    await phone.press('Block Volumes');
    await phone.find('alert', /^bastion: You might not have permission to stop the instance/);
    // Messages take turns: api-gateway's comes up after bastion's has been in view for its time.
    phone.letTimePass(5500);
    await phone.find('alert', /^api-gateway: /);
    // Too early to have read it: nobody does while the phone sleeps, or behind a dialog.
    returnAfter(phone, 60_000, () => {});
    await openTab(phone, 'Home');
    await phone.press('Compute');
    await phone.find('alert', /^api-gateway: /);
    await phone.press(/compartment/i);
    await phone.find('button', 'Done');
    phone.letTimePass(6000);
    // A pause on the test's own timer, in addition to the six seconds that passed for the phone.
    // It gives the app the chance to drop the message if it counted time behind the dialog as
    // reading time.
    await new Promise((resolve) => setTimeout(resolve, 100));
    await phone.press('Done');
    await phone.find('alert', /^api-gateway: /);
    // After 2.5 seconds in plain view the message counts as read. Neither the next page nor the
    // list after it may repeat it.
    phone.letTimePass(2500);
    await phone.press('Resource api-gateway');
    await phone.find('text', 'RUNNING');
    expect(phone.query('alert')).toBeUndefined();
    await goBack(phone);
    await phone.find('button', 'Resource bastion');
    expect(phone.query('alert')).toBeUndefined();
  });

  test('in the morning, a list keeps its rows until there is an answer, and one that failed loads', async () => {
    const { phone, cloud, own } = await openList(os, 'Compute');
    await phone.find('button', 'Resource bastion');
    const outage = cloud.disturb(LIST, { cut: true });
    returnAfter(phone, 12 * HOUR_MS, () => own.setState(own.get('Compute', 'bastion'), 'STOPPED'));
    await phone.waitLongFor('the message', () => phone.query('alert', 'Error loading resource list.'));
    // The row keeps its old state beside the message; a failed reload doesn't empty the list.
    expect(stateInList(phone, 'bastion')).toBe('RUNNING');
    outage.lift();
    // Nobody pulls here: the list has to ask again by itself after the outage.
    await phone.waitLongFor('the new state', () => stateInList(phone, 'bastion') === 'STOPPED');

    // A pull that fails says so, and the rows stay.
    const busy = cloud.disturb(LIST, { status: 429 });
    await phone.pullToRefresh();
    await phone.find('alert', 'Error loading resource list.');
    expect(stateInList(phone, 'bastion')).toBe('STOPPED');
    busy.lift();
    await phone.waitLongFor('the message to go', () => !phone.query('alert'));

    // The other case is a list that has no rows yet. Its failure fills the page, and the rows have
    // to come without a tap once the connection is back.
    const tunnel = cloud.disturb('GET /20160918/volumes', { cut: true });
    await openTab(phone, 'Home');
    await phone.press('Block Volumes');
    await phone.waitLongFor('the failure', () => phone.shows('Error loading resource list.'));
    tunnel.lift();
    await phone.waitLongFor('the rows', () => phone.query('button', 'Resource scratch'));
  });

  test("a search's result stays when the list beneath it is throttled", async () => {
    const { phone, cloud } = await openList(os, 'Compute');
    await phone.find('button', 'Resource bastion');
    await phone.fill('bast');
    await phone.waitLongFor('the result', () => !phone.query('button', 'Resource api-gateway'));
    await phone.find('button', 'Resource bastion');
    const { length } = cloud.seen(LIST);
    // The pattern matches the list's requests and not those of the search, so the pull makes the
    // list fail while the result on top of it is still good.
    cloud.disturb(LIST, { status: 429 });
    await phone.pullToRefresh();
    // A throttled request is tried three times in all. Before the third attempt the failure isn't
    // final, and the missing message would prove nothing.
    await phone.waitLongFor('three attempts', () => cloud.seen(LIST).length === length + 3);
    await phone.find('button', 'Resource bastion');
    expect(phone.shows('Error loading resource list.')).toBe(false);
  });

  test('in the morning, an alarm that has ended says so, and its failure ends with the outage', async () => {
    const cloud = newCloud();
    const phone = await openHome(os, { cloud });
    const own = alarm('disk full', { status: 'FIRING' });
    alarms(cloud).push(own);
    await openTab(phone, 'Alarms');
    const reading = 'GET /20180401/alarms/{alarmId}';
    const outage = cloud.disturb(reading, { cut: true });
    await phone.press(/disk full/);
    await phone.waitLongFor('the failure', () => phone.shows('Error loading alarm details.'));
    outage.lift();
    await phone.waitLongFor('the alarm', () => phone.shows('Critical'));
    // `own` is the same object that was pushed into the cloud's list, so changing it changes the
    // next answer.
    returnAfter(phone, 12 * HOUR_MS, () => Object.assign(own, { severity: 'INFO' }));
    await phone.see('Info');

    // In this second outage the page already has content. The failure therefore comes as an alert,
    // and the last known severity stays.
    cloud.disturb(reading, { cut: true });
    returnAfter(phone, 12 * HOUR_MS, () => {});
    await phone.waitLongFor('the message', () => phone.query('alert', 'Error loading alarm details.'));
    await phone.see('Info');
  });

  test('graphs and addresses load again with their page when they are old or have failed, but not with each poll', async () => {
    const { phone, cloud, own, instance } = await openInstance(os, 'bastion');
    const [vnic] = instance.vnics;
    await phone.see(vnic?.publicIp ?? '');
    await phone.find('image', /^CPU Utilization/);
    const graphs = () => cloud.seen(GRAPH).length;
    // Eight requests are one full set of graphs. The totals of 16 and 24 below stand for the
    // second and the third set.
    await phone.waitFor('all graphs', () => graphs() === 8);
    const noGraphs = cloud.disturb(GRAPH, { status: 500 });
    returnAfter(phone, 2 * HOUR_MS, () => {
      Object.assign(vnic ?? {}, { publicIp: '203.0.113.99' });
      // UPDATING keeps the page polling, which is needed to tell a poll apart from a load of the
      // whole page.
      own.setState(instance, 'UPDATING');
    });
    await phone.see('203.0.113.99');
    await phone.waitFor('the failures', () => graphs() === 16 && phone.shows(/Unable to load graph/));
    expect(await requestsWithin(phone, cloud, READ, 60_000)).toBeGreaterThan(5);
    // More than five reads of the instance went by without one more request for a graph, although
    // all graphs had failed.
    expect(graphs()).toBe(16);
    noGraphs.lift();
    own.setState(instance, 'RUNNING');
    await phone.waitLongFor('all graphs', () => graphs() === 24);
    await phone.waitFor('the failures to go', () => !phone.shows(/Unable to load graph/));
  });

  test('a Stop whose answer is lost shows once the network is back, also if the service answers late', async () => {
    const { phone, cloud, own, instance } = await openInstance(os, 'bastion');
    // Keeps the record as it was before the Stop, to serve it later as an outdated answer.
    const old = structuredClone(instance.record);
    const lift = cloud.disturb('/20160918/instances/*', { cut: true });
    await confirm(phone, 'Stop');
    await phone.waitLongFor('the failure', () => phone.shows(/error occurred while trying to stop/));
    // The cut kept the Stop from the service, so the test carries it out itself, as if just the
    // answer had been lost.
    own.setState(instance, 'STOPPED');
    lift.lift();
    const outdated = cloud.disturb(READ, { body: old });
    // One answer that still says RUNNING doesn't settle the matter after a lost Stop: the page has
    // to go on reading.
    expect(await requestsWithin(phone, cloud, READ, 20_000)).toBeGreaterThan(1);
    outdated.lift();
    await phone.waitLongFor('the new state', () => phone.query('text', 'STOPPED'));
    // Once the outcome is known the reads run out: fewer than six in the first minute, none in the
    // second.
    expect(await requestsWithin(phone, cloud, READ, 60_000)).toBeLessThan(6);
    expect(await requestsWithin(phone, cloud, READ, 60_000)).toBe(0);

    // The refusal of what comes next is told, although the list shows the Stop as done.
    const refusal = cloud.disturb(ACT, { hold: true, status: 404 });
    // The lost Stop was sent under the same pattern, so the Start is recognised by the rising
    // count. Going back before it is sent would test something else.
    const sent = cloud.seen(ACT).length;
    await confirm(phone, 'Start');
    await phone.find('text', 'PROCESSING...');
    await phone.waitFor('the request', () => cloud.seen(ACT).length > sent);
    await goBack(phone);
    await openTab(phone, 'Home');
    refusal.lift();
    await phone.press('Compute');
    // Each region may have a "bastion".
    await pickRegion(phone, 'US (Washington)');
    // Seen from another region, the message adds the region of the action. Back in Frankfurt the
    // name alone is enough, and the message is still waiting there.
    await phone.find('alert', /^bastion, Germany \(Frankfurt\): You might not have permission to start/);
    await pickRegion(phone, 'Germany (Frankfurt)');
    await phone.waitFor('the state', () => stateInList(phone, 'bastion') === 'STOPPED');
    await phone.find('alert', /^bastion: You might not have permission to start/);
    await phone.press('Resource bastion');
    await phone.find('text', 'STOPPED');

    // Who has gone back isn't told to try again what a list shows as done, and soon sees that.
    const tunnel = cloud.disturb('/20160918/instances/*', { cut: true });
    const { length } = cloud.seen(ACT);
    await confirm(phone, 'Start');
    await goBack(phone);
    await openTab(phone, 'Home');
    // A Start that is cut off at once is sent a second time. Both requests have to be lost before
    // the connection returns, or the second one would reach the service.
    await phone.waitLongFor('both attempts', () => cloud.seen(ACT).length === length + 2);
    tunnel.lift();
    await phone.press('Compute');
    await phone.find('button', 'Resource web-blue');
    // STOPPED is a state at rest, but the Start may have gone through, so the list keeps asking
    // for a while.
    expect(await requestsWithin(phone, cloud, LIST, 20_000)).toBeGreaterThan(0);
    own.setState(instance, 'RUNNING');
    await phone.waitLongFor('the new state', () => stateInList(phone, 'bastion') === 'RUNNING');
    // The list shows what the Start was meant to achieve, so its lost answer isn't reported as a
    // failure.
    expect(phone.query('alert')).toBeUndefined();
  });

  test('a Delete whose answer is lost has not failed once the load balancer is gone', async () => {
    const { phone, cloud, own } = await openList(os, 'Load Balancer');
    await phone.press('Resource storefront');
    await phone.find('text', 'ACTIVE');
    const tunnel = cloud.disturb('/20170115/loadBalancers/*', { cut: true });
    await confirm(phone, 'Delete');
    await phone.waitLongFor('the failure', () => phone.shows(/error occurred while trying to delete/));
    // The cut let no Delete through; the test removes the balancer in its place. The next reads
    // find nothing, and the page has to turn its failure into the news of the deletion.
    own.remove(own.get('LoadBalancer', 'storefront'));
    tunnel.lift();
    await phone.waitLongFor('the end', () => phone.shows('Load Balancer Deleted'));
    await phone.press('OK');
    await phone.find('button', 'Resource preview');
    // The failure shown earlier must not follow the user to the list after all.
    expect(phone.query('alert')).toBeUndefined();
  });

  test('a deleted instance that the service no longer finds ends as deleted, but not for good', async () => {
    const { phone, cloud, own, instance } = await openInstance(os, 'bastion');
    await confirm(phone, 'Delete');
    await phone.find('text', 'TERMINATING');
    const outage = cloud.disturb(READ, { status: 404 });
    await phone.waitLongFor('the outcome', () => phone.query('text', 'Deleted'));
    outage.lift();
    // The service has given the deletion up.
    own.setState(instance, 'RUNNING');
    // The page has to go on reading after it has shown "Deleted", or it would never learn that the
    // instance is running again.
    await phone.waitLongFor('the truth', () => phone.query('text', 'RUNNING'));

    await confirm(phone, 'Delete');
    await phone.find('text', 'TERMINATING');
    own.remove(instance);
    await phone.waitLongFor('the end', () => phone.query('text', 'Deleted'));
    await phone.pullToRefresh();
    // "Deleted" was there before the pull, so it proves something only after the pull has been
    // answered.
    await phone.waitLongFor('the answer', () => !phone.isRefreshing());
    await phone.find('text', 'Deleted');
  });

  test('a 404 means that a load balancer was deleted only when it is repeated, and while its state changes', async () => {
    const { phone, cloud, own } = await openList(os, 'Load Balancer');
    const reading = 'GET /20170115/loadBalancers/{id}';
    const balancer = own.get('LoadBalancer', 'storefront');
    const isDeleted = () => phone.shows('Load Balancer Deleted');
    // In a changing state the page keeps polling, so the single 404 below is soon followed by
    // normal answers.
    own.setState(balancer, 'UPDATING');
    await phone.press('Resource storefront');
    await phone.find('text', 'UPDATING');
    cloud.disturb(reading, { status: 404, times: 1 });
    await phone.pullToRefresh();
    expect(await requestsWithin(phone, cloud, reading, 20_000)).toBeGreaterThan(1);
    expect(isDeleted()).toBe(false);

    own.setState(balancer, 'ACTIVE');
    await phone.waitLongFor('the new state', () => phone.query('text', 'ACTIVE'));
    // From ACTIVE, even a repeated 404 just means that the page can't be read, for example because
    // access was withdrawn. It is shown as a failure to load.
    const noAccess = cloud.disturb(reading, { status: 404 });
    returnAfter(phone, HOUR_MS, () => {});
    await phone.waitLongFor('the failure', () => phone.shows('Error loading load balancer resource.'));
    expect(isDeleted()).toBe(false);
    noAccess.lift();
    await phone.waitLongFor('the page', () => phone.query('text', 'ACTIVE'));

    // The page first has to see DELETING. With that state known, the 404s that follow the removal
    // count as the end of the deletion.
    returnAfter(phone, HOUR_MS, () => own.setState(balancer, 'DELETING'));
    await phone.find('text', 'DELETING');
    own.remove(balancer);
    await phone.waitLongFor('the end', isDeleted);
  });

  test('a Stop that got no answer for half a minute is not sent again, because a colleague may have started it', async () => {
    const { phone, cloud, instance } = await openInstance(os, 'bastion');
    // The request is held and, when lifted, fails without an answer. The app can't tell whether
    // the service has received it.
    const tunnel = cloud.disturb(ACT, { hold: true, cut: true });
    await confirm(phone, 'Stop');
    await phone.waitFor('the request', () => cloud.seen(ACT).length === 1);
    phone.letTimePass(31_000);
    tunnel.lift();
    await phone.waitLongFor('the failure', () => phone.shows(/error occurred while trying to stop/));
    // One request and an instance that still runs: a repeat would have raised the count and
    // stopped it. The lost Start further up fails at once and is repeated; here too much time has
    // passed.
    expect([cloud.seen(ACT).length, instance.record.lifecycleState]).toEqual([1, 'RUNNING']);
  });

  test('a Restart is not sent to an instance that a colleague has stopped, however old the page is', async () => {
    const { phone, cloud, own, instance } = await openInstance(os, 'bastion');
    phone.letTimePass(HOUR_MS);
    own.setState(instance, 'STOPPED');
    // The page still shows RUNNING, so it offers the Restart. The app reads the instance before it
    // sends anything, finds STOPPED and gives up.
    await confirm(phone, 'Restart');
    await phone.find('alert', /has been stopped in the meantime/);
    await phone.find('text', 'STOPPED');
    expect(cloud.seen(ACT)).toEqual([]);

    // Nor is it sent when the phone wakes up long after the tap.
    cloud.disturb(READ, { hold: true, times: 1 });
    await confirm(phone, 'Restart');
    // The read before the action is still pending when the app is frozen. On waking, the tap is 31
    // seconds old, and the action has to fail instead of being carried out.
    phone.toBackground({ isFrozen: true });
    phone.letTimePass(31_000, { isAsleep: true });
    phone.toForeground();
    await phone.find('alert', /error occurred while trying to restart/);
    expect(cloud.seen(ACT)).toEqual([]);

    // Without an answer, the user decides.
    const slow = cloud.disturb(READ, { hold: true });
    await confirm(phone, 'Start');
    // The read is still held here, so the Start goes out without knowing the current state.
    await phone.waitLongFor('the action', () => cloud.seen(ACT).length === 1);
    slow.lift();
    await phone.waitLongFor('the end', () => phone.query('text', 'RUNNING'));

    // Who has gone back reads it on the list, whose row agrees. By now, no answer can be from before the Start.
    phone.letTimePass(60_000);
    const late = cloud.disturb(READ, { hold: true });
    await confirm(phone, 'Restart');
    await phone.find('text', 'PROCESSING...');
    await goBack(phone);
    await phone.find('button', 'Resource api-gateway');
    // The instance is stopped before the held read is answered, so that read brings the refusal to
    // a user who is already on the list.
    own.setState(instance, 'STOPPED');
    late.lift();
    await phone.find('alert', /^bastion: .*stopped in the meantime/);
    await phone.waitFor('the new state', () => stateInList(phone, 'bastion') === 'STOPPED');
  });

  test('a question closes when the database has been started, but keeps the typed name when a backup ends', async () => {
    const { phone, cloud, own } = await openList(os, 'VDW');
    const reading = 'GET /20160918/vantorDatabases/{id}';
    const database = own.get('VDW', 'finance-reports');
    own.setState(database, 'BACKUP_IN_PROGRESS');
    await phone.press('Resource finance-reports');
    await phone.press('Delete');
    await phone.fill('finance-reports');
    const { length } = cloud.seen(reading);
    // Nor does a single refusal close it.
    cloud.disturb(reading, { status: 403, times: 1 });
    returnAfter(phone, HOUR_MS, () => own.setState(database, 'AVAILABLE'));
    // The first new read gets the 403, the second brings AVAILABLE. With at least two reads, the
    // dialog has lived through both.
    await phone.waitLongFor('the page to load', () => cloud.seen(reading).length > length + 1);
    // Delete is enabled only with the right name in the field, so this shows that the typed text
    // has survived.
    expect(isDisabled(await phone.find('button', 'Delete'))).toBe(false);
    await phone.press('Cancel');
    await phone.find('text', 'AVAILABLE');

    returnAfter(phone, HOUR_MS, () => own.setState(database, 'STOPPED'));
    await phone.find('text', 'STOPPED');
    await phone.press('Delete');
    await phone.fill('finance-reports');
    // Someone has started the stopped database, which closes the question, while the end of a
    // backup left it open.
    returnAfter(phone, HOUR_MS, () => own.setState(database, 'AVAILABLE'));
    await phone.waitFor('the question to close', () => !phone.query('button', 'Cancel'));
  });

  test('in a long outage, a details page says that it is old, and keeps an open question', async () => {
    const { phone, cloud } = await openList(os, 'VDW');
    const reading = 'GET /20160918/vantorDatabases/{id}';
    await phone.press('Resource finance-reports');
    await phone.find('text', 'STOPPED');
    const outage = cloud.disturb(reading, { cut: true });
    returnAfter(phone, 12 * HOUR_MS, () => {});
    await phone.waitLongFor('the message', () => phone.query('alert', /Error loading/));
    await phone.find('text', 'STOPPED');
    await phone.press('Delete');
    await phone.fill('finance-reports');
    // Reads go on and keep failing during these two minutes, and none of them may close the dialog
    // or empty its field.
    expect(await requestsWithin(phone, cloud, reading, 120_000)).toBeGreaterThan(2);
    expect(isDisabled(await phone.find('button', 'Delete'))).toBe(false);
    await phone.press('Cancel');
    outage.lift();
  });

  test('a details page recovers from a failed pull, which is answered even after a glance at another app', async () => {
    const { phone, cloud } = await openInstance(os, 'bastion');
    const outage = cloud.disturb(READ, { hold: true, cut: true });
    const { length } = cloud.seen(READ);
    await phone.pullToRefresh();
    await phone.waitFor('the request', () => cloud.seen(READ).length > length);
    returnAfter(phone, 2000, () => {});
    outage.lift();
    // Loses the next read as well, so that the pull ends in a visible failure. The read after that
    // is answered, and the page recovers without another pull.
    cloud.disturb(READ, { cut: true, times: 1 });
    await phone.see('Error loading compute resource.');
    await phone.waitLongFor('the page', () => phone.query('text', 'RUNNING'));
  });

  test('a list that gets no answer says so after one attempt', async () => {
    const cloud = newCloud();
    cloud.disturb(LIST, { hold: true });
    const { phone } = await openList(os, 'Compute', cloud);
    await phone.waitLongFor('the failure', () => phone.shows('Error loading resource list.'));
    // A request that is never answered isn't repeated, unlike a throttled one, so the user doesn't
    // wait for several timeouts in a row.
    expect(cloud.seen(LIST)).toHaveLength(1);
  });
});
