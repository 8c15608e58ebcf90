import {
  fetchTokenDetails,
  getCredentialsFromKeyStore,
  listApiKeysUsingRawRequestSigner,
  SDKAuthProvider,
} from 'src/auth';
import { isKeyUnpaired } from 'src/components/loads';
import {
  getErrorStatusCode,
  PATIENCE,
  retryRequestUpdate,
  retryRequestUpdateTime,
  timezones,
  within,
} from 'src/foundation/appUtils';
import {
  ACTIONS,
  AlarmsReducer,
  API_KEY_LIMIT,
  AUTH_PERSISTENCE_DIALOG,
  HomePage,
  HomePageBanner,
  LoadTime,
  MAX_ACCOUNT_LIMIT,
} from 'src/foundation/constants';
import {
  accountsAuthReducer,
  alarmsReducer,
  billingReducer,
  compartmentsListReducer,
  homePageReducer,
  regionsReducer,
  resourceActionReducer,
  settingsReducer,
} from 'src/foundation/reducers';
import { regionKeyTable } from 'src/foundation/regions';
import { getData, LocalStorageKey, storeData, storeDataMapToAsync } from 'src/foundation/storage';
import { addStoreSection, store } from 'src/foundation/store';
import type { TokenClaims } from 'src/foundation/types';
import { getUserInfo, storeUserInfo, userIdOf } from 'src/foundation/userInfo';
import { askAhead, forgetAhead } from 'src/screens/dashboard/alarms/alarms';
import { kyrSdkIndex } from 'src/sdk';
import {
  APITimingMetrics,
  LoggerClient,
  logAllTelemetry,
  Metrics,
  mark,
  measureAndEmit,
  sendAPILatencyWarning,
  TelemetryType,
  UserInfoBasedLoggerClient,
} from 'src/telemetry';
import { settleCompartments } from './compartments';
import { settleRegions } from './regions';

export interface SessionState {
  loadingRegions: boolean;
  loadingCompartments: boolean;
  /** The device's key for automatic sign-in is registered no more. */
  keyPairingFail: boolean;
  /** Ten other accounts are stored: this user can't be let in. */
  callSignout: boolean;
}

type IdentityClient = InstanceType<typeof kyrSdkIndex.identity.IdentityClient>;

interface Session {
  show: (change: Partial<SessionState>) => void;
  /**
   * Passes on what was waited for while this session runs. Once its screen has gone or a newer session has begun,
   * nothing arrives any more, so that nothing after the waiting is done: no write, no mark, no dialog.
   */
  during: <T>(work: Promise<T>) => Promise<T>;
  token: TokenClaims;
  identity: Promise<IdentityClient>;
}

let newest: object | undefined;

/**
 * Loads what the pages of a session take from the store, telling on the way how far it is. What does not depend on
 * each other is asked for at the same time. Gives back how to end it.
 */
export function startSession(show: Session['show'], offerIsDecided: () => void): () => void {
  const session = {};
  newest = session;
  const isRunning = () => newest === session;

  addSections();
  forgetFormerSession();
  load(show, offerIsDecided, (work) => {
    return new Promise((resolve, reject) => {
      work.then(
        (result) => isRunning() && resolve(result),
        (error) => isRunning() && reject(error),
      );
    });
  });
  return () => {
    if (isRunning()) newest = undefined;
  };
}

async function load(show: Session['show'], offerIsDecided: () => void, during: Session['during']) {
  const token = await during(signedInUser());
  if (await checkMaxAccountLimitReached({ show, during, token })) return;
  SDKAuthProvider.setIsAnyActiveUser(true);

  const session = { show, during, token, identity: identityClient(token) };
  setTimezone(session);
  initRegionsList(session);
  initCompartments(session);
  askForAlarms(session);
  await setInitialData(session);
  await initAsyncStore(session);
  offerIsDecided();
}

function addSections() {
  addStoreSection(HomePage, homePageReducer);
  addStoreSection(HomePageBanner, homePageReducer);
  addStoreSection(AlarmsReducer, alarmsReducer);
  addStoreSection(ACTIONS.Billing, billingReducer);
  addStoreSection(ACTIONS.APIKeySession, accountsAuthReducer);
  addStoreSection(ACTIONS.PerformResourcesAction, resourceActionReducer);
}

/** Where a load fails, the pages must not show what belongs to the user before. */
function forgetFormerSession() {
  store.dispatch({ type: ACTIONS.RegionsSubscribed, payload: { regions: [], homeRegion: undefined } });
  store.dispatch({ type: ACTIONS.ActiveRegion, payload: { activeRegion: undefined } });
  store.dispatch({ type: ACTIONS.CompartmentList, payload: { compartmentItems: [] } });
  store.dispatch({ type: ACTIONS.ActiveCompartment, payload: { activeCompartment: undefined } });
  store.dispatch({ type: AlarmsReducer, payload: { alarms: [] } });
  store.dispatch({
    type: ACTIONS.PerformResourcesAction,
    payload: { performResourcesAction: false, resourceType: new Set(), shouldClearSearchValue: false },
  });
  forgetAhead();
}

