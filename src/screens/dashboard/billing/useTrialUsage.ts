import { type CreateClient, regionOrHome, useActiveScope, useCloudQuery } from 'src/data';
import { FeatureFlags } from 'src/foundation/constants';
import { useSection } from 'src/foundation/store';
import { APITimingMetrics, Metrics, mark, reportFailure } from 'src/telemetry';
import { logError } from 'src/telemetry/tracing';
import { isActivePromotionAccount } from './account';
import { getCompartmentCapability, getPurchaseEntitlements } from './billingServices';
import { computeUsage } from './computeUsage';

async function isOnTrial(createClient: CreateClient, homeRegionName: string | undefined): Promise<boolean> {
  mark(Metrics.BILLING);
  try {
    const { accountInfo } = await getCompartmentCapability(createClient, await regionOrHome(homeRegionName));
    if (accountInfo) return isActivePromotionAccount(accountInfo);
    const error = new Error('The capabilities lack the account information.');
    createClient.report(`ERROR_${APITimingMetrics.CAPABILITY}`, error, reportFailure);
    throw error;
  } catch (error) {
    createClient.report('Billing capabilities', error, logError);
    throw error;
  }
}

/** `usage` is undefined unless the account is on trial and has usage data. A region change doesn't reload it. */
export function useTrialUsage() {
  const flags = useSection(FeatureFlags) ?? {};
  const { regionName, homeRegionName } = useActiveScope();
  const trial = useCloudQuery({
    key: ['isOnTrial'],
    load: (_, { createClient }) => isOnTrial(createClient, homeRegionName),
  });
  const usage = useCloudQuery({
    key: ['trialUsage'],
    enabled: trial.data === true,
    // Old credits must not show as those that are used up now.
    hidesFailures: () => false,
    metrics: { error: `ERROR_${Metrics.BILLING_ERROR}` },
    async load(_, { createClient }) {
      const entitlements = await getPurchaseEntitlements(createClient, await regionOrHome(regionName));
      return computeUsage(createClient, homeRegionName, entitlements, flags);
    },
  });
  // The trial may end while the page is open.
  const isTrial = trial.data === true;
  return {
    isLoading: trial.isLoading || (isTrial && !usage.error && (usage.isLoading || usage.isOutdated)),
    capabilityLoadError: Boolean(trial.error),
    usageLoadError: isTrial && Boolean(usage.error),
    usage: (isTrial && usage.data) || undefined,
  };
}
