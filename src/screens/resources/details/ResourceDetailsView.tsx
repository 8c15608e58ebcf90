import { StackActions } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { BackButtonHeader } from 'src/components/BackButtonHeader';
import { ErrorLoading } from 'src/components/ErrorLoading';
import { InfoModal } from 'src/components/InfoModal';
import type { AppNavigation } from 'src/components/navigators';
import { PageFrame } from 'src/components/PageFrame';
import { PlaceholderLoader } from 'src/components/Placeholders';
import { useFailureToast } from 'src/components/useFailureToast';
import { useActiveScope } from 'src/data';
import { formatDate } from 'src/foundation/appUtils';
import { ACTIONS, FeatureFlags, LoadTime } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import type { ResourceDetailsParams, ResourceListRoute } from 'src/foundation/routes';
import { useSection } from 'src/foundation/store';
import { Colors, styles } from 'src/foundation/theme';
import { PullToRefresh } from 'src/platform/PullToRefresh';
import { logAllTelemetry, mark, measureAndEmit, TelemetryType } from 'src/telemetry';
import { ResourceActionButtons } from '../actions/ResourceActionButtons';
import { useResourceAction } from '../actions/useResourceAction';
import { GraphSection } from '../graphs/GraphSection';
import type { ResourceKind } from '../kinds';
import { isFreeTier, nameOf, type Resource } from '../records';
import { SectionTitle } from '../SectionTitle';
import { isIntermediateState, ResourceStatus, resourceDetailsContent } from '../status';
import { usePullToRefresh } from '../usePullToRefresh';
import type { Section } from './fields';
import { ResourceElement } from './ResourceElement';
import { StatusCard } from './StatusCard';
import { useResourceDetails } from './useResourceDetails';

interface Props {
  kind: ResourceKind;
  navigation: AppNavigation;
  params: ResourceDetailsParams;
}

/** The details screen of every resource kind: state, actions, fields and graphs. */
export function ResourceDetailsView(props: Props) {
  return (
    <PageFrame page={props.kind.details.route} navigation={props.navigation} checksTimeout={false}>
      <ResourceDetails {...props} />
    </PageFrame>
  );
}

function ResourceDetails({ kind, navigation, params }: Props) {
  const { region, compartmentName } = params;
  // Passed to `formatDate` by hand, or the compiler would memoise its result across a change of the setting.
  const timezone = useSection(ACTIONS.Timezone)?.timezone;
  const details = useResourceDetails(kind, params, timezone);
  const { resource, fetchedAt, isDeleted, returnedAt } = details;
  const action = useResourceAction(kind, params, details);
  // The error page would hide why an action has failed.
  const hasFailed = details.error !== undefined && !(resource && action.failure);
  const outageToast = useFailureToast(details.reloadError && t(kind.details.errorText));
  const pull = usePullToRefresh(async () => action.isRunning || details.refetchForUser());
  // After a single refusal, the outcome is still open.
  const isRefreshing = pull.refreshing || details.isRefreshing;
  useCloseInOtherRegion(kind, navigation, region);
  const flags = useSection(FeatureFlags) ?? {};
  const regions = useSection(ACTIONS.RegionsSubscribed)?.regions;
  useDetailsTelemetry(kind, resource);

  if (details.hasExpiredWhilePolling || action.failure?.isSignOnExpired)
    return <ErrorLoading message={t('ErrorMessages.sessionTimeoutError')} navigator={navigation} />;
  const errorPage = hasFailed && <ErrorLoading message={t(kind.details.errorText)} navigator={navigation} />;
  if (!resource)
    return (
      errorPage || (
        <View style={[styles.container, styles.justifyAlignCenter]}>
          <PlaceholderLoader text={t('AppContainer.loading')} />
        </View>
      )
    );

  const timeCreated = formatDate(resource.timeCreated, timezone);
  const regionName = regions?.find((each) => each.regionName === region)?.friendlyName;
  return (
    <>
      {errorPage}
      {/* Stays mounted beneath the error page, so that a failed poll doesn't load the graphs and addresses again. */}
      <View style={[styles.container, hasFailed && local.hidden]}>
        <View style={styles.zIndex1000}>
          <BackButtonHeader
            title={nameOf(resource)}
            navigation={navigation}
            titleTag={kind.details.hasFreeTier !== false && isFreeTier(resource)}
            {...outageToast}
            {...(action.failure && {
              toastOptions: { ...action.failure, color: Colors.lightRed },
              toastOptionsCallback: action.dismissFailure,
            })}
          />
        </View>
        <ScrollView
          refreshControl={<PullToRefresh {...pull} refreshing={isRefreshing} />}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.listItems}
        >
          <StatusCard {...statusOf(kind, resource, action.isRunning, isDeleted)} timeCreated={timeCreated} />
          {/* An open question closes when the error page shows: modals aren't hidden with their parent. */}
          {!hasFailed && (kind.actions.isOffered?.(flags) ?? true) && (
            <>
              <SectionTitle title={t('ResourceDetails.resourceActions')} />
              <ResourceActionButtons
                kind={kind}
                resource={resource}
                version={returnedAt ?? fetchedAt}
                region={region}
                disableAllButtons={action.isRunning || isRefreshing || isDeleted}
                // The page may show old data, and wait for its next attempt to load.
                onAsk={() => returnedAt && !details.isFetching && details.refetch()}
                onConfirm={action.run}
              />
            </>
          )}
          {kind.details
            .sections(resource, { region, regionName, compartmentName, timeCreated, fetchedAt })
            .map((section) => (
              <FieldCard key={section.title} {...section} />
            ))}
          <GraphSection
            graphSet={kind.details.graphs}
            resource={resource}
            region={region}
            fetchedAt={fetchedAt}
            pageMetric={kind.details.metrics.page}
          />
        </ScrollView>
        {isDeleted && <DeletedNotice kind={kind} navigation={navigation} />}
      </View>
    </>
  );
}