async function signedInUser(): Promise<TokenClaims> {
  try {
    return (await fetchTokenDetails()) ?? {};
  } catch (error) {
    reportError('fetchTokenDetails - RootNavigator', error);
    return {};
  }
}

async function identityClient(token: TokenClaims) {
  const client = new kyrSdkIndex.identity.IdentityClient(
    (await SDKAuthProvider.getInstance()).getSDKAuthParam(),
  );
  client.region = kyrSdkIndex.common.Region.fromRegionId(regionKeyTable[token.issuer_region ?? '']);
  return client;
}

async function checkMaxAccountLimitReached(session: Omit<Session, 'identity'>): Promise<boolean> {
  debug('Entering checkMaxAccountLimitReached()');
  const isReached = await isAccountLimitReached(session);
  debug('Exiting checkMaxAccountLimitReached() with void');
  return isReached;
}

/** True when this user can't be let in. An account store that can't be read keeps nobody out. */
async function isAccountLimitReached({ show, during, token }: Omit<Session, 'identity'>): Promise<boolean> {
  let usernames: string[];
  try {
    ({ usernames } = await during(getCredentialsFromKeyStore()));
  } catch (error) {
    reportError('checkMaxAccountLimitReached - RootNavigator', error);
    return false;
  }
  if (usernames.length < MAX_ACCOUNT_LIMIT || usernames.includes(userIdOf(token))) return false;

  SDKAuthProvider.setIsAnyActiveUser(false);
  const marks = new Map<string, unknown>([
    [LocalStorageKey.MaxAccountLimitReached, true],
    [LocalStorageKey.MaxLimitAccountName, true],
    [LocalStorageKey.LastTenantName, token.tenant_name],
    [LocalStorageKey.LastIssuerRegion, token.issuer_region],
    [LocalStorageKey.DomainStripeUrl, token.domain_stripe_url],
  ]);
  await during(storeDataMapToAsync(marks, true));
  show({ callSignout: true });
  debug('The account limit is met: ', Object.fromEntries(marks));
  return true;
}

/** Automatic sign-in is not offered to a user who already has as many keys as one may have. */
async function setInitialData({ during, token, identity }: Session) {
  let requestUrl: string | undefined;
  const { domain_stripe_url } = token;
  const userId = userIdOf(token);
  try {
    debug('Entering setInitialData()');
    const client = await during(identity);
    requestUrl = client.endpoint;
    debug('Making ListApiKeysResponse API call with options - userId: ', userId);
    mark(APITimingMetrics.API_AUTH_PERSISTENCE_KEY_LIST);
    const keys = await during(
      inTime<{ totalResults?: number; items?: unknown[] }>(
        domain_stripe_url
          ? listApiKeysUsingRawRequestSigner(domain_stripe_url)
          : client.listApiKeys({ userId, retryConfiguration: retryRequestUpdateTime(2, 10) }),
      ),
    );
    measureAndEmit(APITimingMetrics.API_AUTH_PERSISTENCE_KEY_LIST);
    debug('ListApiKeysResponse API call response - apiKeyList: ', keys);
    const count = domain_stripe_url ? keys.totalResults : keys.items?.length;
    if (count === API_KEY_LIMIT) await during(storeData(AUTH_PERSISTENCE_DIALOG, false));
  } catch (errorObject) {
    await during(storeData(AUTH_PERSISTENCE_DIALOG, false));
    logAllTelemetry(`ERROR_${APITimingMetrics.API_AUTH_PERSISTENCE_KEY_LIST}`, TelemetryType.Error, {
      errorObject,
      requestUrl,
    });
  }
  debug('Exiting setInitialData() with void');
}

/**
 * What fires is what one opens the app for: that is asked for at once, where the user worked last or else will most
 * likely begin. Should the session begin elsewhere, home asks again.
 */
async function askForAlarms({ during, token }: Session) {
  const { activeRegion, activeCompartment } = await during(getUserInfo(userIdOf(token)));
  const region = activeRegion?.regionName ?? regionKeyTable[token.issuer_region ?? ''];
  const compartment = activeCompartment?.id ?? token.tenant;
  if (region && compartment) askAhead(region, compartment);
}

async function initAsyncStore({ during }: Session) {
  if (!(await during(getData(AUTH_PERSISTENCE_DIALOG))))
    await during(storeData(AUTH_PERSISTENCE_DIALOG, true));
}

async function setTimezone({ during }: Session) {
  const stored = await during(getData(ACTIONS.Timezone));
  if (!stored) storeData(ACTIONS.Timezone, timezones.local);
  addStoreSection(ACTIONS.Timezone, settingsReducer);
  const timezone = stored === JSON.stringify(timezones.utc) ? timezones.utc : timezones.local;
  store.dispatch({ type: ACTIONS.Timezone, payload: { timezone } });
}

