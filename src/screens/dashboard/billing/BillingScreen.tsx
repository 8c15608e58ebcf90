import { useEffect } from 'react';
import { ErrorLoading } from 'src/components/ErrorLoading';
import { useLoad } from 'src/components/loads';
import type { AppNavigation } from 'src/components/navigators';
import { PlaceholderLoader } from 'src/components/Placeholders';
import { regionOrHome, usePlace } from 'src/data/place';
import { isSwitchOn } from 'src/foundation/appUtils';
import { FeatureFlags, LoadTime } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { useSection } from 'src/foundation/store';
import type { FeatureFlagsDocument, TenancyUsage } from 'src/foundation/types';
import { APITimingMetrics, Metrics, mark, measureAndEmit } from 'src/telemetry';
import { logError } from 'src/telemetry/tracing';
import { isActivePromotionAccount } from './account';
import { BillingView } from './BillingView';
import { getUsage } from './billingApiUtils';
import { getCompartmentCapability, getPurchaseEntitlements, reportFailure } from './billingServices';

interface Loaded {
  /** Absent unless the account is on trial and has a figure. */
  usage?: TenancyUsage;
  failure?: 'ErrorMessages.capabilityLoadError' | 'ErrorMessages.usageLoadError';
}

async function loadTrial(
  regionName: string | undefined,
  homeRegionName: string | undefined,
  flags: FeatureFlagsDocument,
): Promise<Loaded> {
  mark(Metrics.BILLING);
  const home = await regionOrHome(homeRegionName);
  try {
    const capabilities = await getCompartmentCapability(home);
    if (!capabilities?.accountInfo) throw new Error('The capabilities tell nothing of the account.');
    if (!isActivePromotionAccount(capabilities.accountInfo)) return {};
  } catch (error) {
    logError('Billing capabilities', error);
    return { failure: 'ErrorMessages.capabilityLoadError' };
  }
  try {
    const entitlements = (await getPurchaseEntitlements(await regionOrHome(regionName))) ?? [];
    mark(APITimingMetrics.GET_USAGE);
    const { enableNewUsage, enableZelt } = flags;
    const usage = await getUsage(home, entitlements, isSwitchOn(enableNewUsage), isSwitchOn(enableZelt));
    if (usage) measureAndEmit(APITimingMetrics.GET_USAGE, LoadTime);
    return { usage: usage ?? undefined };
  } catch (error) {
    reportFailure(`ERROR_${Metrics.BILLING_ERROR}`, error);
    return { failure: 'ErrorMessages.usageLoadError' };
  }
}

/** How much of a trial is left. It loads once; a change of region changes nothing. */
export function BillingScreen({ navigation }: { navigation: AppNavigation }) {
  const flags = useSection(FeatureFlags) ?? {};
  const { regionName, homeRegionName } = usePlace();
  const { result } = useLoad('', () => loadTrial(regionName, homeRegionName, flags));
  useEffect(() => {
    if (result && !result.failure) measureAndEmit(Metrics.BILLING, LoadTime);
  }, [result]);

  if (!result) return <PlaceholderLoader text={t('Billing.loadingBillingPage')} />;
  if (result.failure) return <ErrorLoading message={t(result.failure)} navigator={navigation} />;
  return <BillingView usage={result.usage} navigation={navigation} />;
}
