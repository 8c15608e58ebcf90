/*
 * Decides which kind of billing a tenancy has and turns the matching service data into one
 * `TenancyUsage`. `getUsage` reads the capabilities first, then takes the promotion path, or asks
 * for a purchase or commitment and falls back to pay-as-you-go. Promotion and pay-as-you-go
 * amounts are summed from usage records through `getUsageWithCost`, while paid amounts are the
 * purchased total minus the balance. Null means that no figure is shown. Only summed usage goes to
 * the store, paid usage is just returned.
 */
import type { CreateClient } from 'src/data';
import { ACTIONS, DEFAULT_CURRENCY_CODE } from 'src/foundation/constants';
import { store } from 'src/foundation/store';
import type { TenancyUsage } from 'src/foundation/types';
import { traced } from 'src/telemetry/tracing';
import {
  type Commitment,
  currentCommitment,
  getCloudCMSummary,
  isActivePromotionAccount,
  isBillingSwitchedOn,
  isFreeTierOnlyAccount,
  isLegacyExpiredPromoAccount,
  isPAYGOSubscription,
  type PurchaseEntitlement,
  type PurchaseInfo,
  summarizeZeltSubscription,
  UsageType,
} from './account';
import {
  getCompartmentCapability,
  getSubscriptionInfo,
  getSummarizedUsages,
  getUsageRecords,
  getUserTenant,
  getZeltSubscriptionInfo,
  type UsageRecord,
} from './billingServices';
import { getLocalizedCurrency } from './currencies';
import { daysBetween, getGranularity, getUsageDates, monthOf, startOfDay, yesterdayOf } from './usageDates';

/** The usage of the tenancy's current billing period, or null when billing isn't shown for it. */
export const getUsage = traced(
  'getUsage',
  async (
    createClient: CreateClient,
    homeRegion: string,
    entitlements: PurchaseEntitlement[],
    enableNewUsage?: boolean,
    enableZelt?: boolean,
  ): Promise<TenancyUsage | null> => {
    const capabilities = await getCompartmentCapability(createClient, homeRegion);
    // These checks come before any cost request, so a tenancy without billing costs one capability
    // call.
    if (!isBillingSwitchedOn(capabilities)) return null;
    const account = capabilities.accountInfo;
    if (isFreeTierOnlyAccount(account) || isLegacyExpiredPromoAccount(account)) return null;

    const tenancyId = await getUserTenant();
    // An active promotion ends the decision here, even with a null result: it does not fall
    // through to the purchase or pay-as-you-go paths.
    if (isActivePromotionAccount(account)) {
      return saveToStore(
        await getPromotionUsage(createClient, tenancyId, homeRegion, entitlements, enableNewUsage),
      );
    }
    const purchased = await (enableZelt ? usageOfSubscription : usageOfPurchases)(
      createClient,
      homeRegion,
      tenancyId,
    );
    // Null and paid usage both leave here. Only the PAYG marker leads on to the usage records.
    if (purchased !== UsageType.PAYG) return purchased;
    return saveToStore(await getPayAsYouGoUsage(createClient, tenancyId, homeRegion, enableNewUsage));
  },
  ' Billing API utils: getUsage',
);

/**
 * Null leaves the store as it was, so an earlier usage is not cleared.
 */
function saveToStore(usage: TenancyUsage | null) {
  if (usage) store.dispatch({ type: ACTIONS.Billing, payload: { usage } });
  return usage;
}

/**
 * PAYG means that there is nothing prepaid and usage must be summed, null that no single figure
 * can be shown.
 */
type Purchased = TenancyUsage | typeof UsageType.PAYG | null;

async function usageOfSubscription(
  createClient: CreateClient,
  region: string,
  tenancyId: string,
): Promise<Purchased> {
  // The response is null unless the tenancy has exactly one organization subscription.
  const response = await getZeltSubscriptionInfo(createClient, region, tenancyId);
  const summary = summarizeZeltSubscription(response?.items);
  if (!summary) return null;
  const commitment = currentCommitment(summary, new Date());
  // `typeof null` is also 'object', hence the second test. The PAYG marker and null are passed on
  // unchanged.
  return typeof commitment === 'object' && commitment
    ? getPaidUsageFromZelt(commitment, summary.currency)
    : commitment;
}

async function usageOfPurchases(
  createClient: CreateClient,
  region: string,
  tenancyId: string,
): Promise<Purchased> {
  const infos = await getSubscriptionInfo(createClient, region, tenancyId);
  // `infos` is undefined after a 404, which counts as pay-as-you-go and not as an error.
  if (!infos || isPAYGOSubscription(infos)) return UsageType.PAYG;
  const [info, ...others] = infos;
  // Two current purchases have no common total, so they give null and not the first one's figures.
  return info && others.length === 0 ? getPaidUsage(info) : null;
}

