import type { Cloud } from 'local-cloud/cloud';
import { type Person, people, person } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { compartment, tenancies } from 'local-cloud/services/tenancy';
import { signOnAs } from 'local-cloud/signOnAs';
import { storedAccounts } from 'local-cloud/storedAccounts';
import { SDKAuthProvider } from 'src/auth';
import { createSessionCache, isKeyGone } from 'src/data';
import { AUTH_PERSISTENCE_DIALOG, AUTH_SECURE_STORE } from 'src/foundation/constants';
import { getData, storeData } from 'src/foundation/storage';
import { store } from 'src/foundation/store';
import { getUserInfo, storeUserInfo } from 'src/foundation/userInfo';
import { keyValueStore } from 'src/platform/keyValueStore';
import { vault } from 'src/platform/vault';
import { type SessionState, startSession } from './sessionLoad';

const regionsRequest = 'GET /20160918/tenancies/*';
const compartmentsRequest = 'GET /20160918/compartments';
const keysRequest = 'GET /20160918/users/{user}/apiKeys';
const tom = 'kyrid1.user.tom';

let cloud: Cloud;
let cleanups: (() => void)[];
beforeEach(async () => {
  cloud = newCloud();
  cleanups = [];
  jest.spyOn(console, 'error').mockImplementation();
  for (const key of await keyValueStore.getAllKeys()) await keyValueStore.removeItem(key);
  await vault.reset(AUTH_SECURE_STORE);
  SDKAuthProvider.clearTokens();
  SDKAuthProvider.setKeySession(false);
  await signOnAs(cloud, 'tom');
});
afterEach(async () => {
  for (const cancel of cleanups) cancel();
  // Hold further requests, and let the handlers of finished ones run.
  cloud.disturb('/*', { hold: true });
  for (let tick = 0; tick < 10; tick++) await new Promise((resolve) => setImmediate(resolve));
  jest.restoreAllMocks();
});

/** Starts a session and records its state updates, and whether it may offer automatic sign-in. */
function start() {
  const state: Partial<SessionState> & { offer?: 'allowed' | 'refused' } = {};
  const cache = createSessionCache();
  const cancel = startSession(
    cache,
    (change) => Object.assign(state, change),
    (mayOffer) => Object.assign(state, { offer: mayOffer ? 'allowed' : 'refused' }),
  );
  cleanups.push(cancel);
  return { state, cancel, cache };
}

async function until(condition: () => unknown) {
  while (!condition()) await new Promise((resolve) => setImmediate(resolve));
}

const home = expect.anything();
const loaded = { loadingRegions: false, loadingCompartments: false, offer: 'allowed', home };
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

test('sends its requests in parallel, and restores the last region', async () => {
  tenancies(cloud).default.regions = ['FRA', 'SIN', 'opened-yesterday'];
  await storeData(tom, { activeRegion: { regionName: 'sg-sin-1', regionFlag: 7 }, shownAlarms: 1 });
  const held = [regionsRequest, compartmentsRequest, keysRequest].map((request) =>
    cloud.disturb(request, { hold: true }),
  );
  const { state } = start();
  await until(() => cloud.seen('identity.de-fra-1.kyr.example/*').length >= 3);
  for (const request of held) request.lift();
  await until(() => state.offer && state.loadingRegions === false && state.loadingCompartments === false);

  expect(state).toEqual(loaded);
  expect(state.home?.last.shownAlarms).toBe(1);
  expect(sections()).toEqual({
    regions: ['Germany (Frankfurt)', 'Singapore (Singapore)'],
    home: 'Germany (Frankfurt)',
    region: 'Singapore (Singapore)',
    compartments: ['harbour', 'archive', 'eu-frankfurt-1-production-shop-stock', 'production', 'sandbox'],
    compartment: 'harbour',
  });
  // The flag comes from the current assets, and the stored region survives storing the compartment.
  expect(store.getState().ActiveRegion?.activeRegion?.regionFlag).not.toBe(7);
  expect(await getUserInfo(tom)).toMatchObject({
    activeRegion: { regionName: 'sg-sin-1' },
    activeCompartment: { name: 'harbour' },
  });
  expect(SDKAuthProvider.getIsAnyActiveUser()).toBe(true);
  expect(store.getState().Timezone?.timezone).toBe('Local');
});

