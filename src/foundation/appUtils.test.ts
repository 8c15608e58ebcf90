import { fetchNetworkState } from 'src/platform/network';
import {
  checkInternetConnectivity,
  convertBytes,
  fetch_retry,
  formatDate,
  formatNumber,
  getErrorStatusCode,
  isSwitchOn,
  pollingDuration,
  sortListByKey,
  sortListByReverseKey,
} from './appUtils';
import { featureFlagsReducer, settingsReducer } from './reducers';
import { addStoreSection, store } from './store';

jest.mock('src/platform/network', () => ({ fetchNetworkState: jest.fn() }));
afterEach(() => jest.restoreAllMocks());

it.each([
  [0, '0.00'],
  [1e6, '1,000,000.00'],
  [999.999, '1,000.00'],
  [-999.5, '-999.50'],
  [-0.001, '-0.00'],
])('writes the number %d as %s', (value, text) => {
  expect(formatNumber(value)).toBe(text);
});

it.each([
  [0, '0 (Bytes)'],
  [0.5, '0.5 Bytes'],
  [1023, '1023 Bytes'],
  [1024, '1.0 KB'],
  [1536, '1.5 KB'],
  [1024 ** 3, '1.0 GB'],
  [1024 ** 4, '1.0 TB'],
  [2048 * 1024 ** 4, '2048.0 TB'],
])('writes %d bytes as %s', (bytes, text) => {
  expect(convertBytes(bytes)).toBe(text);
});

it('reads the status of whatever a call failed with', () => {
  const errors = [
    { statusCode: 404 },
    { status: 401 },
    { statusCode: 0, status: 500 },
    undefined,
    null,
    'text',
  ];
  expect(errors.map(getErrorStatusCode)).toEqual([404, 401, 500, undefined, undefined, undefined]);
});

it('sorts a list in place whatever the case', () => {
  const list = ['b', 'A', 'c'].map((name) => ({ name }));
  expect(sortListByKey(list)).toBe(list);
  expect(list.map(({ name }) => name).join()).toBe('A,b,c');
  expect(
    sortListByReverseKey(list)
      .map(({ name }) => name)
      .join(),
  ).toBe('c,b,A');
});

it('reads remote switches and durations in either spelling', () => {
  expect([true, 'true', false, 'false', undefined, 1].map(isSwitchOn)).toEqual([
    true,
    true,
    false,
    false,
    false,
    false,
  ]);
  expect(pollingDuration()).toBe(7000);
  addStoreSection('FeatureFlags', featureFlagsReducer);
  for (const [given, milliseconds] of [
    ['15000', 15000],
    [500, 500],
    [8500.9, 8500],
    [0, 7000],
    [-5, 7000],
    ['', 7000],
    ['soon', 7000],
  ] as const) {
    store.dispatch({ type: 'AddFeatureFlags', payload: { featureFlags: { pollingDuration: given } } });
    expect(pollingDuration()).toBe(milliseconds);
  }
});

it('names the zone east and west of Greenwich', () => {
  jest.spyOn(Date.prototype, 'toLocaleString').mockReturnValue('1/2/2026, 3:04:05 PM');
  const longText = jest.spyOn(Date.prototype, 'toString');
  const dates = [
    'Fri Jan 02 2026 15:04:05 GMT+0100 (Central European Standard Time)',
    'Fri Jan 02 2026 15:04:05 GMT-0800 (Pacific Standard Time)',
    'Fri Jan 02 2026 15:04:05 GMT+0100',
    'Fri Jan 02 2026 15:04:05 GMT-0800',
  ].map((text) => {
    longText.mockReturnValue(text);
    return formatDate('2026-01-02T14:04:05Z').slice('1/2/2026, 3:04:05 PM'.length);
  });
  expect(dates).toEqual([' Central European Standard Time', ' Pacific Standard Time', ' GMT+0100', ' ']);
});

it('shows dates in UTC when the customer wants it, and a dash for none', () => {
  addStoreSection('Timezone', settingsReducer);
  store.dispatch({ type: 'Timezone', payload: { timezone: 'UTC' } });
  expect(formatDate('2026-01-02T14:04:05.678Z')).toBe('Fri, 02 Jan 2026 14:04:05 GMT');
  expect([undefined, '', 'no date'].map((value) => formatDate(value))).toEqual(['-', '-', '-']);
});

it('fetches again after a failure or a refusal, and gives up after its tries', async () => {
  const fetched = jest.spyOn(globalThis, 'fetch');
  fetched.mockRejectedValueOnce(new Error('offline'));
  fetched.mockResolvedValueOnce(new Response('', { status: 500 }));
  fetched.mockResolvedValueOnce(new Response('{}'));
  expect(await fetch_retry('https://host/', {}, 3)).toBe('{}');

  fetched.mockResolvedValue(new Response('', { status: 500 }));
  expect(await fetch_retry('https://host/', {}, 3)).toBeUndefined();
  expect(fetched).toHaveBeenCalledTimes(6);
});

it('asks a phone that does not know yet whether it is online for two seconds', async () => {
  jest.useFakeTimers();
  const state = jest.mocked(fetchNetworkState);
  const ask = async (...answers: (boolean | null)[]) => {
    state.mockReset();
    for (const isInternetReachable of answers)
      state.mockResolvedValueOnce({ isConnected: true, isInternetReachable });
    state.mockResolvedValue({ isConnected: true, isInternetReachable: null });
    const online = checkInternetConnectivity();
    await jest.advanceTimersByTimeAsync(2200);
    return [await online, state.mock.calls.length];
  };
  expect(await ask(true)).toEqual([true, 1]);
  expect(await ask(false)).toEqual([false, 1]);
  expect(await ask(null, null, true)).toEqual([true, 3]);
  expect(await ask()).toEqual([false, 12]);
  jest.useRealTimers();
});
