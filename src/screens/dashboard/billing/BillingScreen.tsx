import { useEffect } from 'react';
import { ErrorLoading } from 'src/components/ErrorLoading';
import type { AppNavigation } from 'src/components/navigators';
import { PageFrame } from 'src/components/PageFrame';
import { PlaceholderLoader } from 'src/components/Placeholders';
import { BILLINGPAGE, LoadTime } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { Metrics, measureAndEmit } from 'src/telemetry';
import { BillingView } from './BillingView';
import { useTrialUsage } from './useTrialUsage';

/** The credits and days that a trial account has used. */
export function BillingScreen({ navigation }: { navigation: AppNavigation }) {
  return (
    <PageFrame page={BILLINGPAGE} navigation={navigation} checksTimeout={false}>
      <Content navigation={navigation} />
    </PageFrame>
  );
}

function Content({ navigation }: { navigation: AppNavigation }) {
  const { isLoading, capabilityLoadError, usageLoadError, usage } = useTrialUsage();
  const isShown = !isLoading && !capabilityLoadError && !usageLoadError;
  useEffect(() => {
    if (isShown) measureAndEmit(Metrics.BILLING, LoadTime);
  }, [isShown]);

  if (isShown) return <BillingView usage={usage} navigation={navigation} />;
  if (isLoading) return <PlaceholderLoader text={t('Billing.loadingBillingPage')} />;
  const message = t(usageLoadError ? 'ErrorMessages.usageLoadError' : 'ErrorMessages.capabilityLoadError');
  return <ErrorLoading message={message} navigator={navigation} />;
}
