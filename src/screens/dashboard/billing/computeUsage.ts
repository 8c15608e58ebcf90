/*
 * Resolves the region, reads the flags and loads the usage through `getUsage`, then checks its
 * numbers before a screen gets them. The load time is measured only for a usage that passes the
 * check.
 */
import { type CreateClient, regionOrHome } from 'src/data';
import { isFlagOn } from 'src/foundation/appUtils';
import { LoadTime } from 'src/foundation/constants';
import type { FeatureFlagsDocument, TenancyUsage } from 'src/foundation/types';
import { APITimingMetrics, mark, measureAndEmit } from 'src/telemetry';
import type { PurchaseEntitlement } from './account';
import { getUsage } from './billingApiUtils';

/** The usage shown on the home and billing screens. It is always requested from the home region. */
export async function computeUsage(
  createClient: CreateClient,
  homeRegionName: string | undefined,
  entitlements: PurchaseEntitlement[],
  { enableNewUsage, enableZelt }: FeatureFlagsDocument,
): Promise<TenancyUsage | null> {
  mark(APITimingMetrics.GET_USAGE);
  const region = await regionOrHome(homeRegionName);
  const usage = await getUsage(
    createClient,
    region,
    entitlements,
    isFlagOn(enableNewUsage),
    isFlagOn(enableZelt),
  );
  if (!usage) return null;
  // Pay-as-you-go usage has no total, so 0 keeps it from failing the check below.
  const { amountUsed, totalAmount = 0, daysUsed, totalDays } = usage;
  // An unreadable date arrives here as a NaN day count, and undefined fails as well.
  if (![amountUsed, totalAmount, daysUsed, totalDays].every(Number.isFinite)) {
    throw new Error('An amount or a date in the billing data is invalid.');
  }
  measureAndEmit(APITimingMetrics.GET_USAGE, LoadTime);
  return usage;
}
