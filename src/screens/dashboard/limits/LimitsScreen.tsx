import { useEffect, useEffectEvent, useState } from 'react';
import { Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { PelmAuthenticator, SDKAuthProvider } from 'src/auth';
import { Announcement } from 'src/components/announce';
import { BackButtonHeader } from 'src/components/BackButtonHeader';
import { CompartmentPicker } from 'src/components/CompartmentPicker';
import { DropdownPicker } from 'src/components/DropdownPicker';
import { InfoModal } from 'src/components/InfoModal';
import { InfoText } from 'src/components/InfoText';
import type { AppNavigation } from 'src/components/navigators';
import { PageFrame } from 'src/components/PageFrame';
import { PlaceholderLoader } from 'src/components/Placeholders';
import { Text } from 'src/components/Text';
import { LIMITSPAGE, LoadTime, None, SEARCHLIMITS } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import {
  fontSize,
  MIN_TOUCH_SIZE,
  PAGE_MARGIN,
  PRESSED_OPACITY,
  Spacing,
  styles,
} from 'src/foundation/theme';
import {
  EventType,
  logAllTelemetry,
  Metrics,
  mark,
  measureAndEmit,
  PageVisitMetrics,
  postAnalytics,
  TelemetryType,
} from 'src/telemetry';
import { LimitItemContainer } from './LimitItem';
import { type Failure, type LimitListRow, type Resource, useLimitSearch, useServices } from './limits';

const DEFAULT_SERVICE: Resource = { name: 'Analytics', value: 'analytics' };
const NO_SERVICE: Resource = { name: None, value: '' };

/** A service's limits, and how much of each is still available. */
export function LimitsScreen({ navigation }: { navigation: AppNavigation }) {
  return (
    <PageFrame page={LIMITSPAGE} navigation={navigation}>
      <LimitsView navigation={navigation} />
    </PageFrame>
  );
}

function LimitsView({ navigation }: { navigation: AppNavigation }) {
  const { services, retryIfFailed } = useServices();
  const onFocus = useEffectEvent(retryIfFailed);
  useEffect(() => navigation.addListener('focus', () => onFocus()), [navigation]);
  const [picked, setPicked] = useState(DEFAULT_SERVICE);
  const selected = services.data?.length === 0 ? NO_SERVICE : picked;
  const search = useLimitSearch(selected.value);
  const [dismissed, setDismissed] = useState<Failure[]>([]);
  useEffect(() => mark(Metrics.LIMIT_LIST), []);
  useEffect(() => {
    if (!services.isLoading) measureAndEmit(Metrics.LIMIT_LIST, LoadTime);
  }, [services.isLoading]);

  const failures = services.isLoading || search.isLoading ? [] : [search.failure, services.error];
  const failure = failures.find((each) => each && !dismissed.includes(each));
  const limitCount = search.rows.filter(({ kind }) => kind === 'limit').length;
  const hasMore = search.rows.length > limitCount;

  function searchLimits() {
    postAnalytics(SEARCHLIMITS, EventType.CLICK_EVENT);
    logAllTelemetry(PageVisitMetrics.LIMITS_LIST, TelemetryType.PageView, {
      analyticsMetricName: LIMITSPAGE,
    });
    search.start();
  }

  return (
    <View style={styles.container}>
      {limitCount > 0 && (
        <Announcement text={`${t('HomeScreen.limits')}: ${limitCount}${hasMore ? '+' : ''}`} />
      )}
      <BackButtonHeader title={t('HomeScreen.limits')} navigation={navigation} />
      <ScrollView contentContainerStyle={styles.listItems}>
        <View style={local.header}>
          <InfoText message={t('InfoText.limits')} style={{ paddingHorizontal: PAGE_MARGIN }} />
          <CompartmentPicker />
          <DropdownPicker
            // The picker reads `defaultValue` only on mount, so remount it when the list becomes empty or filled.
            key={selected === NO_SERVICE ? 'empty' : 'filled'}
            list={services.data ?? []}
            state={services.isLoading ? 'loading' : services.error && 'failed'}
            onOpen={retryIfFailed}
            defaultValue={selected}
            updateFunction={setPicked}
            headerText={t('Limits.selectResource')}
          />
        </View>
        <View style={styles.limitsSearchArea}>
          <Pressable
            accessibilityRole="button"
            accessibilityLabel={t('Limits.searchLimits')}
            testID={t('Limits.searchLimits')}
            onPress={searchLimits}
            style={({ pressed }) => [styles.limitsSearchButton, pressed && { opacity: PRESSED_OPACITY }]}
          >
            <Image source={ImageCatalog.search} style={styles.limitsSearchImage} />
            <Text style={styles.limitsSearchText}>{t('Limits.searchLimits')}</Text>
          </Pressable>
        </View>
        <View testID={t('AccessibilityLabelsAndHints.limitsList')}>
          {search.rows.map((row, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a limit may come once for each domain; rows never move.
            <Row key={index} row={row} continueSearch={search.continueSearch} />
          ))}
        </View>
      </ScrollView>
      {failure && (
        <FailureDialog
          key={dismissed.length}
          failure={failure}
          onDismiss={() => setDismissed([...dismissed, failure])}
        />
      )}
    </View>
  );
}

function Row({ row, continueSearch }: { row: LimitListRow; continueSearch: () => void }) {
  switch (row.kind) {
    case 'limit':
      return <LimitItemContainer limitValue={row.limit} serviceName={row.service} />;
    case 'loading':
      return <PlaceholderLoader text="" />;
    case 'more':
      return (
        <Pressable accessibilityRole="button" onPress={continueSearch} style={local.more}>
          <Text style={[styles.boldText, local.moreText]}>{t('Common.loadMore')}</Text>
        </Pressable>
      );
  }
}

function FailureDialog({ failure, onDismiss }: { failure: Failure; onDismiss: () => void }) {
  const { isDenied } = failure;
  const signedIn = SDKAuthProvider.getKeySession() || PelmAuthenticator.getInstance().isSecurityTokenAlive();
  const reason = signedIn ? 'ErrorMessages.genericSubError' : 'ErrorMessages.tokenExpired';
  return (
    <InfoModal
      headerText={t(isDenied ? 'ErrorMessages.accessDenied' : 'ErrorMessages.limitsError')}
      messageText={t(isDenied ? 'ErrorMessages.lowerPermissionError' : reason)}
      firstButtonText={t('Common.ok')}
      viewModalAction={onDismiss}
    />
  );
}

const local = StyleSheet.create({
  header: { gap: Spacing.m },
  more: {
    alignSelf: 'center',
    justifyContent: 'center',
    minHeight: MIN_TOUCH_SIZE,
    paddingHorizontal: PAGE_MARGIN,
  },
  moreText: { fontSize: fontSize(13) },
});
