/*
 * Calls the commercial, identity, usage and subscription services and checks the shape of most
 * answers before passing them on. Calls through the API classes share `apiCallWithRetry`, which
 * repeats server errors, while the subscription SDK calls carry their own retry configuration.
 * Most exported calls mark a start time, send, check, then report the load, and on failure report
 * and rethrow, so callers still see the error. The exceptions are answers that mean "none", such
 * as a 404 for a subscription, which become undefined or null.
 */
import { CommercialApi, IdentityApi, UsageApi } from 'src/api';
import { fetchTokenDetails, HXR_REQUEST_ID } from 'src/auth';
import { type CreateClient, requireList, requireRecord } from 'src/data';
import { getErrorStatusCode, retryRequestUpdate } from 'src/foundation/appUtils';
import { ErrorCodes, ErrorMetric } from 'src/foundation/constants';
import { kyrSdkIndex } from 'src/sdk';
import {
  APITimingMetrics,
  ErrorMetrics,
  logAllTelemetry,
  mark,
  measureAndEmit,
  reportFailure,
  TelemetryType,
} from 'src/telemetry';
import { toText } from 'src/telemetry/toText';
import { debug, logError, traced } from 'src/telemetry/tracing';
import { type Capabilities, isWithin, type PurchaseEntitlement, type PurchaseInfo } from './account';
import { ServiceEndpoints } from './serviceEndpoints';
import { getDateFormatForLimitsUsageAPI } from './usageDates';

/** The billing API calls. Each creates its own client with the `createClient` of the load that it is part of. */

interface ApiResult<Data> {
  /**
   * The parsed body is kept beside the raw response, because the request ID is read from the
   * response headers.
   */
  data: Data;
  response: Response;
}

interface Cost {
  computedAmount?: number;
}
/**
 * A record carries its own amount or a list in `costs`, and `calculateTotalUsageCost` accepts
 * both.
 */
export interface UsageRecord extends Cost {
  costs?: Cost[];
  currency?: string;
}

/**
 * The keys are the operation names that `apiCallWithRetry` accepts, so a new operation needs a
 * text here.
 */
const failureTexts = {
  listPurchaseEntitlements: ' Billing API utils: commercialApiCallWithRetry',
  getCompartmentCapabilities: ' Billing API utils: identityApiCallWithRetry',
  getMultipleSubscriptionInfo: ' Billing API utils: usageApiCallWithRetry',
  listUsageRecords: ' Billing API utils: usageRecordsApiCallWithRetry',
};

/**
 * Counts the first call too, so there are at most two retries.
 */
const MAX_ATTEMPTS = 3;

/** Retries without a delay, and only after a 5xx response. */
async function apiCallWithRetry<Data>(
  { report }: Pick<CreateClient, 'report'>,
  operation: keyof typeof failureTexts,
  send: () => Promise<ApiResult<Data>>,
  attemptsLeft = MAX_ATTEMPTS,
): Promise<ApiResult<Data>> {
  try {
    // `send` builds the request again for each attempt, so it must capture values that don't
    // change in between.
    const result = await send();
    debug(() => `${operation} answered ${toText(result.data)}`);
    return result;
  } catch (error) {
    // An error without a status, such as a network failure, counts as 0 and is not retried.
    const { status = 0 } = (error ?? {}) as { status?: number };
    if (status >= 500 && attemptsLeft > 1)
      return apiCallWithRetry({ report }, operation, send, attemptsLeft - 1);
    // Reached once per call, after the last attempt: failures that are followed by a retry are not
    // reported. Three answers of 503, 500 and 502 give one report, of the 502.
    report(failureTexts[operation], error, logError);
    throw error;
  }
}

/**
 * The base paths are passed as functions and not called here.
 */
const commercialApi = { Api: CommercialApi, basePath: ServiceEndpoints.getCommercialApiUrl };
const identityApi = { Api: IdentityApi, basePath: ServiceEndpoints.getIdentityServiceEndpoint };
const usageApi = { Api: UsageApi, basePath: ServiceEndpoints.getUsageCostsServiceUrl };

function reportLoad(metric: string, response?: Response) {
  // A missing header gives null, which is turned into undefined.
  const hxrRequestId = response?.headers.get(HXR_REQUEST_ID) ?? undefined;
  logAllTelemetry(metric, TelemetryType.Load, { hxrRequestId });
}

