import {
  convertBytes,
  fetch_retry,
  formatDate,
  formatNumber,
  getErrorStatusCode,
  isFlagOn,
  pollingDuration,
  sortListByKey,
  sortListByReverseKey,
} from './appUtils';
import { featureFlagsReducer, settingsReducer } from './reducers';
import { addStoreSection, store } from './store';

afterEach(() => jest.restoreAllMocks());

it.each([
  [0, '0.00'],
  [1e6, '1,000,000.00'],
  [999.999, '1,000.00'],
  [-999.5, '-999.50'],
  [-0.001, '-0.00'],
])('formats the number %d as %s', (value, text) => {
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
])('formats %d bytes as %s', (bytes, text) => {
  expect(convertBytes(bytes)).toBe(text);
});

it('reads the status code from any kind of error', () => {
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

it('sorts a list in place, ignoring case', () => {
  const list = ['b', 'A', 'c'].map((name) => ({ name }));
  expect(sortListByKey(list)).toBe(list);
  expect(list.map(({ name }) => name).join()).toBe('A,b,c');
  expect(
    sortListByReverseKey(list)
      .map(({ name }) => name)
      .join(),
  ).toBe('c,b,A');
});

it('accepts feature flags as strings or as booleans and numbers', () => {
  expect([true, 'true', false, 'false', undefined, 1].map(isFlagOn)).toEqual([
    true,
    true,
    false,
    false,
    false,
    false,
  ]);
  expect(pollingDuration()).toBe(7000);
  addStoreSection('FeatureFlags', featureFlagsReducer);
  for (const [flag, milliseconds] of [
    ['15000', 15000],
    [500, 500],
    [8500.9, 8500],
    [0, 7000],
    [-5, 7000],
    ['', 7000],
    ['soon', 7000],
  ] as const) {
    store.dispatch({ type: 'AddFeatureFlags', payload: { featureFlags: { pollingDuration: flag } } });
    expect(pollingDuration()).toBe(milliseconds);
  }
});

it('appends the name of the time zone, or the offset of the one in which the phone is now', () => {
  jest.spyOn(Date.prototype, 'toLocaleString').mockReturnValue('1/2/2026, 3:04:05 PM');
  const toStringSpy = jest.spyOn(Date.prototype, 'toString');
  const { DateTimeFormat } = Intl;
  const formatSpy = jest.spyOn(Intl, 'DateTimeFormat');
  const nowSpy = jest.spyOn(Date, 'now');
  const dates = [
    ['GMT+0100 (Central European Standard Time)', 'Europe/Berlin'],
    ['GMT-0800 (Pacific Standard Time)', 'America/Los_Angeles'],
    ['GMT-0800', 'Europe/Berlin'],
    ['GMT-0800', 'Asia/Kolkata'],
    ['GMT-0800', 'Europe/London'],
    ['GMT+0100', 'America/Los_Angeles'],
    ['GMT+0100', 'America/Sao_Paulo'],
  ].map(([zoneAtStart, timeZone], index) => {
    toStringSpy.mockReturnValue(`Fri Jan 02 2026 15:04:05 ${zoneAtStart}`);
    formatSpy.mockImplementation((locale, options) => new DateTimeFormat(locale, { ...options, timeZone }));
    nowSpy.mockReturnValue(index * 1000);
    return formatDate('2026-01-02T14:04:05Z').slice('1/2/2026, 3:04:05 PM'.length);
  });
  expect(dates).toEqual([
    ' Central European Standard Time',
    ' Pacific Standard Time',
    ' GMT+0100',
    ' GMT+0530',
    ' GMT+0000',
    ' ',
    ' ',
  ]);
});

it('formats dates in UTC when that is the setting, and a missing date as a dash', () => {
  addStoreSection('Timezone', settingsReducer);
  store.dispatch({ type: 'Timezone', payload: { timezone: 'UTC' } });
  expect(formatDate('2026-01-02T14:04:05.678Z')).toBe('Fri, 02 Jan 2026 14:04:05 GMT');
  expect([undefined, '', 'no date'].map((value) => formatDate(value))).toEqual(['-', '-', '-']);
});

it('retries after a network error or an error status, up to the attempt limit', async () => {
  const fetched = jest.spyOn(globalThis, 'fetch');
  fetched.mockRejectedValueOnce(new Error('offline'));
  fetched.mockResolvedValueOnce(new Response('', { status: 500 }));
  fetched.mockResolvedValueOnce(new Response('{}'));
  expect(await fetch_retry('https://host/', { headers: { accept: 'text/*' } }, 3)).toBe('{}');
  const headers = new Headers(fetched.mock.lastCall?.[1]?.headers);
  // A phone may have a copy that is days old.
  expect([...headers]).toEqual([
    ['accept', 'text/*'],
    ['cache-control', 'no-cache'],
  ]);

  fetched.mockResolvedValue(new Response('', { status: 500 }));
  expect(await fetch_retry('https://host/', {}, 3)).toBeUndefined();
  expect(fetched).toHaveBeenCalledTimes(6);
});
