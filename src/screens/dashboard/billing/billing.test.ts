import { billingReducer } from 'src/foundation/reducers';
import { addStoreSection, store } from 'src/foundation/store';
import { billingValue } from '../home/BillingCard';
import { checkTasWhitelistForTenant, UsageType } from './account';
import { getUsage } from './billingApiUtils';
import { getPurchaseEntitlements } from './billingServices';
import { getLocalizedCurrency } from './currencies';
import { UnitType } from './units';
import { daysBetween, getGranularity, getUsageDates } from './usageDates';

/** What the cloud knows of the tenancy; a number is the status of a refusal. */
let cloud: Record<string, unknown>;
let asked: URL[];

async function mockSend(given: Request | { uri: string }) {
  const url = new URL('uri' in given ? given.uri : given.url);
  asked.push(url);
  const path = url.pathname.split('/').filter(Boolean).at(-1) ?? '';
  const answer = cloud[path];
  const body = typeof answer === 'function' ? answer(url) : answer;
  return typeof body === 'number' ? new Response('{}', { status: body }) : Response.json(body);
}
jest.mock('src/auth', () => ({
  fetchTokenDetails: async () => ({ tenant: 'northwind' }),
  HXR_REQUEST_ID: 'hxr-request-id',
  SDKAuthProvider: {
    getInstance: async () => ({ getSDKAuthParam: () => ({ httpClient: { send: mockSend } }) }),
  },
  SDKHttpClient: { getInstance: () => ({ getFetchApi: () => mockSend }) },
}));

const now = '2026-07-15T12:00:00.000Z';
beforeEach(() => {
  jest.useFakeTimers({ now: new Date(now), doNotFake: ['nextTick', 'setImmediate', 'setTimeout'] });
  jest.spyOn(console, 'error').mockImplementation();
  addStoreSection('Billing', billingReducer);
  store.dispatch({ type: 'Billing', payload: {} });
  asked = [];
});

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
const purchase = (billTotalPurchased: number, billStart = '2026-01-01', billEnd = '2027-01-01') => ({
  billStart,
  billEnd,
  billTotalPurchased,
  billTotalBalance: 250,
  billCurrency: 'GBP',
});
const costs = (computedAmount: number) => [
  { currency: '', costs: [{ computedAmount }, {}] },
  { currency: 'JPY' },
];

const commitment = {
  timeStart: '2026-07-01',
  timeEnd: '2026-07-31',
  quantity: '1000.75',
  availableAmount: '250.5',
};
const service = (more: object = {}) => ({
  status: 'ACTIVE',
  pricingModel: 'ANNUAL',
  product: { provisioningGroup: 'CLOUDCM' },
  commitmentServices: [commitment, { ...commitment, timeEnd: '2026-07-02' }],
  ...more,
});
const subscribed = (...subscribedServices: object[]) => ({
  capabilities: account(),
  organizationSubscriptions: [{ id: 'sub-1' }],
  subscriptions: [{ currency: { isoCode: 'USD' }, subscribedServices }],
  usageRecords: costs(1),
});

const onTrial = (cost: number, more: object = {}) => ({
  capabilities: trial,
  usageRecords: costs(cost),
  promotion: { ...promotion, ...more },
});

type World = { promotion?: object; [path: string]: unknown };
const payg = 'Pay As You Go ¥1 undefined';
test.each<[string, World, string | null]>([
  ['billing is switched off', { capabilities: account({}, false) }, null],
  ['a free account', { capabilities: account({ freeTierOnly: true, promotionStatus: 'active' }) }, null],
  ['a trial that has run out', { capabilities: account({ promotionStatus: 'grace_period' }) }, null],

  ['a trial', onTrial(20), 'Promotion €20 300'],
  ['a trial overdrawn', onTrial(400), 'Promotion €400 300'],
  ['a trial whose customer pays from now on', onTrial(300, { isIntentToPay: true }), null],
  ['a trial without an amount', onTrial(20, { amount: 0 }), null],

  ['no subscription', { subscriptionInfo: 404 }, payg],
  ['purchases of nothing', { subscriptionInfo: { purchaseInfoList: [purchase(0)] } }, payg],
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
])('the figure of %s', async (_, { promotion, ...world }, figure) => {
  cloud = { capabilities: account(), usageRecords: costs(1), ...world };
  const entitlements = [{ serviceDefinition: { type: 'CloudCM' }, promotion }];
  const usage = await getUsage('de-fra-1', entitlements, false, 'subscriptions' in world);
  expect(usage && `${usage.type} ${usage.currencyCode.symbol}${usage.amountUsed} ${usage.totalAmount}`).toBe(
    figure,
  );
  expect(store.getState().Billing?.usage).toBe(usage?.type === 'Paid' ? undefined : (usage ?? undefined));
});