export async function getUserTenant(): Promise<string> {
  // Without token details or a tenant the result is an empty string, not an error.
  const { tenant = '' } = (await fetchTokenDetails()) ?? {};
  debug(() => `The tenancy is ${tenant}`);
  return tenant;
}

/** The service has answered null for none. It may also do so in an outage, so this counts as a refusal, and it is asked again. */
export class NoEntitlementsError extends Error {
  /**
   * The same field as on an HTTP error, so code that looks at `status` treats both alike.
   */
  readonly status = ErrorCodes.NotFound;
  override readonly message = 'There are no entitlements.';
}

export const getPurchaseEntitlements = traced(
  'getPurchaseEntitlements',
  async (createClient: CreateClient, region: string) => {
    const compartmentId = await getUserTenant();
    const { client } = createClient(commercialApi, region);
    mark(APITimingMetrics.PURCHASE_ENTITLEMENTS);
    try {
      const { data, response } = await apiCallWithRetry(createClient, 'listPurchaseEntitlements', () =>
        client.listPurchaseEntitlements({ compartmentId }),
      );
      // Must come before the list check, to keep null apart from a malformed answer. It is thrown
      // outside the retry helper but inside the `try`, so it is reported and not retried here.
      if (data === null) throw new NoEntitlementsError();
      const entitlements = requireList<PurchaseEntitlement>(data);
      reportLoad(APITimingMetrics.PURCHASE_ENTITLEMENTS, response);
      return entitlements;
    } catch (error) {
      // A 401 gets no report under this metric, but it is still rethrown.
      if ((error as Response).status !== ErrorCodes.UnAuthorized)
        createClient.report(`ERROR_${APITimingMetrics.PURCHASE_ENTITLEMENTS}`, error, reportFailure);
      throw error;
    }
  },
);

export const getCompartmentCapability = traced(
  'getCompartmentCapability',
  async (createClient: CreateClient, region: string) => {
    const compartmentId = await getUserTenant();
    const { client } = createClient(identityApi, region);
    mark(APITimingMetrics.CAPABILITY);
    try {
      const { data, response } = await apiCallWithRetry(
        createClient,
        'getCompartmentCapabilities',
        async () => {
          const result = await client.getCompartmentCapabilities<{ capabilities?: unknown } | null>({
            compartmentId,
          });
          // Checked inside the retried function, so a malformed answer passes through the same
          // failure report as a failed request. The capabilities are also unwrapped here, and
          // callers get them directly.
          return { ...result, data: requireRecord<Capabilities>(result.data?.capabilities) };
        },
      );
      reportLoad(APITimingMetrics.CAPABILITY, response);
      return data;
    } catch (error) {
      createClient.report(`ERROR_${APITimingMetrics.CAPABILITY}`, error, reportFailure);
      throw error;
    }
  },
);

/** The purchases whose billing period includes now; undefined for a tenancy without a subscription. */
export const getSubscriptionInfo = traced(
  'getSubscriptionInfo',
  async (createClient: CreateClient, region: string, tenancyId: string) => {
    const { client } = createClient(usageApi, region);
    const metric = APITimingMetrics.SUBSCRIPTION_INFO;
    mark(metric);
    try {
      const { data, response } = await apiCallWithRetry(createClient, 'getMultipleSubscriptionInfo', () =>
        client.getMultipleSubscriptionInfo({ tenancyId }),
      );
      const { purchaseInfoList } = requireRecord<{ purchaseInfoList?: unknown }>(data);
      // An absent list counts as no purchases, while any other value has to pass the check.
      const purchases = requireList<PurchaseInfo>(purchaseInfoList ?? []);
      reportLoad(metric, response);
      const now = new Date();
      // Periods are compared with the time after the answer arrived, so past and future purchases
      // are dropped.
      return purchases.filter(({ billStart, billEnd }) => isWithin(now, billStart, billEnd));
    } catch (error) {
      // A 404 is still reported, with its own log text, and then becomes undefined, which
      // `usageOfPurchases` reads as pay-as-you-go.
      const noSubscription = (error as Response).status === ErrorCodes.NotFound;
      createClient.report(`ERROR_${metric}`, error, (name) => {
        measureAndEmit(name, ErrorMetric, getErrorStatusCode(error));
        logError(
          name + (noSubscription ? ' No subscription plan - might be considered payg account: ' : ''),
          error,
        );
      });
      if (noSubscription) return undefined;
      throw error;
    }
  },
);

