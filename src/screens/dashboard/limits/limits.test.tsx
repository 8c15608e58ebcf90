/*
 * Runs the limits search, its screen and its rows against a local cloud whose answers can be held
 * back or made to fail. The search tests drive the hook directly through `open`, which reduces the
 * list to a short text that can be awaited. The later tests render the screen or a single row, and
 * the last one checks the row data and the icon without rendering. Each test starts with a new
 * cloud, a signed-on user, an active region and an empty list of deprecated limits.
 */
import { act, fireEvent, render, renderHook, screen, waitFor } from '@testing-library/react-native';
import type { Cloud } from 'local-cloud/cloud';
import { newCloud } from 'local-cloud/services';
import { serviceLimits } from 'local-cloud/services/limits';
import { signOnAs } from 'local-cloud/signOnAs';
import { ImageCatalog } from 'src/assets/icons';
import { SDKAuthProvider } from 'src/auth';
import type { AppNavigation } from 'src/components/navigators';
import { createSessionCache, isKeyGone, useCloudPages } from 'src/data';
import { sessionWrapper } from 'src/data/testSession';
import { limitNotAvailableValue } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { regionsReducer } from 'src/foundation/reducers';
import { addStoreSection, store } from 'src/foundation/store';
import { FixedTimeDelayStrategy } from 'src/sdk/common';
import { deprecatedLimits } from './deprecatedLimits';
import { LimitItemContainer } from './LimitItem';
import { LimitsScreen } from './LimitsScreen';
import { getLimitsIcon, limitRow } from './limitRow';
import { useLimitSearch } from './limits';

// The mock is a writable array that the search code imports too, so a test hides a limit by
// pushing it here.
jest.mock('./deprecatedLimits', () => ({ deprecatedLimits: [] as { name: string }[] }));

let cloud: Cloud;
beforeEach(async () => {
  jest.spyOn(console, 'error').mockImplementation();
  // The array is emptied in place; a new array would not be the one that the search code holds.
  (deprecatedLimits as { name: string }[]).length = 0;
  cloud = newCloud();
  await signOnAs(cloud, 'tom');
  // The section has to exist before the region is dispatched to it.
  addStoreSection('ActiveRegion', regionsReducer);
  selectRegion('de-fra-1');
});

const selectRegion = (regionName: string) =>
  store.dispatch({ type: 'ActiveRegion', payload: { activeRegion: { regionName } } });

const request = 'GET /20190401/limitValues';

/** Lets a response that the cloud has already sent reach the hook. */
async function flushResponses() {
  // One turn of the event loop is not enough for a response that passes through several promises,
  // hence the repeated ticks.
  for (let tick = 0; tick < 50; tick++) await new Promise((resolve) => setImmediate(resolve));
}

/** `shows` waits for a summary of the list: the number of limits, their service, and the footer row. */
function open() {
  const { result, rerender } = renderHook(useLimitSearch, { wrapper: sessionWrapper(), initialProps: '' });
  const shown = () => {
    const { rows } = result.current;
    const limits = rows.filter((row) => row.kind === 'limit');
    const footer = rows.find((row) => row.kind !== 'limit')?.kind ?? 'end';
    // Zero and undefined are filtered out, so a list without limits reads "loading", "more" or
    // "end", and one with ten reads "10 compute more".
    return [limits.length, limits.at(-1)?.service, footer].filter(Boolean).join(' ');
  };
  // `pick` only changes the picked service and starts nothing, unlike `search`.
  return {
    pick: rerender,
    // The rerender must come first: `start` closes over the picked service, and `result.current`
    // is read after the new service has arrived.
    search(service: string) {
      rerender(service);
      act(() => void result.current.start());
    },
    more: () => act(() => void result.current.continueSearch()),
    shows: (text: string) => waitFor(() => expect(shown()).toBe(text)),
    failure: () => result.current.failure,
  };
}

test('limits load page by page, and a failed page can be retried', async () => {
  const { search, more, shows } = open();
  search('compute');
  await shows('10 compute more');
  // The hold keeps the second page pending, so that the loading row can be seen before the 500
  // arrives. The ten limits already listed must survive the failure, and the "more" row must
  // return to allow the retry.
  const failing = cloud.disturb(request, { hold: true, status: 500, times: 1 });
  more();
  await shows('10 compute loading');
  await waitFor(() => expect(cloud.seen(request)).toHaveLength(2));
  failing.lift();
  await shows('10 compute more');
  more();
  await shows('20 compute more');
  more();
  await shows('21 compute end');
});

test('only the newest search counts, and a change of service or region ends it', async () => {
  const { pick, search, more, shows } = open();
  // This answer to the first search is released only after the second search has finished.
  const late = cloud.disturb(request, { hold: true, times: 1 });
  search('compute');
  await waitFor(() => expect(cloud.seen(request)).toHaveLength(1));
  search('analytics');
  await shows('4 analytics end');
  late.lift();
  // Without this wait, the next check could pass simply because the late answer had not arrived
  // yet.
  await act(flushResponses);
  await shows('4 analytics end');
  pick('compute');
  await shows('end');

  // Both searches are for the same service. The counter in the query key keeps them apart, and the
  // list must show one page of 10, not 20 limits.
  search('compute');
  search('compute');
  await shows('10 compute more');

  const running = cloud.disturb(request, { hold: true });
  more();
  await shows('10 compute loading');
  act(() => void selectRegion('us-iad-1'));
  await shows('end');
  running.lift();
  // Going back to the first region must not bring the old search back. The change has dropped its
  // service, so asking for more leaves the list empty.
  act(() => void selectRegion('de-fra-1'));
  more();
  await shows('end');
});