test('days run from the start of the period to yesterday', async () => {
  cloud = { capabilities: account(), subscriptionInfo: 404, usageRecords: costs(1) };
  expect(await getUsage('de-fra-1', [])).toMatchObject({ totalDays: 31, daysUsed: 14 });
  jest.setSystemTime(new Date('2026-02-01T12:00:00Z'));
  expect(await getUsage('de-fra-1', [])).toMatchObject({ totalDays: 28, daysUsed: 1 });
});

test('a long period is asked for in windows, each with its own bounds whenever it is repeated', async () => {
  const windows = () => asked.filter(({ pathname }) => pathname.includes('usageRecords')).map(boundsOf);
  const boundsOf = ({ searchParams }: URL) =>
    `${searchParams.get('startTime')} ${searchParams.get('endTime')}`;
  let refusals = 2;
  cloud = {
    capabilities: trial,
    usageRecords: (url: URL) =>
      url.search.includes('endTime=2026-06-13') && refusals-- > 0 ? 503 : costs(10),
  };
  const entitlements = [
    {
      serviceDefinition: { type: 'CLOUDCM' },
      promotion: { ...promotion, timeStart: '2026-05-13T08:00:00Z' },
    },
  ];
  const usage = await getUsage('de-fra-1', entitlements);
  const [first, second, third] = [
    '2026-05-13T00:00:00.000Z 2026-06-13T00:00:00.000Z',
    '2026-06-13T00:00:00.000Z 2026-07-14T00:00:00.000Z',
    '2026-07-14T00:00:00.000Z 2026-07-16T00:00:00.000Z',
  ];
  expect(windows()).toEqual([first, second, third, first, first]);
  expect(usage?.amountUsed).toBe(30);

  // The newer service takes the whole period at once.
  cloud.usage = { items: [{ computedAmount: 5, currency: 'EUR' }, { computedAmount: 2 }] };
  expect((await getUsage('de-fra-1', entitlements, true))?.amountUsed).toBe(7);
});

test.each([
  ['three failures of the service', [503, 500, 502], 3],
  ['a refusal', [400], 1],
])('%s reach the caller', async (_, statuses, calls) => {
  cloud = { purchaseEntitlements: () => statuses.shift() };
  await expect(getPurchaseEntitlements('de-fra-1')).rejects.toMatchObject({ status: expect.any(Number) });
  expect(asked).toHaveLength(calls);
});

test('only the platform’s own console shows billing', () => {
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
  const windows = [after(0), after(31), after(31, 1), after(93)].map(
    (end) => getUsageDates(start, end).length - 1,
  );
  expect(windows).toEqual([1, 1, 2, 3]);
  expect(getUsageDates(after(40), start)).toHaveLength(2);
  expect(daysBetween(after(1, 1), start)).toBe(2);
  expect([after(1), after(1, 1)].map((end) => getGranularity(start, end))).toEqual(['HOURLY', 'DAILY']);
});

test('a charge that rounds to zero has no sign', () => {
  const value = { unit: '$', unitType: UnitType.CURRENCY, accountType: UsageType.PAYG };
  expect(billingValue({ ...value, usedValue: -0.004 })).toBe('$0.00');
});

test('a sign that is written from right to left leaves used and total in their places', () => {
  const { symbol } = getLocalizedCurrency('SAR');
  const value = { unit: symbol, unitType: UnitType.CURRENCY, accountType: UsageType.PAID };
  expect(billingValue({ ...value, usedValue: 401, totalValue: 300 })).toBe(
    '\u200E\u2068﷼\u2069401.00 of \u200E\u2068﷼\u2069300.00',
  );
});

test('a currency is never shown as another one', () => {
  const shown = ['USD', 'SEK', 'MNT', 'LKR', 'XTS', undefined].map(
    (code) => getLocalizedCurrency(code).symbol,
  );
  expect(shown).toEqual(['$', 'kr', '₮', '₨', 'XTS', '$']);
});
