/*
 * Runs the billing load against a fake HTTP layer and a clock stopped at one moment. Each test
 * that loads data fills `responses` before it calls the code, and `mockSend` looks up the answer
 * by URL and records the URL. The assertions then check the returned usage, the copy in the store,
 * or the number and bounds of the requests. The store is shared between tests, so it is reset
 * before each one. The tests at the end call the date, currency and whitelist helpers directly and
 * need no responses.
 */
import { clientFactory } from 'src/data';
import { billingReducer } from 'src/foundation/reducers';
import { addStoreSection, store } from 'src/foundation/store';
import { billingValue } from '../home/BillingCard';
import { checkTasWhitelistForTenant, UsageType } from './account';
import { getUsage } from './billingApiUtils';
import { getPurchaseEntitlements } from './billingServices';
import { computeUsage } from './computeUsage';
import { getLocalizedCurrency } from './currencies';
import { UnitType } from './units';
import { daysBetween, getGranularity, getUsageDates } from './usageDates';

/** Responses by the last path segment; a number is an HTTP error status. */
let responses: Record<string, unknown>;
/**
 * In the order of sending, retries included, so its length is the number of HTTP attempts.
 */
let requestedUrls: URL[];

/**
 * Stands in for both the SDK client's `send`, which may get an object with a `uri`, and the fetch
 * function, which gets a `Request`.
 */
async function mockSend(given: Request | { uri: string }) {
  const url = new URL('uri' in given ? given.uri : given.url);
  requestedUrls.push(url);
  // Empty segments are dropped, so a trailing slash doesn't hide the name.
  const path = url.pathname.split('/').filter(Boolean).at(-1) ?? '';
  const response = responses[path];
  // A function is called again for each request, which lets a test fail first and succeed later. A
  // path without an entry gives undefined, which `Response.json` can't serialize, so the request
  // rejects.
  const body = typeof response === 'function' ? response(url) : response;
  return typeof body === 'number' ? new Response('{}', { status: body }) : Response.json(body);
}
// Jest hoists this call above the imports and lets the factory use outer names that start with
// `mock`, so `mockSend` must keep its prefix.
jest.mock('src/auth', () => ({
  fetchTokenDetails: async () => ({ tenant: 'northwind' }),
  HXR_REQUEST_ID: 'hxr-request-id',
  SDKHttpClient: { getInstance: () => ({ send: mockSend, getFetchApi: () => mockSend }) },
}));

const now = '2026-07-15T12:00:00.000Z';
beforeEach(() => {
  // Only the clock has to stand still. The listed timers stay real, so code that waits on them
  // finishes without the test advancing time.
  jest.useFakeTimers({ now: new Date(now), doNotFake: ['nextTick', 'setImmediate', 'setTimeout'] });
  jest.spyOn(console, 'error').mockImplementation();
  addStoreSection('Billing', billingReducer);
  // Clears what an earlier test left, because the scenarios with a null or paid result expect no
  // usage in the store.
  store.dispatch({ type: 'Billing', payload: {} });
  requestedUrls = [];
});

/**
 * An empty `accountInfo` is neither free tier nor a trial, so the load goes on to purchases or
 * subscriptions.
 */
const account = (accountInfo: object = {}, billing = true) => ({
  capabilities: {
    accountInfo,
    'console-billing-whitelist': { 'homepage-billing-usage': true, 'billing-navigation': billing },
  },
});
const trial = account({ promotionStatus: 'active' });
const promotion = {
  timeStart: '2026-07-01T00:00:00Z',
  timeEnd: '2026-07-31T00:00:00Z',
  amount: 300,
  currencyUnit: 'EUR',
};
/**
 * The balance is fixed at 250, so a purchase of 1000 has 750 used.
 */
const purchase = (billTotalPurchased: number, billStart = '2026-01-01', billEnd = '2027-01-01') => ({
  billStart,
  billEnd,
  billTotalPurchased,
  billTotalBalance: 250,
  billCurrency: 'GBP',
});
/**
 * Covers both record shapes: the total is `computedAmount` alone, as the other two entries have no
 * amount. The empty currency is skipped, so the code found is JPY.
 */
const costs = (computedAmount: number) => [
  { currency: '', costs: [{ computedAmount }, {}] },
  { currency: 'JPY' },
];

/**
 * The fractions are cut off before subtracting: 1000 - 250 = 750.
 */
const commitment = {
  timeStart: '2026-07-01',
  timeEnd: '2026-07-31',
  quantity: '1000.75',
  availableAmount: '250.5',
};
/**
 * The second commitment ended on 2 July, so only the first applies at `now`.
 */
const service = (more: object = {}) => ({
  status: 'ACTIVE',
  pricingModel: 'ANNUAL',
  product: { provisioningGroup: 'CLOUDCM' },
  commitmentServices: [commitment, { ...commitment, timeEnd: '2026-07-02' }],
  ...more,
});
/**
 * The `subscriptions` key also makes the scenario test turn on `enableZelt`.
 */
