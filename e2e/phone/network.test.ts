import type { Cloud } from 'local-cloud/cloud';
import { newCloud } from 'local-cloud/services';
import { storedAccounts } from 'local-cloud/storedAccounts';
import type { OS } from './native/module';
import { openHome, openPhone, tomOf } from './openPhone';
import { fromDrawer } from './steps';

const PROBE = 'HEAD /';
const OFFLINE = /No internet connection/i;

function openWithKey(os: OS, cloud: Cloud) {
  return openPhone(os, { cloud, ...storedAccounts(tomOf(cloud)) });
}

test('a slow network at launch keeps the automatic sign-in', async () => {
  const cloud = newCloud();
  cloud.disturb(PROBE, { delay: 6000 });
  await openWithKey('ios', cloud).see('$412.08');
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
