import { isKeyUnpaired, useLoad } from 'src/components/loads';
import { regionOrHome, usePlace } from 'src/data/place';
import { getErrorStatusCode, isSwitchOn } from 'src/foundation/appUtils';
import { FeatureFlags, LoadTime } from 'src/foundation/constants';
import { useSection } from 'src/foundation/store';
import type { TenancyUsage } from 'src/foundation/types';
import { APITimingMetrics, LoggerClient, Metrics, mark, measureAndEmit } from 'src/telemetry';
import { checkTasWhitelistForTenant } from '../billing/account';
import { getUsage } from '../billing/billingApiUtils';
import { getPurchaseEntitlements } from '../billing/billingServices';

export interface Billing {
  /** Without a figure there is nothing to show, and that is no failure. */
  usage?: TenancyUsage;
  usageFetchError?: boolean;
  keyPairingFail?: boolean;
}

/** The entitlements are those of the active region, the usage is counted in the home region. */
async function loadBilling(
  regionName: string | undefined,
  homeRegionName: string | undefined,
  enableNewUsage: boolean,
  enableZelt: boolean,
): Promise<Billing> {
  try {
    const entitlements = await getPurchaseEntitlements(await regionOrHome(regionName));
    if (!entitlements || !checkTasWhitelistForTenant(entitlements)) return {};
    try {
      mark(APITimingMetrics.GET_USAGE);
      const usage = await getUsage(
        await regionOrHome(homeRegionName),
        entitlements,
        enableNewUsage,
        enableZelt,
      );
      if (usage) measureAndEmit(APITimingMetrics.GET_USAGE, LoadTime);
      measureAndEmit(Metrics.HOMEPAGE, LoadTime);
      return { usage: usage ?? undefined };
    } catch (error) {
      return { usageFetchError: true, keyPairingFail: await isKeyUnpaired(getErrorStatusCode(error)) };
    }
  } catch (error) {
    LoggerClient.getLoggerClient().error('checkBillingWhitelist - HomeContainer', error);
    return { keyPairingFail: await isKeyUnpaired(getErrorStatusCode(error)) };
  }
}

/** Loads once, when `mayAsk` turns true. Later changes of the region ask for nothing. */
export function useBilling(mayAsk: boolean): Billing | undefined {
  const flags = useSection(FeatureFlags) ?? {};
  const { regionName, homeRegionName } = usePlace();
  const isOff = isSwitchOn(flags.disableBillingWidget);
  const { result, isCurrent } = useLoad(String(mayAsk && !isOff), async () => {
    if (!mayAsk || isOff) return undefined;
    const { enableNewUsage, enableZelt } = flags;
    return loadBilling(regionName, homeRegionName, isSwitchOn(enableNewUsage), isSwitchOn(enableZelt));
  });
  if (isOff) return {};
  return isCurrent ? result : undefined;
}
