import type { Cloud } from 'local-cloud/cloud';
import { keptAccounts } from 'local-cloud/keptAccounts';
import { type Person, people, person } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { compartment, tenancies } from 'local-cloud/services/tenancy';
import { signOnAs } from 'local-cloud/signOnAs';
import { SDKAuthProvider } from 'src/auth';
import { createSessionCache, isKeyGone } from 'src/data';
import { AUTH_PERSISTENCE_DIALOG, AUTH_SECURE_STORE } from 'src/foundation/constants';
import { getData, storeData } from 'src/foundation/storage';
import { store } from 'src/foundation/store';
import { getUserInfo } from 'src/foundation/userInfo';
import { keyValueStore } from 'src/platform/keyValueStore';
import { vault } from 'src/platform/vault';
import { type SessionState, startSession } from './sessionLoad';

const regionsOf = 'GET /20160918/tenancies/*';
const compartmentsOf = 'GET /20160918/compartments';
const keysOf = 'GET /20160918/users/{user}/apiKeys';
const tom = 'kyrid1.user.tom';

let cloud: Cloud;
let ends: (() => void)[];
beforeEach(async () => {
  cloud = newCloud();
  ends = [];
  jest.spyOn(console, 'error').mockImplementation();
  for (const key of await keyValueStore.getAllKeys()) await keyValueStore.removeItem(key);
  await vault.reset(AUTH_SECURE_STORE);
  SDKAuthProvider.clearTokens();
  SDKAuthProvider.setKeySession(false);
  await signOnAs(cloud, 'tom');
});
afterEach(async () => {
  for (const end of ends) end();
  // Whatever still asks gets no answer, and what was answered comes to its end.
  cloud.disturb('/*', { hold: true });
  for (let turn = 0; turn < 10; turn++) await new Promise((resolve) => setImmediate(resolve));
  jest.restoreAllMocks();
});

/** A session root: what it would show, and whether the offer of automatic sign-in is decided. */
function start() {
  const shown: Partial<SessionState> & { offer?: boolean } = {};
  const cache = createSessionCache();
  const end = startSession(
    cache,
    (change) => Object.assign(shown, change),
    () => Object.assign(shown, { offer: true }),
  );
  ends.push(end);
  return { shown, end, cache };
}

async function until(holds: () => unknown) {
  while (!holds()) await new Promise((resolve) => setImmediate(resolve));
}

const loaded = { loadingRegions: false, loadingCompartments: false, offer: true };
const sections = () => {
  const { RegionsSubscribed, ActiveRegion, CompartmentList, ActiveCompartment } = store.getState();
  return {
    regions: RegionsSubscribed?.regions.map(({ friendlyName }) => friendlyName),
    home: RegionsSubscribed?.homeRegion?.friendlyName,
    region: ActiveRegion?.activeRegion?.friendlyName,
    compartments: CompartmentList?.compartmentItems.map(({ name }) => name),
    compartment: ActiveCompartment?.activeCompartment?.name,
  };
};

test('asks for everything at once, and starts where the user left off', async () => {
  tenancies(cloud).default.regions = ['FRA', 'SIN', 'opened-yesterday'];
  await storeData(tom, { activeRegion: { regionName: 'sg-sin-1', regionFlag: 7 } });
  const held = [regionsOf, compartmentsOf, keysOf].map((request) => cloud.disturb(request, { hold: true }));
  const { shown } = start();
  await until(() => cloud.seen('identity.de-fra-1.kyr.example/*').length >= 3);
  for (const request of held) request.lift();
  await until(() => shown.offer && shown.loadingRegions === false && shown.loadingCompartments === false);

  expect(shown).toEqual(loaded);
  expect(sections()).toEqual({
    regions: ['Germany (Frankfurt)', 'Singapore (Singapore)'],
    home: 'Germany (Frankfurt)',
    region: 'Singapore (Singapore)',
    compartments: ['harbour', 'archive', 'production', 'sandbox'],
    compartment: 'harbour',
  });
  // The region is drawn from today's pictures, and the stored choice stays beside the new one.
  expect(store.getState().ActiveRegion?.activeRegion?.regionFlag).not.toBe(7);
  expect(await getUserInfo(tom)).toMatchObject({
    activeRegion: { regionName: 'sg-sin-1' },
    activeCompartment: { name: 'harbour' },
  });
  expect(SDKAuthProvider.getIsAnyActiveUser()).toBe(true);
  expect(store.getState().Timezone?.timezone).toBe('Local');
});

test('asks for the alarms at once: where the user left off, else at home', async () => {
  cloud.disturb('identity.de-fra-1.kyr.example/*', { hold: true });
  start();
  await until(() => cloud.seen('GET monitoring.de-fra-1.kyr.example/*').length === 1);
  await storeData(tom, {
    activeRegion: { regionName: 'sg-sin-1' },
    activeCompartment: { id: 'c', name: 'c' },
  });
  start();
  await until(() => cloud.seen('GET monitoring.sg-sin-1.kyr.example/*').length === 1);
});

