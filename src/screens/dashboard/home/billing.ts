import { regionOrHome, useActiveScope, useCloudQuery } from 'src/data';
import { isFlagOn } from 'src/foundation/appUtils';
import { FeatureFlags, LoadTime } from 'src/foundation/constants';
import { useSection } from 'src/foundation/store';
import type { TenancyUsage } from 'src/foundation/types';
import { LoggerClient, Metrics, measureAndEmit } from 'src/telemetry';
import { checkTasWhitelistForTenant } from '../billing/account';
import { getPurchaseEntitlements } from '../billing/billingServices';
import { computeUsage } from '../billing/computeUsage';

export interface Billing {
  /** Without a figure there is nothing to show, and that is no failure. */
  usage?: TenancyUsage;
  usageFetchError?: boolean;
}

/** The tenancy's entitlements, or null when it shows no billing here. */
async function checkBillingWhitelist(regionName: string | undefined) {
  try {
    const entitlements = await getPurchaseEntitlements(await regionOrHome(regionName));
    return checkTasWhitelistForTenant(entitlements) ? entitlements : null;
  } catch (error) {
    LoggerClient.getLoggerClient().error('checkBillingWhitelist - HomeContainer', error);
    throw error;
  }
}

/** Loads once, when `mayAsk` turns true; absent until then. Billing is tenancy-wide, so no key holds a region. */
export function useBilling(mayAsk: boolean): Billing | undefined {
  const flags = useSection(FeatureFlags) ?? {};
  const { regionName, homeRegionName } = useActiveScope();
  const isOff = isFlagOn(flags.disableBillingWidget);

  const { data: entitlements, isLoading } = useCloudQuery({
    key: ['billingWhitelist'],
    enabled: mayAsk && !isOff,
    load: () => checkBillingWhitelist(regionName),
  });
  const usage = useCloudQuery({
    key: ['homeUsage'],
    enabled: Boolean(entitlements),
    async load() {
      const figure = await computeUsage(homeRegionName, entitlements ?? [], flags);
      measureAndEmit(Metrics.HOMEPAGE, LoadTime);
      return figure;
    },
  });

  if (isOff || (!isLoading && !entitlements)) return {};
  if (usage.isLoading) return undefined;
  return usage.error ? { usageFetchError: true } : { usage: usage.data ?? undefined };
}