async function initRegionsList(session: Session) {
  const { during, token, identity, show } = session;
  try {
    debug('Entering initRegionsList()');
    const client = await during(identity);
    const request = { tenancyId: token.tenant ?? '', retryConfiguration: retryRequestUpdate() };
    debug('Making listRegionSubscriptions API call with options - listRegionsRequest: ', request);
    mark(APITimingMetrics.REGION_LIST);
    const response = await during(inTime(client.listRegionSubscriptions(request)));
    const latency = measureAndEmit(APITimingMetrics.REGION_LIST, LoadTime);
    debug('listRegionSubscriptions API Response - values: ', response);

    const stored = (await during(getUserInfo(userIdOf(token)))).activeRegion?.regionName;
    const { regions, homeRegion, activeRegion } = settleRegions(response.items, stored);
    if (!stored) storeUserInfo(userIdOf(token), { activeRegion });

    addStoreSection(ACTIONS.RegionsSubscribed, regionsReducer);
    addStoreSection(ACTIONS.ActiveRegion, regionsReducer);
    store.dispatch({ type: ACTIONS.RegionsSubscribed, payload: { regions, homeRegion } });
    store.dispatch({ type: ACTIONS.ActiveRegion, payload: { activeRegion } });
    sendAPILatencyWarning(Metrics.REGION_LIST, latency, response.hxrRequestId ?? '');
    debug('Exiting initRegionsList() with activeRegion: ', activeRegion);
    show({ loadingRegions: false });
  } catch (error) {
    await endWithFailure(session, Metrics.REGION_LIST_ERROR, error);
  }
}

async function initCompartments(session: Session) {
  const { during, token, identity, show } = session;
  const { ListCompartmentsRequest } = kyrSdkIndex.identity.requests;
  const tenancy = { name: token.tenant_name ?? '', id: token.tenant ?? '' };
  try {
    debug('Entering initCompartments()');
    const client = await during(identity);
    const request = {
      compartmentId: tenancy.id,
      limit: 500,
      accessLevel: ListCompartmentsRequest.AccessLevel.Accessible,
      compartmentIdInSubtree: true,
      sortOrder: ListCompartmentsRequest.SortOrder.Asc,
      sortBy: ListCompartmentsRequest.SortBy.Timecreated,
      retryConfiguration: retryRequestUpdate(),
    };
    debug('Making listCompartments API call with options - listCompartmentsRequestAll: ', request);
    mark(Metrics.HOMEPAGE_LOAD_TIME);
    mark(APITimingMetrics.COMPARTMENT_LIST);
    let hxrRequestId: string | undefined;
    const records = await during(
      kyrSdkIndex.common.paginatedRecordsWithLimit(request, async (page: typeof request) => {
        const response = await inTime(client.listCompartments(page));
        hxrRequestId = response.hxrRequestId;
        return response;
      }),
    );
    logAllTelemetry(APITimingMetrics.COMPARTMENT_LIST, TelemetryType.Load, { hxrRequestId });
    debug('listCompartments API call response - eagerLoad: ', records);

    const listed = records.map(({ value }) => value);
    const stored = (await during(getUserInfo(userIdOf(token)))).activeCompartment;
    const { compartmentItems, activeCompartment } = settleCompartments(listed, tenancy, stored);
    if (activeCompartment === tenancy) storeUserInfo(userIdOf(token), { activeCompartment });

    addStoreSection(ACTIONS.ActiveCompartment, compartmentsListReducer);
    addStoreSection(ACTIONS.CompartmentList, compartmentsListReducer);
    store.dispatch({ type: ACTIONS.CompartmentList, payload: { compartmentItems } });
    store.dispatch({ type: ACTIONS.ActiveCompartment, payload: { activeCompartment } });
    show({ loadingCompartments: false });
    debug('Exiting initCompartments() with activeCompartment: ', activeCompartment);
    debug('compartmentList length: ', compartmentItems.length);
  } catch (error) {
    await endWithFailure(session, Metrics.COMPARTMENT_LIST_ERROR, error);
  }
}

/** The pages wait for these answers: one that takes too long is as good as none. */
async function inTime<Answer extends object>(answer: Promise<Answer>): Promise<Answer> {
  const result = await within(PATIENCE, answer);
  if (!result) throw new Error('The service did not answer in time.');
  return result;
}

/** The pages open without what could not be loaded, unless the device's key turns out to be refused for good. */
async function endWithFailure({ during, identity, show }: Session, event: string, errorObject: unknown) {
  const metricStatusCode = getErrorStatusCode(errorObject);
  const requestUrl = await during(identity.then(({ endpoint }) => endpoint).catch(() => undefined));
  logAllTelemetry(event, TelemetryType.Error, { errorObject, metricStatusCode, requestUrl });
  try {
    if (await during(isKeyUnpaired(metricStatusCode))) show({ keyPairingFail: true });
  } catch (error) {
    reportError('The device key could not be checked - RootNavigator', error);
  }
  show({ loadingRegions: false, loadingCompartments: false });
}

const reportError = (text: string, error: unknown) => LoggerClient.getLoggerClient().error(text, error);

const debug = (text: string, value?: unknown) =>
  UserInfoBasedLoggerClient.getInstance().log(() =>
    value === undefined ? text : text + JSON.stringify(value),
  );
