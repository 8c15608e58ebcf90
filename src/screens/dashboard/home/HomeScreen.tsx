import { useEffect, useRef } from 'react';
import type { AppNavigation } from 'src/components/navigators';
import { PageFrame } from 'src/components/PageFrame';
import { useUpdateLog } from 'src/components/useUpdateLog';
import { useClaims } from 'src/data';
import { HOMEPAGE, LoadTime, lastActiveUserKYRID, TovrelUser } from 'src/foundation/constants';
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
import { useAutoSignInOffer } from './autoSignInOffer';
import { useBilling } from './billing';
import { HomeView } from './HomeView';

/** The first screen after sign-in. Alarms, billing and announcements load independently. */
export function HomeScreen({ navigation }: { navigation: AppNavigation }) {
  const token = useClaims();
  const announcements = useAnnouncements();
  const offer = useAutoSignInOffer();
  const billing = useBilling(offer.settled);
  useUpdateLog('Home', { ...announcements, billing }, {});

  useEffect(() => {
    mark(Metrics.HOMEPAGE_INIT_LOAD);
    mark(Metrics.HOMEPAGE);
  }, []);

  const userId = token?.sub || token?.user;
  useEffect(() => {
    if (userId) storeData(lastActiveUserKYRID, userId);
  }, [userId]);

  const claimsOnceLoaded = announcements.loading ? undefined : token;
  const isViewReported = useRef(false);
  useEffect(() => {
    if (!claimsOnceLoaded || isViewReported.current) return;
    isViewReported.current = true;
    measureAndEmit(Metrics.HOMEPAGE_INIT_LOAD, LoadTime);
    measureAndEmit(Metrics.HOMEPAGE_LOAD_TIME, LoadTime);
    logAllTelemetry(PageVisitMetrics.HOMEPAGE, TelemetryType.PageView, { analyticsMetricName: HOMEPAGE });
    if (claimsOnceLoaded.domain_name)
      logAllTelemetry(TovrelUser, TelemetryType.PageView, { analyticsMetricName: TovrelUser });
  }, [claimsOnceLoaded]);

  return (
    <PageFrame page={HOMEPAGE} navigation={navigation}>
      <HomeView
        accountName={token && (token.name ?? '')}
        announcements={announcements}
        billing={billing}
        offer={offer}
        navigation={navigation}
      />
    </PageFrame>
  );
}
