import { generateKeyPairSync } from 'node:crypto';
import { NavigationContext } from '@react-navigation/native';
import { act, configure, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import type { Cloud } from 'local-cloud/cloud';
import { addKey, type Person, people, person } from 'local-cloud/people';
import { newCloud } from 'local-cloud/services';
import { remoteConfig } from 'local-cloud/services/configuration';
import { signOnAs } from 'local-cloud/signOnAs';
import { AppState, BackHandler, Linking } from 'react-native';
import { getCredentialsFromKeyStore, PelmAuthenticator, rememberAccount, SDKAuthProvider } from 'src/auth';
import type { AppNavigation } from 'src/components/navigators';
import { SessionContext } from 'src/components/session';
import { sessionWrapper } from 'src/data/testSession';
import { AUTH_PERSISTENCE_DIALOG, AUTH_SECURE_STORE } from 'src/foundation/constants';
import {
  accountsAuthReducer,
  alarmsReducer,
  featureFlagsReducer,
  regionsReducer,
} from 'src/foundation/reducers';
import { getData } from 'src/foundation/storage';
import { addStoreSection, store } from 'src/foundation/store';
import type { HomeRecord } from 'src/foundation/types';
import { keyValueStore } from 'src/platform/keyValueStore';
import { fetchNetworkState } from 'src/platform/network';
import { vault } from 'src/platform/vault';
import { HomeScreen } from './HomeScreen';

jest.mock('src/platform/network', () => ({ fetchNetworkState: jest.fn() }));

const entitlements = 'GET /20180827/purchaseEntitlements';

let cloud: Cloud;
beforeEach(async () => {
  jest.spyOn(console, 'error').mockImplementation();
  jest.mocked(fetchNetworkState).mockResolvedValue({ isConnected: true, isInternetReachable: true });
  for (const key of await keyValueStore.getAllKeys()) await keyValueStore.removeItem(key);
  await vault.reset(AUTH_SECURE_STORE);
  SDKAuthProvider.clearTokens();
  cloud = newCloud();
  await signOnAs(cloud, 'tom');
  addStoreSection('AlarmsReducer', alarmsReducer);
  addStoreSection('Caller', accountsAuthReducer);
  addStoreSection('FeatureFlags', featureFlagsReducer);
  addStoreSection('ActiveRegion', regionsReducer);
  selectRegion('de-fra-1');
});

const selectRegion = (regionName: string) =>
  store.dispatch({ type: 'ActiveRegion', payload: { activeRegion: { regionName } } });

// Key generation is slow on a busy machine, and a card shows its failure only after the second attempt, 3 s later.
configure({ asyncUtilTimeout: 15_000 });

const rsa = {
  modulusLength: 1024,
  publicKeyEncoding: { type: 'spki', format: 'pem' },
  privateKeyEncoding: { type: 'pkcs8', format: 'pem' },
} as const;

const navigation = {
  isFocused: () => true,
  addListener: () => () => {},
  navigate: jest.fn(),
  reset: jest.fn(),
} as unknown as AppNavigation;

const remember = jest.fn();

/** `last` is what Home showed before. */
const open = (last: HomeRecord = {}) =>
  render(
    <SessionContext
      value={{
        mayOfferAutomaticSignIn: Promise.resolve(true),
        isCovered: false,
        home: { last, remember },
      }}
    >
      <NavigationContext.Provider value={navigation}>
        <HomeScreen navigation={navigation} />
      </NavigationContext.Provider>
    </SessionContext>,
    { wrapper: sessionWrapper() },
  );
const press = async (name: string) => fireEvent.press(await screen.findByRole('button', { name }));

test('a new user is asked about automatic sign-in once, and billing waits for the answer', async () => {
  const { unmount } = open();
  await screen.findByText('Yes, enable');
  expect(cloud.seen(entitlements)).toHaveLength(0);
  await press('No');
  await screen.findByText('Current charges');
  expect(cloud.seen(entitlements)).toHaveLength(1);
  const { usernames, passwords } = await getCredentialsFromKeyStore();
  expect([usernames, passwords.map(({ authAccountType }) => authAccountType)]).toEqual([
    ['kyrid1.user.tom'],
    ['Pelm'],
  ]);
  unmount();

  open();
  await screen.findByText('Current charges');
  expect(screen.queryByText('Yes, enable')).toBeNull();
  expect(cloud.seen(entitlements)).toHaveLength(2);
});

test.each([
  ['the key is created', 0, undefined, /successfully enabled/],
  ['the key limit is reached', 3, undefined, /reached your key limit/],
  ['the service refuses it', 0, 500, /isn’t available yet/],
])('automatic sign-in is accepted and %s', async (_, keys, status, message) => {
  const [tom] = people(cloud);
  for (let made = 0; made < keys; made++) addKey(tom as Person, generateKeyPairSync('rsa', rsa).publicKey);
  if (status) cloud.disturb('POST /20160918/users/*', { status });
  open();
  await press('Yes, enable');
  await screen.findByText(message);
  await screen.findByText('Current charges');
  expect(await getData(AUTH_PERSISTENCE_DIALOG)).toBe('false');
});

test('a token without a name shows no active account', async () => {
  people(cloud).push(person('', { id: 'kyrid1.user.nameless' }));
  await signOnAs(cloud, '');
  await rememberAccount({ user: 'kyrid1.user.nameless' });
  open();
  await screen.findByText('Current charges');
  expect(screen.queryByRole('button', { name: 'Accounts Shortcut' })).toBeNull();
});

test('entitlements come from the active region, and usage from the home region', async () => {
  selectRegion('us-iad-1');
  await rememberAccount({ user: 'kyrid1.user.tom' });
  open();
  await screen.findByText('Current charges');
  expect(cloud.seen(entitlements)[0]?.url.host).toContain('us-iad-1');
  expect(cloud.seen('GET /20190111/usageRecords')[0]?.url.host).toContain('de-fra-1');
});

test('adding an account that is already stored shows a toast with its name', async () => {
  await rememberAccount({ user: 'kyrid1.user.tom', sub: 'kyrid1.user.tom' });
  store.dispatch({ type: 'Caller', payload: { caller: 'AddAccount' } });
  open();
  await screen.findByText(/The account tom is already in your accounts list/);
  expect(store.getState().Caller?.caller).toBe('');
});

test('the back button asks for confirmation, and does not sign out while offline', async () => {
  const listen = jest.spyOn(BackHandler, 'addEventListener');
  await rememberAccount({ user: 'kyrid1.user.tom' });
  open();
  await screen.findByText('Current charges');
  const back = () => act(() => expect(listen.mock.lastCall?.[1]({} as never)).toBe(true));

  jest.mocked(fetchNetworkState).mockResolvedValue({ isConnected: false, isInternetReachable: false });
  back();
  await press('Yes');
  await screen.findByText('No internet connection');
  await press('OK');
  expect(navigation.reset).not.toHaveBeenCalled();

  jest.mocked(fetchNetworkState).mockResolvedValue({ isConnected: true, isInternetReachable: true });
  back();
  await press('Yes');
  await waitFor(() =>
    expect(navigation.reset).toHaveBeenCalledWith({ index: 0, routes: [{ name: 'Signout' }] }),
  );
});

test('a token that expired in the background replaces the screen with the session timeout', async () => {
  // Without the listeners of earlier tests, whose toasts would start their timers again.
  const listen = jest.spyOn(AppState, 'addEventListener').mockClear();
  await rememberAccount({ user: 'kyrid1.user.tom' });
  open();
  await screen.findByText('Current charges');
  const returnToForeground = () =>
    act(() => {
      for (const [, listener] of listen.mock.calls) listener('active');
    });
  returnToForeground();
  screen.getByText('Current charges');
  jest.spyOn(PelmAuthenticator.getInstance(), 'isSecurityTokenAlive').mockReturnValue(false);
  // A key session doesn't depend on the token.
  SDKAuthProvider.setKeySession(true);
  returnToForeground();
  screen.getByText('Current charges');
  SDKAuthProvider.setKeySession(false);
  returnToForeground();
  screen.getByText('Session Timeout');
  expect(screen.queryByText('Current charges')).toBeNull();
});

test('announcements dismissed in quick succession stay dismissed', async () => {
  const announcement = (id: number, more = {}) => ({
    id,
    message: `News ${id}`,
    showBanner: 'true',
    ...more,
  });
  const { announcements } = remoteConfig(cloud);
  announcements.splice(0, 9, ...([1, 2, 3].map((id) => announcement(id)) as never[]));
  announcements.push(announcement(4, { showBanner: true }) as never);
  const { unmount } = open();
  await screen.findByText('News 3');
  expect(screen.queryByText('News 4')).toBeNull();
  for (const news of ['News 1', 'News 2']) fireEvent(screen.getByLabelText(news), 'accessibilityAction');
  await waitFor(async () => expect(await getData('announcementClosed')).toBe('[1,2]'));
  unmount();

  open();
  await screen.findByText('News 3');
  expect(screen.queryByText('News 1')).toBeNull();
});

test.each([
  ['https://status.example/today', 1],
  ['javascript:alert(1)', 0],
  ['intent://scan/#Intent;end', 0],
])('an announcement that links to %s is opened %i times, and a rejection is caught', async (link, times) => {
  const openURL = jest.spyOn(Linking, 'openURL').mockClear().mockRejectedValue(new Error('No browser.'));
  remoteConfig(cloud).announcements.push({ id: 9, message: 'News', showBanner: 'true', link } as never);
  open();
  fireEvent.press(await screen.findByLabelText('News'));
  expect(openURL).toHaveBeenCalledTimes(times);
});

const firing = { id: 'a', displayName: 'cpu', severity: 'ERROR', status: 'FIRING' };
const alarmList = ['GET /20180401/alarmsStatus', 'Unable to display alarm data.'] as const;
const usage = ['GET /20190111/usageRecords', 'Unable to display billing data.'] as const;
const news = ['/prod/announcements.json', 'Unable to display announcements.'] as const;
test.each([
  [null, ...alarmList],
  [[{ ...firing, status: undefined }], ...alarmList],
  [[{ ...firing, severity: undefined }], ...alarmList],
  [null, ...usage],
  [{}, ...usage],
  [[{ computedAmount: 'much' }], ...usage],
  [{ news: [] }, ...news],
  [{ announcements: [{ id: 1, message: { en: 'News' }, showBanner: 'true' }] }, ...news],
])('the response %j to %s fails that card alone', async (answer, request, failure) => {
  store.dispatch({ type: 'AddFeatureFlags', payload: { featureFlags: { showBillingError: true } } });
  await rememberAccount({ user: 'kyrid1.user.tom' });
  cloud.disturb(request, { body: JSON.stringify(answer) });
  open({ shownAnnouncements: 1 });
  await screen.findByText(failure);
  await screen.findByText(request === usage[0] ? /checkout-api/ : 'Current charges');
  expect(screen.getAllByText(/^Unable to display/)).toHaveLength(1);
});

const noCharges = 'Unable to display billing data.';
test.each([
  ['one refusal', [{ hasCharges: true }], { status: 404, times: 1 }, 'Current charges', 'token'],
  ['nulls', [{ hasCharges: false }], { body: 'null' }, 'Resources', 'token'],
  ['refusals', [{ hasCharges: false }], { status: 404 }, noCharges, 'token'],
  ['failures alone', [{ hasCharges: false }], { status: 500 }, 'Current billing cycle', 'token', {}],
  ['failures of charges that showed before', [], { status: 500 }, noCharges, 'token'],
  ['an expired sign-on', [], { status: 401 }, noCharges, 'expired token'],
  ['401s after which the key could not be checked', [], { status: 401 }, noCharges, 'key'],
])(
  'after %s, Home remembers of the charges: %j',
  async (_, remembered, fault, shown, credential, last = { hasCharges: true }) => {
    remember.mockClear();
    const isAlive = credential === 'token';
    jest.spyOn(PelmAuthenticator.getInstance(), 'isSecurityTokenAlive').mockReturnValue(isAlive);
    const getKeySession = jest.spyOn(SDKAuthProvider, 'getKeySession').mockReturnValue(credential === 'key');
    store.dispatch({ type: 'AddFeatureFlags', payload: { featureFlags: { showBillingError: true } } });
    await rememberAccount({ user: 'kyrid1.user.tom' });
    cloud.disturb(entitlements, fault);
    open(last);
    await screen.findByText(shown, {}, { timeout: 10_000 });
    await waitFor(() =>
      expect(remember.mock.calls.flat().filter((part) => 'hasCharges' in part)).toEqual(remembered),
    );
    expect(screen.queryByText(noCharges) !== null).toBe(shown === noCharges);
    getKeySession.mockRestore();
  },
);
