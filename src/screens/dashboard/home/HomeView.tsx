import { useDeferredValue, useEffect, useState } from 'react';
import { BackHandler, Image, Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { getIDPTokenPart } from 'src/auth';
import { ErrorBanner } from 'src/components/ErrorBanner';
import { HeaderLogo } from 'src/components/HeaderLogo';
import { InfoModal } from 'src/components/InfoModal';
import { keyOutcomeToasts } from 'src/components/keyOutcome';
import { InlineLink } from 'src/components/Link';
import type { AppNavigation } from 'src/components/navigators';
import { useSession } from 'src/components/session';
import { Text } from 'src/components/Text';
import { ToastNotifier } from 'src/components/ToastNotifier';
import { ACCOUNTS, ACTIONS, AuthDocUrl, VelkorSupport, VelkorSupportURL } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { useSection } from 'src/foundation/store';
import { Colors, Spacing, styles } from 'src/foundation/theme';
import { logAllTelemetry, Metrics, TelemetryType } from 'src/telemetry';
import { AlarmsScreen } from '../alarms/AlarmsScreen';
import type { useAnnouncements } from './announcements';
import type { Notice, useAutoSignInOffer } from './autoSignInOffer';
import type { Billing } from './billing';
import { HomeBillingWidget } from './HomeBillingWidget';
import { ResourceCards } from './ResourceCard';
import { SignOutConfirmModal } from './SignOutConfirmModal';
import { ANNOUNCEMENT_HEIGHT, AnnouncementSkeleton, SwipeableAnnouncements } from './SwipeableAnnouncements';
import { TapGuard } from './TapGuard';

interface Props {
  /** The token's name claim: "provider/name" for a federated user. Undefined while it loads, empty if there is none. */
  accountName?: string;
  announcements: ReturnType<typeof useAnnouncements>;
  /** Undefined for a customer without charges. */
  billing?: Billing;
  offer: ReturnType<typeof useAutoSignInOffer>;
  navigation: AppNavigation;
}

export function HomeView({ accountName, announcements, billing, offer, navigation }: Props) {
  const { compartmentItems = [] } = useSection(ACTIONS.CompartmentList) ?? {};
  const { last } = useSession().home;
  const { regions = [] } = useSection(ACTIONS.RegionsSubscribed) ?? {};
  const isUnsupported = useSection(ACTIONS.ActiveRegion)?.activeRegion?.regionNotSupportedBySdk;
  // Restarting the app, as the load error suggests, doesn't help in an unsupported region.
  const hasLoadError = regions.length === 0 ? !isUnsupported : compartmentItems.length === 0;
  const [name = ''] = getIDPTokenPart(accountName);
  // Announcement rows are slow to render, so let the alarms render first.
  const deferredAnnouncements = useDeferredValue(announcements);

  return (
    <View style={styles.container}>
      {offer.notice && (
        <OfferToast key={offer.notice} notice={offer.notice} accountName={name} onClose={offer.closeNotice} />
      )}
      <ScrollView contentContainerStyle={local.page}>
        <TapGuard>
          {hasLoadError && <LoadError />}
          <HeaderLogo source={ImageCatalog.headerLogoBlack} style={styles.homeIconHeader} />
          <Announcements {...deferredAnnouncements} expectedCount={last.shownAnnouncements ?? 0} />
          {accountName === undefined && <View style={styles.accountShortcutButton} />}
          {accountName && <AccountShortcut accountName={name} navigation={navigation} />}
          <AlarmsScreen homePageView navigation={navigation} />
          <HomeBillingWidget billing={billing} navigation={navigation} />
          <ResourceCards navigation={navigation} />
        </TapGuard>
      </ScrollView>
      <Dialogs offer={offer} navigation={navigation} />
    </View>
  );
}

interface OfferToastProps {
  notice: Notice;
  accountName: string;
  onClose: () => void;
}

function OfferToast({ notice, accountName, onClose }: OfferToastProps) {
  const toast =
    notice === 'alreadyListed'
      ? {
          message: t('AccountsPage.duplicateAccountMessage', { accountName }),
          color: Colors.informationalBlue,
        }
      : keyOutcomeToasts[notice];
  return <ToastNotifier {...toast} onCloseCallback={onClose} />;
}

/** Shown when the regions or compartments failed to load. They may still arrive. */
const LoadError = () => (
  <View style={[styles.loadErrorViewContainer, { marginBottom: Spacing.m }]}>
    <Text style={[styles.loadErrorMainText, styles.loadErrorTextContainer]}>
      {t('HomeScreen.initialLoadError')}
      <InlineLink url={VelkorSupportURL} style={styles.loadErrorSubTextUnderline}>
        {VelkorSupport}
      </InlineLink>
    </Text>
  </View>
);

interface AnnouncementsProps extends ReturnType<typeof useAnnouncements> {
  /** Their room, which a failure takes too. Where there were none, nobody misses any. */
  expectedCount: number;
}

function Announcements({ loading, expectedCount, announcements, dismiss }: AnnouncementsProps) {
  if ((announcements?.length ?? expectedCount) === 0) return null;
  if (loading)
    return (
      <View style={local.announcements}>
        {Array.from({ length: expectedCount }, (_, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: the skeletons are identical.
          <AnnouncementSkeleton key={index} />
        ))}
      </View>
    );
  if (!announcements) {
    const height = expectedCount * (ANNOUNCEMENT_HEIGHT + Spacing.s) - Spacing.s;
    return (
      <ErrorBanner message={t('HomeScreen.announcementError')} style={{ height, marginBottom: Spacing.s }} />
    );
  }
  return (
    <View
      role="group"
      accessibilityLabel={t('AccessibilityLabelsAndHints.announcements')}
      style={local.announcements}
    >
      {announcements.map((row, index) => (
        <SwipeableAnnouncements key={row.id} row={row} index={index} refreshAnnouncements={dismiss} />
      ))}
    </View>
  );
}

function AccountShortcut({ accountName, navigation }: { accountName: string; navigation: AppNavigation }) {
  return (
    <View style={styles.accountShortcutContainer}>
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={t('AccessibilityLabelsAndHints.accountShortCut')}
        accessibilityHint={t('AccessibilityLabelsAndHints.accountShortCutHint')}
        onPress={() => {
          logAllTelemetry(Metrics.MULTI_ACCOUNTS_ACCOUNTSPAGE_SHORTCUT, TelemetryType.PageView);
          navigation.navigate(ACCOUNTS);
        }}
        style={styles.accountShortcutButton}
      >
        <Text
          accessibilityLabel={t('AccountsPage.activeAccount')}
          numberOfLines={1}
          testID={t('AccountsPage.activeAccount')}
          style={[styles.alarmSectionHeaderText, styles.accountCardContent]}
        >
          {t('AccountsPage.activeAccountwithName', { accountName })}
        </Text>
        <Image source={ImageCatalog.arrowright} style={styles.rightChevron} />
      </Pressable>
    </View>
  );
}

/** Shows one dialog at a time, in order of priority. */
function Dialogs({ offer, navigation }: Pick<Props, 'offer' | 'navigation'>) {
  const isUnsupported = useSection(ACTIONS.ActiveRegion)?.activeRegion?.regionNotSupportedBySdk;
  const [isNoticeRead, setNoticeRead] = useState(false);
  if (isNoticeRead && !isUnsupported) setNoticeRead(false);
  const [isConfirmingSignOut, setConfirmingSignOut] = useState(false);

  const { isCovered } = useSession();
  // Not only while Home is in front: a second press may come before React has noticed that the first one led here.
  useEffect(() => {
    if (isCovered) return;
    const back = BackHandler.addEventListener('hardwareBackPress', () => {
      if (!navigation.isFocused()) return false;
      setConfirmingSignOut(true);
      return true;
    });
    return () => back.remove();
  }, [isCovered, navigation]);

  if (offer.isOpen)
    return (
      <InfoModal
        key="offer"
        headerText={t('Auth.persistenceHeader')}
        messageText={t('Auth.persistenceMessage')}
        url={AuthDocUrl}
        urlText={t('Auth.learnMoreAutomaticSignIn')}
        firstButtonText={t('Auth.persistenceOptIn')}
        secondButtonText={t('Common.no')}
        viewModalAction={offer.answer}
      />
    );
  if (isUnsupported && !isNoticeRead)
    return (
      <InfoModal
        key="region"
        headerText={t('RegionNotSupportedDialog.title')}
        messageText={t('RegionNotSupportedDialog.detail')}
        firstButtonText={t('Common.ok')}
        viewModalAction={() => setNoticeRead(true)}
      />
    );
  return isConfirmingSignOut ? (
    <SignOutConfirmModal viewModal={setConfirmingSignOut} navigation={navigation} />
  ) : null;
}

const local = StyleSheet.create({
  page: { paddingVertical: Spacing.l },
  announcements: { gap: Spacing.s, marginBottom: Spacing.s },
});