export const getOrganizationSubscriptions = traced(
  'getOrganizationSubscriptions',
  async (createClient: CreateClient, tenancyId: string, region: string) => {
    const { OrganizationSubscriptionClient } = kyrSdkIndex.zeltorganizationsubscription;
    const { client } = createClient(OrganizationSubscriptionClient, region);
    return client.listOrganizationSubscriptions({
      compartmentId: tenancyId,
      subscriptionIds: '',
      retryConfiguration: retryRequestUpdate(),
      xOneOriginRegion: region,
    });
  },
);

export const getZeltSubscriptionInfo = traced(
  'getZeltSubscriptionInfo',
  async (createClient: CreateClient, region: string, tenancyId: string) => {
    const { items } = await getOrganizationSubscriptions(createClient, tenancyId, region);
    const [subscription] = items;
    // With none or several there is no single subscription to ask about, so the result is null and
    // no second request is sent.
    if (items.length !== 1 || !subscription) return null;
    const { SubscriptionClient, requests } = kyrSdkIndex.zeltsubscription;
    const { SortBy, SortOrder } = requests.ListSubscriptionsRequest;
    try {
      const { client } = createClient(SubscriptionClient, region);
      // The `await` is needed: without it a rejection would leave the function past the `catch`
      // and go unreported.
      return await client.listSubscriptions({
        compartmentId: tenancyId,
        subscriptionId: subscription.id,
        isCommitInfoRequired: true,
        sortOrder: SortOrder.Asc,
        sortBy: SortBy.Timecreated,
        xOneOriginRegion: region,
        retryConfiguration: retryRequestUpdate(),
      });
    } catch (error) {
      createClient.report(ErrorMetrics.ERROR_API_SUBSCRIPTION_INFO_ZELT, error, (metric) => {
        measureAndEmit(metric, ErrorMetric, getErrorStatusCode(error));
        logError(metric, error);
      });
      throw error;
    }
  },
);

/** Requests the window between each pair of consecutive dates, in parallel. Results are in date order. */
export const getUsageRecords = traced(
  'getUsageRecords',
  async (
    createClient: CreateClient,
    dates: Date[],
    tenancyId: string,
    granularity: string,
    region: string,
  ) => {
    const { client } = createClient(usageApi, region);
    const metric = APITimingMetrics.LIST_USAGE_RECORDS;
    mark(metric);
    try {
      // The bounds are formatted once, before the first request, so a retry asks for exactly the
      // same window.
      const bounds = dates.map(getDateFormatForLimitsUsageAPI);
      // Dropping the first date shifts the list by one, so `bounds[index]` is the start that
      // belongs to each end. Dates A, B, C give the windows A to B and B to C, and a single date
      // gives none.
      const windows = bounds.slice(1).map((endTime, index) => ({ startTime: bounds[index], endTime }));
      // One window that fails for good rejects the whole call, so a partial sum is never returned.
      const results = await Promise.all(
        windows.map((window) =>
          apiCallWithRetry(createClient, 'listUsageRecords', () =>
            client.listUsageRecords({ tenancyId, ...window, granularity }),
          ),
        ),
      );
      const checked = results.map((result) => ({
        ...result,
        data: requireList<UsageRecord>(result.data, 'currency?'),
      }));
      // Only the first window's request ID is reported. With no windows it is undefined.
      reportLoad(metric, results[0]?.response);
      return checked;
    } catch (error) {
      createClient.report(`ERROR_${metric}`, error, reportFailure);
      throw error;
    }
  },
);

export const getSummarizedUsages = traced(
  'getSummarizedUsages',
  async (
    createClient: CreateClient,
    tenantId: string,
    timeUsageStarted: Date,
    timeUsageEnded: Date,
    region: string,
    granularity: string,
  ) => {
    try {
      const { client } = createClient(kyrSdkIndex.usageapi.UsageapiClient, region);
      const result = await client.requestSummarizedUsages({
        requestSummarizedUsagesDetails: { tenantId, timeUsageStarted, timeUsageEnded, granularity },
      });
      // A missing aggregation reaches the check as undefined and is not read as zero usage.
      const items = requireList<UsageRecord>(result.usageAggregation?.items, 'currency?');
      // Puts the checked list in place of the whole aggregation, so callers see only `items` in
      // it.
      return { ...result, usageAggregation: { items } };
    } catch (error) {
      createClient.report(ErrorMetrics.ERROR_GET_SUMMARIZED_USAGES, error, reportFailure);
      throw error;
    }
  },
);