test('reads every page of compartments, and makes do with the tenancy when none is active', async () => {
  tenancies(cloud).default.compartments = Array.from({ length: 1001 }, (_, index) =>
    compartment(`c${index}`),
  );
  const first = start();
  await until(() => first.shown.loadingCompartments === false);
  expect(sections().compartments).toHaveLength(1002);

  tenancies(cloud).default.compartments = [compartment('gone', undefined, 'DELETED')];
  const second = start();
  await until(() => second.shown.loadingCompartments === false);
  expect(sections()).toMatchObject({ compartments: ['harbour'], compartment: 'harbour' });
});

test('a failed load never shows what the former user had', async () => {
  const first = start();
  await until(() => first.shown.offer && first.shown.loadingRegions === false);
  cloud.disturb(regionsOf, { status: 500 });
  cloud.disturb(compartmentsOf, { body: '[{' });
  const second = start();
  await until(() => second.shown.loadingRegions === false && second.shown.offer);
  expect(second.shown).toEqual(loaded);
  expect(sections()).toEqual({ regions: [], compartments: [] });
});

test('a service that never answers keeps nobody waiting', async () => {
  cloud.disturb('identity.de-fra-1.kyr.example/*', { hold: true });
  jest.useFakeTimers({ doNotFake: ['Date', 'nextTick', 'queueMicrotask', 'setImmediate'] });
  const { shown } = start();
  await until(() => cloud.seen('identity.de-fra-1.kyr.example/*').length >= 3);
  jest.advanceTimersByTime(15_000);
  jest.useRealTimers();
  await until(() => shown.loadingRegions === false && shown.offer);
  expect(shown).toEqual(loaded);
});

test('a session that was left or superseded writes nothing', async () => {
  const held = cloud.disturb('identity.de-fra-1.kyr.example/*', { hold: true });
  const left = start();
  await until(() => cloud.seen('identity.de-fra-1.kyr.example/*').length >= 3);
  left.end();
  const superseded = start();
  await until(() => cloud.seen('identity.de-fra-1.kyr.example/*').length >= 6);
  tenancies(cloud).default.regions = ['SIN'];
  const newest = start();
  held.lift();
  await until(() => newest.shown.loadingRegions === false && newest.shown.loadingCompartments === false);
  expect([left.shown, superseded.shown]).toEqual([{}, {}]);
});

test.each([
  [0, 'true'],
  [2, 'true'],
  [3, 'false'],
])('with %i API keys, automatic sign-in may be offered: %s', async (count, offered) => {
  const [owner] = people(cloud);
  owner?.keys.push(...Array(count).fill({ id: '', fingerprint: '' }));
  const { shown } = start();
  await until(() => shown.offer);
  expect(await getData(AUTH_PERSISTENCE_DIALOG)).toBe(offered);
});

async function signInWithKey() {
  const [owner] = people(cloud) as [Person];
  const { vault: kept, stored } = keptAccounts(owner);
  await vault.set(AUTH_SECURE_STORE, kept.secureStore.username, kept.secureStore.password);
  for (const [key, value] of Object.entries(stored)) await storeData(key, value);
  SDKAuthProvider.setKeySession(true);
  return owner;
}

test('a lost key that the early alarms request notices first still brings the dialog', async () => {
  const owner = await signInWithKey();
  const held = [regionsOf, compartmentsOf].map((request) => cloud.disturb(request, { hold: true }));
  owner.keys.length = 0;
  const { shown, cache } = start();
  await until(() => isKeyGone(cache));
  for (const request of held) request.lift();
  await until(() => shown.loadingRegions === false);
  expect(shown.keyPairingFail).toBe(true);
});

test.each([
  ['is gone', true],
  ['is still registered', undefined],
])('after a refused signature, the device key %s', async (_, keyPairingFail) => {
  const owner = await signInWithKey();
  cloud.disturb(regionsOf, { status: 401 });
  if (keyPairingFail) owner.keys.length = 0;
  const { shown } = start();
  await until(() => shown.loadingRegions === false);
  expect(shown.keyPairingFail).toBe(keyPairingFail);
});

describe('with ten accounts stored', () => {
  const ids = (first: string) => [first, ...Array.from({ length: 9 }, (_, index) => `user${index}`)];
  const keep = (usernames: string) => vault.set(AUTH_SECURE_STORE, usernames, '[]');

  test('another one is not let in, and nothing is loaded for it', async () => {
    await keep(JSON.stringify(ids('somebody')));
    SDKAuthProvider.setIsAnyActiveUser(true);
    const { shown } = start();
    await until(() => shown.callSignout);
    expect(shown).toEqual({ callSignout: true });
    expect(cloud.seen('identity.de-fra-1.kyr.example/*')).toEqual([]);
    expect(SDKAuthProvider.getIsAnyActiveUser()).toBe(false);
    const marks = ['MaxAccountLimitReached', 'MaxLimitAccountName', 'LastTenantName', 'LastIssuerRegion'];
    expect(await Promise.all(marks.map(getData))).toEqual(['true', 'true', '"harbour"', '"FRA"']);
  });

  test.each([
    ['one of them is', JSON.stringify(ids(person('tom').id))],
    ['an unreadable store keeps nobody out:', '["jane'],
  ])('%s let in', async (_, usernames) => {
    await keep(usernames);
    const { shown } = start();
    await until(() => shown.offer);
    expect(shown.callSignout).toBeUndefined();
  });
});
