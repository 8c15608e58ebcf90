import { useEffect } from 'react';
import { fetchTokenDetails } from 'src/auth';
import { ErrorLoading } from 'src/components/ErrorLoading';
import { KeyFailure } from 'src/components/KeyFailure';
import { useLoad } from 'src/components/loads';
import type { AppNavigation } from 'src/components/navigators';
import { useUpdateLog } from 'src/components/useUpdateLog';
import { useTokenDead } from 'src/data/useTokenDead';
import { HOMEPAGE, LoadTime, lastActiveUserKYRID, TovrelUser } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { storeData } from 'src/foundation/storage';
import {
  logAllTelemetry,
  Metrics,
  mark,
  measureAndEmit,
  PageVisitMetrics,
  TelemetryType,
} from 'src/telemetry';
import { useAnnouncements } from './announcements';
import { useBilling } from './billing';
import { HomeView } from './HomeView';
import { useOffer } from './offer';

/** The first page after sign-in: what fires, what it costs, what there is to know. Its parts arrive one by one. */
export function HomeScreen({ navigation }: { navigation: AppNavigation }) {
  const { result: token } = useLoad('', rememberUser);
  const announcements = useAnnouncements();
  const offer = useOffer();
  const billing = useBilling(offer.settled);
  const tokenDead = useTokenDead();
  useUpdateLog('Home', { ...announcements, billing }, {});

  const openedBy = announcements.loading ? undefined : token;
  useEffect(() => {
    if (!openedBy) return;
    measureAndEmit(Metrics.HOMEPAGE_INIT_LOAD, LoadTime);
    measureAndEmit(Metrics.HOMEPAGE_LOAD_TIME, LoadTime);
    logAllTelemetry(PageVisitMetrics.HOMEPAGE, TelemetryType.PageView, { analyticsMetricName: HOMEPAGE });
    if (openedBy.domain_name)
      logAllTelemetry(TovrelUser, TelemetryType.PageView, { analyticsMetricName: TovrelUser });
  }, [openedBy]);

  if (tokenDead)
    return <ErrorLoading message={t('ErrorMessages.sessionTimeoutError')} navigator={navigation} />;
  if (billing?.keyPairingFail) return <KeyFailure page={HOMEPAGE} navigation={navigation} />;
  return (
    <HomeView
      accountName={token?.name}
      announcements={announcements}
      billing={billing}
      offer={offer}
      navigation={navigation}
    />
  );
}

/** The accounts page marks this user as the active one. */
async function rememberUser() {
  mark(Metrics.HOMEPAGE_INIT_LOAD);
  mark(Metrics.HOMEPAGE);
  const token = (await fetchTokenDetails().catch(() => undefined)) ?? {};
  await storeData(lastActiveUserKYRID, token.sub || token.user);
  return token;
}