export const getPromotionUsage = traced(
  'getPromotionUsage',
  async (
    createClient: CreateClient,
    tenancyId: string,
    region: string,
    entitlements: PurchaseEntitlement[],
    enableNewUsage?: boolean,
  ): Promise<TenancyUsage | null> => {
    const { timeStart, timeEnd, amount, isIntentToPay, currencyUnit } =
      getCloudCMSummary(entitlements)?.promotion ?? {};
    // An amount of 0 also ends here, as do missing dates.
    if (!timeStart || !timeEnd || !amount) return null;
    const now = new Date();
    const start = new Date(timeStart);
    const end = new Date(timeEnd);
    // Past the end, a customer who intends to pay gets null before any usage is requested.
    if (isIntentToPay && now > end) return null;

    // Usage is summed up to the earlier of the promotion's end and now. A promotion that ended on
    // 10 July is not charged with usage of 15 July.
    const records = await getUsageWithCost(
      createClient,
      tenancyId,
      start,
      end < now ? end : now,
      region,
      enableNewUsage,
    );
    const amountUsed = calculateTotalUsageCost(records);
    // A customer who intends to pay becomes a paying customer once the credits are used up.
    if (isIntentToPay && amountUsed >= amount) return null;
    // The currency is the promotion's own and not that of the usage records, because `totalAmount`
    // is stated in it.
    return {
      totalAmount: amount,
      amountUsed,
      currencyCode: getLocalizedCurrency(currencyUnit || DEFAULT_CURRENCY_CODE),
      ...daysOf(start, end),
      type: UsageType.PROMO,
    };
  },
  'Billing API Utils: Promotion Usage',
);

export const getPayAsYouGoUsage = traced(
  'getPayAsYouGoUsage',
  async (
    createClient: CreateClient,
    tenancyId: string,
    region: string,
    enableNewUsage?: boolean,
  ): Promise<TenancyUsage | null> => {
    const now = new Date();
    const { start, end } = monthOf(now);
    // Requests run only to now, though the days below are counted over the whole month.
    const records = await getUsageWithCost(createClient, tenancyId, start, now, region, enableNewUsage);
    // There is no `totalAmount`, as nothing was bought in advance. `computeUsage` treats it as 0
    // in its check.
    return {
      amountUsed: calculateTotalUsageCost(records),
      currencyCode: getLocalizedCurrency(getCurrencyCode(records)),
      ...daysOf(start, end),
      type: UsageType.PAYG,
    };
  },
  'Billing API Utils: PayGo Usage',
);

/**
 * Needs no request: with 1000 purchased and a balance of 250, 750 is used. A missing number counts
 * as 0 in the subtraction.
 */
export const getPaidUsage = traced(
  'getPaidUsage',
  async (info: PurchaseInfo): Promise<TenancyUsage> => ({
    totalAmount: info.billTotalPurchased,
    amountUsed: (info.billTotalPurchased ?? 0) - (info.billTotalBalance ?? 0),
    currencyCode: getLocalizedCurrency(info.billCurrency || DEFAULT_CURRENCY_CODE),
    ...daysOf(new Date(info.billStart), new Date(info.billEnd)),
    type: UsageType.PAID,
  }),
  'Billing API Utils: Paid Usage',
);

const getPaidUsageFromZelt = traced(
  'getPaidUsageFromZelt',
  async (commitment: Commitment, currency?: string): Promise<TenancyUsage> => {
    // The quantities are strings and lose their fraction: '1000.75' and '250.5' give 1000 - 250 =
    // 750. Text that isn't a number becomes NaN, which `computeUsage` rejects.
    const quantity = Number.parseInt(commitment.quantity || '0', 10);
    return {
      totalAmount: quantity,
      amountUsed: quantity - Number.parseInt(commitment.availableAmount || '0', 10),
      currencyCode: getLocalizedCurrency(currency || DEFAULT_CURRENCY_CODE),
      ...daysOf(new Date(commitment.timeStart), new Date(commitment.timeEnd)),
      type: UsageType.PAID,
    };
  },
  'Billing API Utils: Paid Usage from Zelt',
);

/** Days count up to yesterday: today's usage is not complete. */
function daysOf(start: Date, end: Date) {
  // At noon on 15 July, a period from 1 July has 14 days used.
  return { totalDays: daysBetween(start, end), daysUsed: daysBetween(start, yesterdayOf(new Date())) };
}

/** The usage records of the period, including its last day. */
export const getUsageWithCost = traced(
  'getUsageWithCost',
  async (
    createClient: CreateClient,
    tenancyId: string,
    startDate: Date,
    endDate: Date,
    region: string,
    enableNewUsage?: boolean,
  ) => {
    // Both bounds are moved to the start of a day, and the end to the next day, because it is
    // exclusive. Now on 15 July gives an end of 16 July, so today's records are included.
    const start = startOfDay(startDate);
    const end = startOfDay(endDate, 1);
    const granularity = getGranularity(start, end);
    // This service takes the whole period in one request, the other one needs it split into
    // windows.
    if (enableNewUsage) {
      const { usageAggregation } = await getSummarizedUsages(
        createClient,
        tenancyId,
        start,
        end,
        region,
        granularity,
      );
      return usageAggregation.items;
    }
    const responses = await getUsageRecords(
      createClient,
      getUsageDates(start, end),
      tenancyId,
      granularity,
      region,
    );
    // The windows come back in date order, so the joined list does too.
    return responses.flatMap(({ data }) => data);
  },
  'Billing API Utils: Usage Cost',
);

/** Depending on the service, a record has either its own amount or a list of costs. */
export function calculateTotalUsageCost(records: UsageRecord[] = []): number {
  // A record without `costs` stands for its own cost. An empty `costs` list adds nothing, even if
  // the record has an amount.
  const costs = records.flatMap((record) => record.costs ?? record);
  return costs.reduce((total, { computedAmount }) => total + (computedAmount ?? 0), 0);
}

/**
 * Takes the first currency that isn't empty. Without one, or without records, the default is used.
 */
export function getCurrencyCode(records: UsageRecord[]): string {
  return records.find(({ currency }) => currency)?.currency ?? DEFAULT_CURRENCY_CODE;
}