function statusOf(kind: ResourceKind, resource: Resource, isActionRunning: boolean, isDeleted: boolean) {
  const { lifecycleState } = resource;
  const { state, text } = isActionRunning
    ? { state: ResourceStatus.PROCESSING, text: ResourceStatus.PROCESSING }
    : (kind.details.status?.(resource) ?? { state: lifecycleState, text: lifecycleState });
  const [color, icon, styleStatus] = resourceDetailsContent(state);
  if (!isDeleted)
    return {
      lifecycleState: text,
      color,
      icon,
      styleStatus,
      loading: isActionRunning || isIntermediateState(state),
    };
  return {
    lifecycleState: t('ResourceActions.deleted'),
    color: Colors.lightgray,
    icon: ImageCatalog.terminateResourceInactive,
    styleStatus: styles.resourceLifeCycleState,
    loading: false,
  };
}

function FieldCard({ title, fields }: Section) {
  return (
    <>
      <SectionTitle title={t(title)} />
      <View style={styles.detailsCardContainer}>
        {fields.map(([label, value], index) => (
          <ResourceElement key={label} header={t(label)} value={value} first={index === 0} />
        ))}
      </View>
    </>
  );
}

function DeletedNotice({ kind: { details, list }, navigation }: Omit<Props, 'params'>) {
  return (
    details.deletedNotice && (
      <InfoModal
        headerText={t(`DeletedModal.${details.deletedNotice}.header`)}
        messageText={t(`DeletedModal.${details.deletedNotice}.subText`)}
        firstButtonText={t('Common.ok')}
        viewModalAction={() => closeToList(list.route, navigation)}
      />
    )
  );
}

function closeToList(route: ResourceListRoute, navigation: AppNavigation): void {
  // `merge` keeps the list's way back to the home screen.
  navigation.dispatch(StackActions.popTo(route, { screenDisplayName: route }, { merge: true }));
}

/** A page that stayed open in its tab could be taken for a resource of the same name in the region that is now active. */
function useCloseInOtherRegion({ list }: ResourceKind, navigation: AppNavigation, region: string): void {
  const { regionName = region } = useActiveScope();
  const close = useEffectEvent(() => closeToList(list.route, navigation));
  useEffect(() => {
    if (regionName !== region) close();
  }, [regionName, region]);
}

/** The first measurement of the page is its first paint; `GraphSection` takes the second, with the first graph. */
function useDetailsTelemetry({ details }: ResourceKind, resource?: Resource): void {
  const isShown = resource !== undefined;
  const state = resource && (resource.lifecycleState ?? '');
  useEffect(() => mark(details.metrics.page), [details]);
  useEffect(() => {
    if (isShown) measureAndEmit(details.metrics.page, LoadTime);
  }, [details, isShown]);
  useEffect(() => {
    if (state === undefined) return;
    logAllTelemetry(details.metrics.visit, TelemetryType.PageView, { analyticsMetricName: details.route });
  }, [details, state]);
}

const local = StyleSheet.create({
  hidden: { display: 'none' },
});
