import { waitFor } from '@testing-library/react-native';
import type { Cloud } from 'local-cloud/cloud';
import { directFetch } from 'local-cloud/directFetch';
import { newCloud } from 'local-cloud/services';
import { remoteConfig } from 'local-cloud/services/configuration';
import { AUTH_SECURE_STORE, EulaAccepted } from 'src/foundation/constants';
import { packageManifest } from 'src/foundation/settings';
import { store } from 'src/foundation/store';
import { keyValueStore } from 'src/platform/keyValueStore';
import { vault } from 'src/platform/vault';
import { type LaunchCheckResults, runLaunchChecks } from './launchChecks';

let cloud: Cloud;
beforeEach(async () => {
  cloud = newCloud();
  globalThis.fetch = directFetch(cloud);
  jest.spyOn(console, 'error').mockImplementation();
  await keyValueStore.setItem(EulaAccepted, 'true');
  await vault.set(AUTH_SECURE_STORE, '["jane","tom"]', '[{"token":{}},{"token":{}}]');
});
afterEach(() => jest.restoreAllMocks());

async function launch(): Promise<LaunchCheckResults> {
  const results: LaunchCheckResults = {};
  await runLaunchChecks((update) => Object.assign(results, update));
  return results;
}

const accountsAreKept = async () => (await vault.get(AUTH_SECURE_STORE)) !== null;

test('opens the accounts page, and deletes the accounts of an earlier install', async () => {
  expect(await launch()).toEqual({ showAccountsPage: true, updateRequired: false });

  await keyValueStore.setItem(EulaAccepted, 'false');
  expect(await launch()).toMatchObject({ showAccountsPage: false });
  expect(await accountsAreKept()).toBe(false);
});

test.each(['nothing', '{"broken', '{"activeRegion":{}}'])(
  'keeps the accounts when reading the licence entry returns %s',
  async (entry) => {
    if (entry === 'nothing') jest.spyOn(keyValueStore, 'getItem').mockRejectedValueOnce(new Error('locked'));
    else await keyValueStore.setItem(EulaAccepted, entry);
    expect(await launch()).toMatchObject({ showAccountsPage: true });
  },
);

test.each([
  ['key-value store', keyValueStore, 'getItem'],
  ['vault', vault, 'get'],
])('a %s that never answers neither blocks the launch nor costs the accounts', async (_, store, method) => {
  const read = jest.spyOn(store as typeof vault, method as 'get').mockReturnValue(new Promise(() => {}));
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  const launched = launch();
  await jest.advanceTimersByTimeAsync(5_000);
  jest.useRealTimers();
  expect(await launched).toMatchObject({ updateRequired: false });
  read.mockRestore();
  expect(await accountsAreKept()).toBe(true);
});

test('an unreadable account entry does not block the launch', async () => {
  await vault.set(AUTH_SECURE_STORE, '["jane"]', '[{');
  expect(await launch()).toEqual({ showAccountsPage: false, updateRequired: false });
  expect(await accountsAreKept()).toBe(true);
});

test('requires an update when this platform lists the running version as unsupported', async () => {
  const { unsupportedVersions } = remoteConfig(cloud);
  unsupportedVersions['android-unsupported-versions'] = [packageManifest.version];
  unsupportedVersions['ios-unsupported-versions'] = [`${packageManifest.version} `];
  expect(await launch()).toMatchObject({ updateRequired: false });
  unsupportedVersions['ios-unsupported-versions'].push(packageManifest.version);
  expect(await launch()).toMatchObject({ updateRequired: true });

  const asText = JSON.stringify({ 'ios-unsupported-versions': `${packageManifest.version}0` });
  cloud.disturb('/prod/unsupported-versions.json', { body: asText });
  expect(await launch()).toMatchObject({ updateRequired: false });
});

test('applies one configuration document when the other fails', async () => {
  remoteConfig(cloud).featureFlags = { pollingDuration: 1 };
  cloud.disturb('/prod/unsupported-versions.json', { body: '[{' });
  expect(await launch()).toEqual({ showAccountsPage: true });
  expect(store.getState().FeatureFlags).toMatchObject({ pollingDuration: 1 });

  cloud.disturb('/prod/featureflags.json', { status: 503 });
  await launch();
  expect(cloud.seen('/prod/featureflags.json')).toHaveLength(4);
});

test('the launch goes on after five seconds, and late configuration documents still count', async () => {
  jest.useFakeTimers({ doNotFake: ['nextTick', 'setImmediate', 'queueMicrotask'] });
  remoteConfig(cloud).featureFlags = { pollingDuration: 2 };
  const held = cloud.disturb('/prod/*', { hold: true });
  const onResult = jest.fn();
  let ended = false;
  const launched = runLaunchChecks(onResult).then(() => {
    ended = true;
  });
  await jest.advanceTimersByTimeAsync(4_900);
  expect(ended).toBe(false);
  await jest.advanceTimersByTimeAsync(200);
  await launched;
  jest.useRealTimers();
  expect(onResult.mock.calls).toEqual([[{ showAccountsPage: true }]]);

  held.lift();
  await waitFor(() => expect(onResult).toHaveBeenLastCalledWith({ updateRequired: false }));
  await waitFor(() => expect(store.getState().FeatureFlags).toMatchObject({ pollingDuration: 2 }));
});