const subscribed = (...subscribedServices: object[]) => ({
  capabilities: account(),
  organizationSubscriptions: [{ id: 'sub-1' }],
  subscriptions: [{ currency: { isoCode: 'USD' }, subscribedServices }],
  usageRecords: costs(1),
});

/**
 * `promotion` is not a response: the tests take it out and put it in an entitlement.
 */
const onTrial = (cost: number, more: object = {}) => ({
  capabilities: trial,
  usageRecords: costs(cost),
  promotion: { ...promotion, ...more },
});

type Scenario = { promotion?: object; [path: string]: unknown };
/**
 * Pay-as-you-go usage has no total, hence the literal "undefined".
 */
const payg = 'Pay As You Go ¥1 undefined';
test.each<[string, Scenario, string | null]>([
  ['billing is switched off', { capabilities: account({}, false) }, null],
  ['a free account', { capabilities: account({ freeTierOnly: true, promotionStatus: 'active' }) }, null],
  ['a trial that has run out', { capabilities: account({ promotionStatus: 'grace_period' }) }, null],

  ['a trial', onTrial(20), 'Promotion €20 300'],
  ['a trial overdrawn', onTrial(400), 'Promotion €400 300'],
  [
    'a trial past its end',
    {
      ...onTrial(0, { timeEnd: '2026-07-10T00:00:00Z' }),
      // The request must end on the day after the trial's last day, not at `now`. Any other end
      // answers 99 and fails the test.
      usageRecords: (url: URL) => costs(url.search.includes('endTime=2026-07-11') ? 20 : 99),
    },
    'Promotion €20 300',
  ],
  ['a trial whose customer pays from now on', onTrial(300, { isIntentToPay: true }), null],
  ['a trial without an amount', onTrial(20, { amount: 0 }), null],

  ['no subscription', { subscriptionInfo: 404 }, payg],
  ['a purchase of zero', { subscriptionInfo: { purchaseInfoList: [purchase(0)] } }, payg],
  ['a purchase', { subscriptionInfo: { purchaseInfoList: [purchase(1000)] } }, 'Paid £750 1000'],
  ['a purchase that starts now', { subscriptionInfo: { purchaseInfoList: [purchase(1000, now)] } }, payg],
  ['two purchases', { subscriptionInfo: { purchaseInfoList: [purchase(1000), purchase(2000)] } }, null],

  ['a commitment', subscribed(service()), 'Paid $750 1000'],
  [
    'a commitment beside a trial',
    subscribed(service(), service({ product: { provisioningGroup: 'PROMOMB' } })),
    'Paid $750 1000',
  ],
  ['two services', subscribed(service(), service()), null],
  ['two commitments', subscribed(service({ commitmentServices: [commitment, commitment] })), null],
  ['no commitment now', subscribed(service({ commitmentServices: [] })), payg],
  ['monthly payment', subscribed(service({ pricingModel: 'Monthly' })), null],
  ['only an expired service', subscribed(service({ status: 'expired' })), payg],
  ['two organisations', { ...subscribed(service()), organizationSubscriptions: [{}, {}] }, null],
])('the usage shown for %s', async (_, { promotion, ...scenario }, expected) => {
  // The scenario comes last so that it can override the defaults.
  responses = { capabilities: account(), usageRecords: costs(1), ...scenario };
  const entitlements = [{ serviceDefinition: { type: 'CloudCM' }, promotion }];
  const usage = await getUsage(clientFactory(), 'de-fra-1', entitlements, false, 'subscriptions' in scenario);
  expect(usage && `${usage.type} ${usage.currencyCode.symbol}${usage.amountUsed} ${usage.totalAmount}`).toBe(
    expected,
  );
  // Promotion and pay-as-you-go usage is stored, paid usage is only returned.
  expect(store.getState().Billing?.usage).toBe(usage?.type === 'Paid' ? undefined : (usage ?? undefined));
});

test('days run from the start of the period to yesterday', async () => {
  responses = { capabilities: account(), subscriptionInfo: 404, usageRecords: costs(1) };
  expect(await getUsage(clientFactory(), 'de-fra-1', [])).toMatchObject({ totalDays: 31, daysUsed: 14 });
  // On the first of a month yesterday lies before the period, and the count is still 1.
  jest.setSystemTime(new Date('2026-02-01T12:00:00Z'));
  expect(await getUsage(clientFactory(), 'de-fra-1', [])).toMatchObject({ totalDays: 28, daysUsed: 1 });
});

test('a trial with an unreadable end shows no figure', async () => {
  // The end parses to an invalid date. It doesn't compare as earlier than now, so usage is
  // requested up to now, and the failure comes from the finite-number check in `computeUsage`.
  const { promotion: endless, ...scenario } = onTrial(20, { timeEnd: '31 days' });
  responses = scenario;
  const entitlements = [{ serviceDefinition: { type: 'CloudCM' }, promotion: endless }];
  const usage = computeUsage(clientFactory(), 'de-fra-1', entitlements, {});
  await expect(usage).rejects.toThrow('a date in the billing data is invalid');
});

