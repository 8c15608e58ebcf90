import { getErrorStatusCode, retryRequestUpdateTime } from 'src/foundation/appUtils';
import { ErrorCodes } from 'src/foundation/constants';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { NotSentError, Region } from 'src/sdk/common';
// Not through `kyrSdkIndex`: that would put every service package into the first page's web bundle.
import { IdentityClient } from 'src/sdk/identity';
import { logAllTelemetry, TelemetryClient, TelemetryType } from 'src/telemetry';
import { regionIdOf } from './browserSession';
import { CONTENT_TYPE, HXR_REQUEST_ID, JSON_CONTENT_TYPE } from './constants';
import { importKeyOf } from './keySession';
import { KYRClient } from './kyrClient';
import { fingerprintOf, type SDKAuthParam } from './sdkAuthProvider';
import { SDKHttpClient } from './sdkHttpClient';
import { createSessionRequestId } from './signing';

// A user's API keys as the cloud keeps them: with the user's identity domain, else with the identity service.

interface MyApiKeys {
  totalResults?: number;
  Resources?: { fingerprint: string; id: string }[];
}

const currentSession = (): SDKAuthParam => ({ httpClient: SDKHttpClient.getInstance() });

/** The largest difference between a request's date and the service's clock that the service accepts. */
const MAX_CLOCK_SKEW_MS = 300_000;

const isDateRefused = ({ status, headers }: Response): boolean =>
  status === ErrorCodes.UnAuthorized &&
  Math.abs(Date.parse(headers.get('date') ?? '') - Date.now()) > MAX_CLOCK_SKEW_MS;

/**
 * Signs with this account's own key, whoever is signed in, and leaves that session alone. A refusal then tells of the
 * key, unless the phone's clock is wrong: with that, every key is refused.
 */
export async function signedByKeyOf(record: AccountRecord): Promise<SDKAuthParam> {
  const { fetch } = new KYRClient(undefined, await importKeyOf(record));
  return {
    httpClient: new SDKHttpClient(async (input, options) => {
      const response = await fetch(input, options);
      if (isDateRefused(response)) throw new NotSentError("The phone's clock is wrong.");
      return response;
    }),
  };
}

export function identityClient(param: SDKAuthParam, claims?: TokenClaims) {
  const client = new IdentityClient(param);
  client.region = Region.fromRegionId(regionIdOf(claims?.issuer_region));
  return client;
}

/** Where this user's keys are kept, for failure reports. */
export const keyServiceEndpoint = (claims?: TokenClaims): string =>
  claims?.domain_stripe_url || identityClient(currentSession(), claims).endpoint;

export async function createMyApiKeysRequestPayload(
  method: string,
  { bodyPayload }: { bodyPayload?: object } = {},
): Promise<RequestInit> {
  const common = {
    'accept-language': 'en',
    [HXR_REQUEST_ID]: await createSessionRequestId(await TelemetryClient.getSessionId()),
  };
  if (method === 'GET' || method === 'DELETE') {
    const fresh = { 'cache-control': 'no-store', 'if-none-match': '', 'if-match': '' };
    return { method, headers: { ...common, ...fresh } };
  }
  if (method !== 'POST' || !bodyPayload) return {};
  return {
    method,
    headers: { [CONTENT_TYPE]: JSON_CONTENT_TYPE, ...common },
    body: JSON.stringify(bodyPayload),
  };
}

async function callDomain(
  { httpClient }: SDKAuthParam,
  method: string,
  url: string,
  bodyPayload?: object,
): Promise<Response> {
  return httpClient.getFetchApi()(url, await createMyApiKeysRequestPayload(method, { bodyPayload }));
}

async function requireSuccess(response: Response): Promise<Response> {
  if (response.ok) return response;
  const error = new Error(`The identity domain answered with status ${response.status}.`);
  throw Object.assign(error, { statusCode: response.status });
}

const keysOf = (domainUrl: string) => `${domainUrl}/admin/v1/MyApiKeys/`;

function reportFailure(name: string, errorObject: unknown): void {
  logAllTelemetry(name, TelemetryType.Error, {
    errorObject,
    metricStatusCode: getErrorStatusCode(errorObject),
  });
}

/** The keys of whoever is signed in; an empty record when they can't be had. */
export async function listApiKeysUsingRawRequestSigner(
  domainUrl: string,
  param = currentSession(),
): Promise<MyApiKeys> {
  try {
    return await (await callDomain(param, 'GET', keysOf(domainUrl))).json();
  } catch (error) {
    reportFailure('ERROR_LIST_API_KEYS_RAW_REQUEST', error);
    return {};
  }
}