test('prefetches alarms for the stored region, or else the home region', async () => {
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

test('reads every page of compartments, and falls back to the tenancy when none is active', async () => {
  cloud.disturb(compartmentsRequest, { status: 429, times: 2 });
  tenancies(cloud).default.compartments = Array.from({ length: 1001 }, (_, index) =>
    compartment(`c${index}`),
  );
  const first = start();
  await until(() => first.state.loadingCompartments === false);
  expect(sections().compartments).toHaveLength(1002);

  const activeCompartment = { id: 'c7', name: 'c7' };
  await storeData(tom, { activeCompartment });
  tenancies(cloud).default.compartments = [compartment('gone', undefined, 'DELETED')];
  const second = start();
  await until(() => second.state.loadingCompartments === false);
  expect(sections()).toMatchObject({ compartments: ['harbour'], compartment: 'harbour' });
  expect((await getUserInfo(tom)).activeCompartment).toEqual(activeCompartment);
});

test.each([
  ['production', 'production'],
  ['legacy', 'harbour'],
])('the last compartment, %s, was renamed or deleted: the session opens in %s', async (last, name) => {
  const id = `kyrid1.compartment.${last}`;
  await storeData(tom, { activeCompartment: { id, name: 'sandbox', children: [{ id: 'child' }] } });
  const { state } = start();
  await until(() => state.loadingCompartments === false);
  const { activeCompartment } = store.getState().ActiveCompartment ?? {};
  expect(activeCompartment?.name).toBe(name);
  expect((await getUserInfo(tom)).activeCompartment).toEqual({ id: activeCompartment?.id, name });
});

test('a failed load never shows data of the previous user', async () => {
  const first = start();
  await until(() => first.state.offer && first.state.loadingRegions === false);
  cloud.disturb(regionsRequest, { status: 500 });
  cloud.disturb(compartmentsRequest, { body: '[{' });
  const second = start();
  await until(() => second.state.loadingRegions === false && second.state.offer);
  expect(second.state).toEqual(loaded);
  expect(sections()).toEqual({ regions: [], compartments: [] });
});

test('a request without a response times out, and late lists still fill the pickers', async () => {
  const held = cloud.disturb('identity.de-fra-1.kyr.example/*', { hold: true });
  jest.useFakeTimers({ doNotFake: ['Date', 'nextTick', 'queueMicrotask', 'setImmediate'] });
  const { state } = start();
  await until(() => cloud.seen('identity.de-fra-1.kyr.example/*').length >= 3);
  jest.advanceTimersByTime(15_000);
  jest.useRealTimers();
  await until(() => state.loadingRegions === false && state.offer);
  expect(state).toEqual(loaded);
  expect(sections()).toEqual({ regions: [], compartments: [] });
  held.lift();
  await until(() => sections().compartment && sections().region);
  expect(sections()).toMatchObject({ region: 'Germany (Frankfurt)', compartment: 'harbour' });
});

test('a cancelled or superseded session writes nothing', async () => {
  const held = cloud.disturb('identity.de-fra-1.kyr.example/*', { hold: true });
  const left = start();
  await until(() => cloud.seen('identity.de-fra-1.kyr.example/*').length >= 3);
  left.cancel();
  const superseded = start();
  await until(() => cloud.seen('identity.de-fra-1.kyr.example/*').length >= 6);
  tenancies(cloud).default.regions = ['SIN'];
  const newest = start();
  held.lift();
  await until(() => newest.state.loadingRegions === false && newest.state.loadingCompartments === false);
  expect([left.state, superseded.state]).toEqual([{ home }, { home }]);
  for (const { state } of [newest, superseded]) state.home?.remember({ hasCharges: state === newest.state });
  // Waits for the queue.
  await storeUserInfo(tom, {});
  expect((await getUserInfo(tom)).hasCharges).toBe(true);
});

test.each([
  ['tom', 0, {}, 'true', 'allowed'],
  ['tom', 2, {}, 'true', 'allowed'],
  ['tom', 3, {}, 'false', 'allowed'],
  ['tom', 3, { status: 404 }, 'true', 'refused'],
  ['tom', 3, { body: '[{' }, 'true', 'allowed'],
  ['amira', 3, { status: 404 }, 'true', 'allowed'],
])(
  'when %s has %i API keys, listed with %j, automatic sign-in is to be offered: %s, in this session: %s',
  async (name, count, fault, offered, offer) => {
    await signOnAs(cloud, name);
    cloud.disturb('GET /*piKeys', fault);
    const owner = people(cloud).find((someone) => someone.name === name);
    owner?.keys.push(...Array(count).fill({ id: '', fingerprint: '' }));
    const { state } = start();
    await until(() => state.offer);
    expect([await getData(AUTH_PERSISTENCE_DIALOG), state.offer]).toEqual([offered, offer]);
  },
);

async function signInWithKey() {
  const [owner] = people(cloud) as [Person];
  const { vault: kept, stored } = storedAccounts(owner);
  await vault.set(AUTH_SECURE_STORE, kept.secureStore.username, kept.secureStore.password);
  for (const [key, value] of Object.entries(stored)) await storeData(key, value);
  SDKAuthProvider.setKeySession(true);
  return owner;
}

test('a deleted key that the alarms prefetch detects first still shows the key failure dialog', async () => {
  const owner = await signInWithKey();
  const held = [regionsRequest, compartmentsRequest].map((request) => cloud.disturb(request, { hold: true }));
  owner.keys.length = 0;
  const { state, cache } = start();
  await until(() => isKeyGone(cache));
  for (const request of held) request.lift();
  await until(() => state.loadingRegions === false);
  expect(state.keyPairingFail).toBe(true);
});

test.each([
  ['is gone', true],
  ['is still registered', undefined],
])('after a 401, the device key %s', async (_, keyPairingFail) => {
  const owner = await signInWithKey();
  cloud.disturb(regionsRequest, { status: 401 });
  if (keyPairingFail) owner.keys.length = 0;
  const { state } = start();
  await until(() => state.loadingRegions === false);
  expect(state.keyPairingFail).toBe(keyPairingFail);
});

describe('with ten accounts stored', () => {
  const recordsOf = (first: string) =>
    JSON.stringify(
      [first, ...Array.from({ length: 9 }, (_, index) => `user${index}`)].map((user) => ({
        token: { user },
      })),
    );
  const storeRecords = (records: string) => vault.set(AUTH_SECURE_STORE, '[]', records);

  test('an eleventh user is rejected, and nothing is loaded', async () => {
    await storeRecords(recordsOf('somebody'));
    SDKAuthProvider.setIsAnyActiveUser(true);
    const { state } = start();
    await until(() => state.callSignout);
    expect(state).toEqual({ callSignout: true });
    expect(cloud.seen('identity.de-fra-1.kyr.example/*')).toEqual([]);
    expect(SDKAuthProvider.getIsAnyActiveUser()).toBe(false);
    const storageKeys = [
      'MaxAccountLimitReached',
      'MaxLimitAccountName',
      'LastTenantName',
      'LastIssuerRegion',
    ];
    expect(await Promise.all(storageKeys.map(getData))).toEqual(['true', 'true', '"harbour"', '"FRA"']);
  });

  test.each([
    ['the user is one of them', recordsOf(person('tom').id)],
    ['the account store is unreadable', '[{'],
  ])('the session opens when %s', async (_, records) => {
    await storeRecords(records);
    const { state } = start();
    await until(() => state.offer);
    expect(state.callSignout).toBeUndefined();
  });
});