test('a long period is requested in windows, and a retry keeps the bounds of its window', async () => {
  const windows = () =>
    requestedUrls.filter(({ pathname }) => pathname.includes('usageRecords')).map(boundsOf);
  const boundsOf = ({ searchParams }: URL) =>
    `${searchParams.get('startTime')} ${searchParams.get('endTime')}`;
  // Two failures are the most that three attempts can absorb.
  let failuresLeft = 2;
  responses = {
    capabilities: trial,
    // The counter goes down only for the first window, because `&&` stops at the URL check for the
    // others.
    usageRecords: (url: URL) =>
      url.search.includes('endTime=2026-06-13') && failuresLeft-- > 0 ? 503 : costs(10),
  };
  const entitlements = [
    {
      serviceDefinition: { type: 'CLOUDCM' },
      promotion: { ...promotion, timeStart: '2026-05-13T08:00:00Z' },
    },
  ];
  const usage = await getUsage(clientFactory(), 'de-fra-1', entitlements);
  // The start is cut to midnight and the end is the midnight after today. From 13 May, 31 days
  // lead to 13 June and 31 more to 14 July, which leaves a window of two days.
  const [first, second, third] = [
    '2026-05-13T00:00:00.000Z 2026-06-13T00:00:00.000Z',
    '2026-06-13T00:00:00.000Z 2026-07-14T00:00:00.000Z',
    '2026-07-14T00:00:00.000Z 2026-07-16T00:00:00.000Z',
  ];
  // The windows are sent in parallel, so both retries of the first come after all three.
  expect(windows()).toEqual([first, second, third, first, first]);
  // Three windows of 10 each.
  expect(usage?.amountUsed).toBe(30);

  // The newer service takes the whole period at once.
  responses.usage = { items: [{ computedAmount: 5, currency: 'EUR' }, { computedAmount: 2 }] };
  expect((await getUsage(clientFactory(), 'de-fra-1', entitlements, true))?.amountUsed).toBe(7);
});

test.each([
  ['three server errors', [503, 500, 502], 3],
  ['a client error', [400], 1],
])('the call rejects after %s', async (_, statuses, calls) => {
  // Each attempt takes the next status, so a fourth attempt would find none.
  responses = { purchaseEntitlements: () => statuses.shift() };
  await expect(getPurchaseEntitlements(clientFactory(), 'de-fra-1')).rejects.toMatchObject({
    status: expect.any(Number),
  });
  expect(requestedUrls).toHaveLength(calls);
});

test('billing is shown only for tenancies that use the KYR console', () => {
  // The first entitlement has the right value but no matching service type, so it must not count.
  // Type and attribute name match in any letter case.
  const entitled = (value?: string) => [
    { customAttributes: [{ name: 'CONSOLE_HOME_PAGE', value: 'KYR Console' }] },
    { serviceDefinition: { type: 'cloudcm' }, customAttributes: [{ name: 'console_home_page', value }] },
  ];
  const answers = [entitled('KYR Console'), entitled('Other'), entitled(), []].map(
    checkTasWhitelistForTenant,
  );
  expect(answers).toEqual([true, false, false, false]);
});

test('periods are split at 31 days and counted in full days', () => {
  const start = new Date('2026-01-01');
  const after = (days: number, milliseconds = 0) =>
    new Date(start.getTime() + days * 86_400_000 + milliseconds);
  // The function returns bounds, so there is one window fewer than dates. One millisecond past 31
  // days opens a second window, and 93 days are exactly three.
  const windows = [after(0), after(31), after(31, 1), after(93)].map(
    (end) => getUsageDates(start, end).length - 1,
  );
  expect(windows).toEqual([1, 1, 2, 3]);
  expect(getUsageDates(after(40), start)).toHaveLength(2);
  // A started day counts as a full one, and the order of the arguments doesn't matter.
  expect(daysBetween(after(1, 1), start)).toBe(2);
  expect([after(1), after(1, 1)].map((end) => getGranularity(start, end))).toEqual(['HOURLY', 'DAILY']);
});

test('a charge that rounds to zero has no sign', () => {
  const value = { unit: '$', unitType: UnitType.CURRENCY, accountType: UsageType.PAYG };
  // -0.004 rounds to negative zero, whose sign must not be shown.
  expect(billingValue({ ...value, usedValue: -0.004 })).toBe('$0.00');
});

test('a right-to-left currency symbol does not reorder the used and total amounts', () => {
  const { symbol } = getLocalizedCurrency('SAR');
  const value = { unit: symbol, unitType: UnitType.CURRENCY, accountType: UsageType.PAID };
  expect(billingValue({ ...value, usedValue: 401, totalValue: 300 })).toBe(
    '\u200E\u2068﷼\u2069401.00 of \u200E\u2068﷼\u2069300.00',
  );
});

test('an unknown currency is shown by its code', () => {
  // XTS isn't in the symbol table, and a missing code falls back to the default symbol.
  const shown = ['USD', 'SEK', 'MNT', 'LKR', 'XTS', undefined].map(
    (code) => getLocalizedCurrency(code).symbol,
  );
  expect(shown).toEqual(['$', 'kr', '₮', '₨', 'XTS', '$']);
});
