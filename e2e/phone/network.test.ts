import type { Cloud } from 'local-cloud/cloud';
import { people } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { remoteConfig } from 'local-cloud/services/configuration';
import { storedAccounts } from 'local-cloud/storedAccounts';
import { hosts, packageManifest } from 'src/foundation/settings';
import type { OS } from './native/module';
import { openHome, openPhone, tomOf } from './openPhone';
import { fromDrawer } from './steps';

const PROBE = 'HEAD /';
const OFFLINE = /No internet connection/i;

function openWithKey(os: OS, cloud: Cloud, owner = tomOf(cloud)) {
  return openPhone(os, { cloud, ...storedAccounts(owner) });
}

test('a slow network at launch keeps the automatic sign-in', async () => {
  const cloud = newCloud();
  cloud.disturb(PROBE, { delay: 6000 });
  await openWithKey('ios', cloud).see('$412.08');
});

test.each([{ cut: true }, { status: 429 }])(
  'one request for the keys of an identity domain that ends with %j keeps the automatic sign-in',
  async (fault) => {
    const cloud = newCloud();
    cloud.disturb('GET /admin/v1/MyApiKeys', { ...fault, times: 1 });
    const amira = people(cloud).find(({ name }) => name === 'amira');
    const phone = openWithKey('android', cloud, amira);
    await phone.waitLongFor('Home', () => phone.shows('Active Account : amira'));
  },
);

test("an outage's first failures are reported, and its further attempts are not", async () => {
  const cloud = newCloud();
  const phone = await openHome('android', { cloud });
  const reports = () =>
    cloud.seen(`POST ${hosts.telemetry}/v1/tracking-events`).filter(({ text }) => text.includes('"Error"'))
      .length;
  phone.toBackground();
  phone.letTimePass(12 * 3_600_000, { isAsleep: true });
  const requests = ['GET /20180401/alarmsStatus', 'GET /20180827/purchaseEntitlements'];
  const before = requests.map((request) => cloud.seen(request).length);
  const attempts = () =>
    Math.min(...requests.map((request, index) => cloud.seen(request).length - (before[index] ?? 0)));
  for (const request of requests) cloud.disturb(request, { cut: true });
  phone.toForeground();
  await phone.waitLongFor('the second attempts', () => attempts() === 2);
  const first = reports();
  expect(first).toBeGreaterThan(1);
  await phone.waitLongFor('many attempts', () => attempts() === 20);
  expect(reports()).toBe(first);
});

test('iOS: a phone call while the app checks its connection does not end the automatic sign-in', async () => {
  const cloud = newCloud();
  const probe = cloud.disturb(PROBE, { hold: true });
  const phone = openWithKey('ios', cloud);
  await phone.see('Signing you in.');
  phone.toBackground();
  phone.letTimePass(300_000);
  phone.toForeground();
  await new Promise((resolve) => setTimeout(resolve, 100));
  probe.lift();
  await phone.see('$412.08');
});

test('offline at launch, and "Sign In" works once the network is back', async () => {
  const cloud = newCloud();
  const outage = cloud.disturb(PROBE, { cut: true });
  const phone = openPhone('ios', { cloud });
  await phone.see(OFFLINE);
  outage.lift();
  await phone.press('OK');
  await phone.press('Sign In');
  await phone.find('button', 'I Agree');
});

test.each([hosts.configuration, hosts.signOn])(
  'the phone counts as online while %s is down',
  async (host) => {
    const cloud = newCloud();
    cloud.disturb(`HEAD ${host}/`, { cut: true });
    await openWithKey('ios', cloud).see('$412.08');
  },
);

test('a phone on USB, whose system knows of no connection, signs in', async () => {
  const phone = openWithKey('android', newCloud());
  phone.native.network.setConnectionType('none');
  await phone.see('$412.08');
});

test('a phone that loses its connection shows a spinner while it checks, and refuses to sign out', async () => {
  const phone = await openHome('android');
  const probe = phone.cloud.disturb(PROBE, { hold: true, cut: true });
  phone.native.network.setConnectionType('none');
  await fromDrawer(phone, 'Sign Out');
  await phone.press('Yes, sign out');
  await phone.find('progressbar', /Loading/);
  probe.lift();
  await phone.see(OFFLINE);
});

test('an app that is older than the home region says so, and sends nothing to a host without a region', async () => {
  const cloud = newCloud();
  tomOf(cloud).region = 'XXX';
  const phone = openPhone('android', { cloud });
  await phone.press('Sign In');
  await phone.press('I Agree');
  await phone.followLink('tom');
  await phone.see('Region not supported');
  await phone.press('OK');
  await phone.see(/Unable to display alarm data/);
  await phone.find('menu', /Selected Region : XXX/);
  expect(phone.shows(/did not open correctly/)).toBe(false);
});

test('a session that opens without the configuration asks for it again', async () => {
  const cloud = newCloud();
  remoteConfig(cloud).unsupportedVersions['android-unsupported-versions'].push(packageManifest.version);
  // As often as the launch tries.
  cloud.disturb('/prod/unsupported-versions.json', { cut: true, times: 3 });
  await openWithKey('android', cloud).find('button', 'Update');
});

test('a second press on "Sign Out" while the phone checks its connection does not sign out twice', async () => {
  const phone = openPhone('android');
  await phone.press('Sign In');
  await phone.press('I Agree');
  await phone.followLink('tom');
  await phone.press('No');
  await phone.see('$412.08');
  // An earlier check counts for a minute.
  phone.letTimePass(60_000);
  const probe = phone.cloud.disturb(PROBE, { hold: true });
  await fromDrawer(phone, 'Sign Out');
  await phone.press('Sign Out');
  probe.lift();
  await phone.find('button', 'Sign In');
  expect(phone.cloud.seen('GET /v1/logout')).toHaveLength(1);
});