/** An empty record stands for no answer. */
export async function deleteApiKeysUsingRawRequestSigner(
  domainUrl: string,
  keyId: string,
  param = currentSession(),
): Promise<Pick<Response, 'status'> | { status?: undefined }> {
  try {
    return await callDomain(param, 'DELETE', `${keysOf(domainUrl)}${keyId}/`);
  } catch (error) {
    reportFailure('ERROR_DELETE_API_KEYS_RAW_REQUEST', error);
    return {};
  }
}

/** How many keys a user has; unknown when the identity domain doesn't say. */
export async function countKeys(param: SDKAuthParam, claims: TokenClaims): Promise<number | undefined> {
  const { domain_stripe_url } = claims;
  if (domain_stripe_url)
    return (await listApiKeysUsingRawRequestSigner(domain_stripe_url, param)).totalResults;
  return (await identityClient(param, claims).listApiKeys({ userId: userIdOf(claims) })).items.length;
}

/** The fingerprints of an account's registered keys; "" for an entry that has none. */
export async function listFingerprints(param: SDKAuthParam, { token }: AccountRecord): Promise<string[]> {
  const { domain_stripe_url } = token;
  let keys: { fingerprint?: string }[] | undefined;
  if (domain_stripe_url) {
    const response = await requireSuccess(await callDomain(param, 'GET', keysOf(domain_stripe_url)));
    const { totalResults, Resources }: MyApiKeys = await response.json();
    keys = totalResults === 0 ? [] : Resources;
  } else {
    const retryConfiguration = retryRequestUpdateTime(2, 10);
    const client = identityClient(param, token);
    keys = (await client.listApiKeys({ userId: userIdOf(token), retryConfiguration })).items;
  }
  if (!Array.isArray(keys)) throw new Error('The answer is not a list of keys.');
  return keys.map((key) => (typeof key?.fingerprint === 'string' ? key.fingerprint : ''));
}

/** Returns the new key's id for signatures, and for an identity domain the id under which that keeps it. */
export async function registerKey(
  param: SDKAuthParam,
  claims: TokenClaims,
  publicPem: string,
): Promise<{ keyId: string; vumaKeyId?: string }> {
  const { domain_name, domain_stripe_url, tenant } = claims;
  const userId = userIdOf(claims);
  const incomplete = new Error('The service accepted the key without naming it.');
  if (!domain_name || !domain_stripe_url) {
    const createApiKeyDetails = { key: publicPem };
    const { apiKey } = await identityClient(param, claims).uploadApiKey({ userId, createApiKeyDetails });
    if (!apiKey?.keyId) throw incomplete;
    return { keyId: apiKey.keyId };
  }
  const me = await requireSuccess(await callDomain(param, 'GET', `${domain_stripe_url}/admin/v1/Me/`));
  const { id: value } = await me.json();
  if (!value) throw incomplete;
  const created = await requireSuccess(
    await callDomain(param, 'POST', keysOf(domain_stripe_url), {
      key: publicPem,
      user: { value },
      schemas: ['urn:ietf:params:scim:schemas:velkor:vuma:apikey'],
    }),
  );
  const { id, fingerprint } = await created.json();
  if (!id || !fingerprint) throw incomplete;
  return { keyId: `${tenant}/${userId}/${fingerprint}`, vumaKeyId: id };
}

/**
 * Deletes an account's key at the service, and returns false when there was none. A key that the service doesn't accept
 * for its own deletion is gone as well.
 */
export async function deleteRegisteredKey(
  record: AccountRecord,
  param: SDKAuthParam,
  signedByItself: boolean,
): Promise<boolean> {
  const { token, vumaKeyId } = record;
  try {
    if (vumaKeyId && token.domain_stripe_url) {
      const { status } = await deleteApiKeysUsingRawRequestSigner(token.domain_stripe_url, vumaKeyId, param);
      if (status !== 204) throw Object.assign(new Error('The key was not deleted.'), { statusCode: status });
    } else {
      await identityClient(param, token).deleteApiKey({
        userId: userIdOf(token),
        fingerprint: fingerprintOf(record),
        retryConfiguration: retryRequestUpdateTime(5, 2),
      });
    }
    return true;
  } catch (error) {
    const status = getErrorStatusCode(error);
    if (status === ErrorCodes.NotFound || (signedByItself && status === ErrorCodes.UnAuthorized))
      return false;
    throw error;
  }
}