test('deprecated limits are hidden, and an empty result is a failure', async () => {
  // Like `slice`, this takes `from` but not `to`. The entries pushed are the cloud's own limits,
  // of which only the name is compared.
  const hide = (from: number, to: number) =>
    serviceLimits(cloud)
      .compute?.limits.slice(from, to)
      .forEach((limit) => {
        (deprecatedLimits as { name: string }[]).push(limit);
      });
  const { search, more, shows, failure } = open();
  // This hides the limits at indexes 9 to 19 of 21. The first page keeps 9, the second keeps none,
  // and a single `more` has to get past that empty page to the last limit.
  hide(9, 20);
  search('compute');
  await shows('9 compute more');
  more();
  await shows('10 compute end');

  // Now the whole first page is hidden too. An empty list is no failure while further pages
  // remain, so `failure` must stay undefined until a search has nothing left to load.
  hide(0, 9);
  search('compute');
  await shows('loading');
  await shows('more');
  expect(failure()).toBeUndefined();
  search('email');
  await waitFor(() => expect(failure()).toBeDefined());
});

test('a page token that repeats ends the list with a failure of that page', async () => {
  // The loader returns the same token for whatever page it is asked. The first page is kept, and
  // the second, whose token repeats, must end up in `nextPageError` instead of being added or
  // loaded for ever.
  const { result } = renderHook(
    () => useCloudPages({ key: ['loop'], load: async () => ({ items: ['one'], hxrNextPage: 'same' }) }),
    { wrapper: sessionWrapper() },
  );
  await waitFor(() => expect(result.current.pages).toHaveLength(1));
  await act(() => result.current.loadMore());
  await waitFor(() => expect(result.current.nextPageError).toBeDefined());
  expect(result.current.pages).toHaveLength(1);
});

test('a search failure that was dismissed does not hide a later failure of the service list', async () => {
  // The two requests fail with different statuses, so the text on the screen tells which failure
  // is showing.
  cloud.disturb(request, { status: 500 });
  cloud.disturb('GET /20190401/services', { status: 404 });
  // The stub offers nothing but `addListener`, which returns an empty function in place of the one
  // that unsubscribes.
  const navigation = { addListener: () => () => {} } as unknown as AppNavigation;
  render(<LimitsScreen navigation={navigation} />, { wrapper: sessionWrapper() });
  await screen.findByText('Access Denied');
  fireEvent.press(screen.getByText('OK'));
  fireEvent.press(screen.getByTestId(t('Limits.searchLimits')));
  await screen.findByText(t('ErrorMessages.limitsError'));
  fireEvent.press(screen.getByText('OK'));
  fireEvent.press(screen.getByText('Analytics'));
  await screen.findByText('Access Denied');
});

/**
 * The cache can be passed in, so that a test can inspect it after the row has rendered.
 */
const renderRow = (cache = createSessionCache()) =>
  render(<LimitItemContainer serviceName="compute" limitValue={{ name: 'cores', value: 10 }} />, {
    wrapper: sessionWrapper(cache),
  });

test('a limit without an availability is shown as 0 of 0, also after its requests were throttled', async () => {
  // With no delay between attempts, the retry after a 429 does not slow the test down.
  jest.spyOn(FixedTimeDelayStrategy.prototype, 'delay').mockReturnValue(0);
  // The body is a JSON null, so the row has to cope with an availability that is missing
  // altogether, not just with missing figures.
  cloud.disturb('GET /*/resourceAvailability', { body: 'null' });
  for (const request of ['GET /20190401/limitDefinitions', 'GET /*/resourceAvailability'])
    cloud.disturb(request, { status: 429, times: 1 });
  renderRow();
  await screen.findByText(/0 of 0/);
});

test('a 401 hides only the row, without a check of the key', async () => {
  cloud.disturb('GET /20190401/limitDefinitions', { status: 401 });
  // The session is made to look like one signed on with a key, the case in which a 401 could be
  // taken as a sign that the key is gone.
  const getKeySession = jest.spyOn(SDKAuthProvider, 'getKeySession').mockReturnValue(true);
  const cache = createSessionCache();
  renderRow(cache);
  await waitFor(() => expect(screen.toJSON()).toBeNull());
  getKeySession.mockRestore();
  expect(isKeyGone(cache)).toBe(false);
});

const none = limitNotAvailableValue;
const { errorLoadingIcon, limitNear, limitReached, runningCheck } = ImageCatalog;
// The columns are the limit, what is available, the expected text and the expected icon. 2 of 10
// lies exactly on the near-limit ratio, and 0.1234 shows that decimals get no commas. In the rows
// with undefined, `used` is still 0, so the missing second figure alone makes the availability
// unknown.
test.each([
  [10, 3, '3 of 10', runningCheck],
  [10, 2, '2 of 10', limitNear],
  [10, 0, '0 of 10', limitReached],
  [1_000, none, 'n/a of 1,000', errorLoadingIcon],
  [none, 12, '12 of n/a', errorLoadingIcon],
  [1_234_567, 0.1234, '0.1234 of 1,234,567', limitNear],
  [0, undefined, '0 of 0', errorLoadingIcon],
  [10, undefined, '0 of 0', errorLoadingIcon],
])('of a limit of %s, %s are available', (value, available, text, icon) => {
  // The empty description must give way to the name, which is why "cores" is expected below.
  const row = limitRow({ name: 'cores', value, availabilityDomain: 'Abcd:XX-AD-1' }, '', {
    used: 0,
    available,
  });
  expect(row).toMatchObject({ description: 'cores', domain: 'XX-AD-1', availableString: text });
  expect(getLimitsIcon(row.available, row.serviceLimit)).toBe(icon);
});
