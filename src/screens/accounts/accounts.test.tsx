import { NavigationContext } from '@react-navigation/native';
import { render, screen, waitFor } from '@testing-library/react-native';
import type { Cloud } from 'local-cloud/cloud';
import { directFetch } from 'local-cloud/directFetch';
import { type Person, people } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { signOnAs } from 'local-cloud/signOnAs';
import { storedAccounts } from 'local-cloud/storedAccounts';
import { AppState } from 'react-native';
import { Provider } from 'react-redux';
import {
  fetchTokenDetails,
  getCredentialsFromKeyStore,
  rememberAccount,
  SDKAuthProvider,
  SDKHttpClient,
} from 'src/auth';
import { type AppNavigation, NavigatorsProvider } from 'src/components/navigators';
import { PageVisit } from 'src/foundation/constants';
import { store } from 'src/foundation/store';
import type { AccountRecord } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { keyValueStore } from 'src/platform/keyValueStore';
import { vault } from 'src/platform/vault';
import {
  connectTelemetry,
  MetricsClient,
  measureAndEmit,
  purgeMetrics,
  type TelemetryClient,
} from 'src/telemetry';
import { AccountsPage } from './AccountsPage';
import { accountList } from './accountList';
import { switchAccount } from './flows';

const record = (user: string, name: string): AccountRecord => ({
  token: { user, name },
  authAccountType: 'Pelm',
});

test('the active account comes first, and no user is listed twice', () => {
  const records = [record('a', 'ann'), record('b', 'bob'), record('a', 'ann again'), record('c', 'cy')];
  expect(accountList(records, { user: 'c' }).map(({ name }) => name)).toEqual(['cy', 'ann', 'bob']);
  expect(accountList(records).map(({ isActiveAccount }) => isActiveAccount)).toEqual([false, false, false]);
});

test('unreadable accounts are kept, and the page stays open', async () => {
  await keyValueStore.setItem('AvoidLaunchPages', '{"broken');
  await vault.set('secureStore', '[', '[');
  jest.spyOn(console, 'error').mockImplementation(() => {});
  const navigation = {
    reset: jest.fn(),
    isFocused: () => true,
    addListener: () => () => {},
  } as unknown as AppNavigation;
  const listeners = jest.spyOn(AppState, 'addEventListener');
  render(
    <Provider store={store}>
      <NavigatorsProvider value={{ LaunchNavigator: () => null, RootNavigator: () => null }}>
        <NavigationContext.Provider value={navigation}>
          <AccountsPage navigation={navigation} />
        </NavigationContext.Provider>
      </NavigatorsProvider>
    </Provider>,
  );
  await screen.findByText('You do not have any accounts listed.');
  for (const [, listener] of listeners.mock.calls) listener('active');
  expect(navigation.reset).not.toHaveBeenCalled();
  expect(await vault.get('secureStore')).not.toBeNull();
});

describe('switching', () => {
  let cloud: Cloud;
  let records: AccountRecord[];

  beforeEach(async () => {
    cloud = newCloud();
    const [tom, amira] = people(cloud) as [Person, Person];
    globalThis.fetch = directFetch(cloud);
    const { username, password } = storedAccounts(tom, amira).vault.secureStore;
    await vault.set('secureStore', username, password);
    await rememberAccount({ user: 'kyrid1.user.noor', name: 'noor' });
    records = (await getCredentialsFromKeyStore()).passwords;
    SDKAuthProvider.clearTokens();
    SDKAuthProvider.setKeySession(false);
  });

  // Skips the delay before the key check.
  beforeAll(() => {
    const { setTimeout } = globalThis;
    jest
      .spyOn(globalThis, 'setTimeout')
      .mockImplementation(((callback: () => void, delay: number, ...rest: []) =>
        setTimeout(callback, delay === 3000 ? 0 : delay, ...rest)) as typeof setTimeout);
  });
  afterAll(() => jest.restoreAllMocks());

  const begin = {
    'outside the app': async () => {},
    'in a browser session': () => signOnAs(cloud, 'noor'),
    'in a key session': () => SDKAuthProvider.getInstance(records[0]),
  };

  test.each([
    ['noor', 'outside the app', 'Signout', false],
    ['noor', 'in a key session', 'Unpair', false],
    ['amira', 'outside the app', 'Unpair', true],
    ['amira', 'in a browser session', 'Signout', true],
    ['amira', 'in a key session', 'Unpair', true],
  ] as const)(
    'to %s %s goes through %s; opens the session directly: %s',
    async (name, from, route, opensSession) => {
      await begin[from]();
      const target = records.find(({ token }) => token.name === name) as AccountRecord;
      const next = await switchAccount(target, from !== 'outside the app', () => {});
      expect(next).toEqual(opensSession ? { route, switchToRootNav: true } : { route });
      if (opensSession) expect(userIdOf(await fetchTokenDetails())).toBe('kyrid1.user.amira');
    },
  );

  test('who may not delete an old key is signed in with it', async () => {
    cloud.disturb('DELETE /admin/*', { status: 403 });
    const target = { ...(records[1] as AccountRecord), timestamp: 1 };
    expect(await switchAccount(target, false, () => {})).toEqual({ route: 'Unpair', switchToRootNav: true });
  });

  test("the previous user's queued metrics are not sent as the next user", async () => {
    // Earlier tests have created the client, which reads the flag only once.
    const metrics = MetricsClient.getInstance() as unknown as { telemetryClient: TelemetryClient };
    jest.replaceProperty(metrics.telemetryClient, 'enableBatchTelemetry', true);
    connectTelemetry({
      signedFetch: () => SDKHttpClient.getInstance().getFetchApi(),
      fetchTokenDetails,
      getToken: fetchTokenDetails,
      getKeySession: SDKAuthProvider.getKeySession,
    });
    await begin['in a key session']();
    measureAndEmit('VISIT', PageVisit);
    await switchAccount(records[1] as AccountRecord, true, () => {});
    purgeMetrics();
    const visit = await waitFor(() => {
      const request = cloud.seen('POST /v1/metrics').find(({ text }) => text.includes('VISIT'));
      expect(request).toBeDefined();
      return request;
    });
    expect(visit?.signer).toBe('kyrid1.user.tom by key');
  });
});
