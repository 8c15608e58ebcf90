import {
  checkInternetConnectivity,
  getActiveRegion,
  getErrorStatusCode,
  LOAD_TIMEOUT_MS,
  withTimeout,
} from 'src/foundation/appUtils';
import { ACTIONS, ErrorCodes } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { createSerialQueue } from 'src/foundation/serialQueue';
import { store } from 'src/foundation/store';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import {
  APITimingMetrics,
  ErrorMetrics,
  EventType,
  logAllTelemetry,
  Metrics,
  mark,
  measureAndEmit,
  postAnalytics,
  reportFailure,
  TelemetryType,
} from 'src/telemetry';
import { authParamForKey, keyServiceEndpoint, listFingerprints, mayBeReplicating } from './apiKeys';
import { regionIdOf } from './browserSession';
import { ActiveAccount, watchSession } from './keySession';
import { fingerprintOf } from './sdkAuthProvider';
import { endKeySession } from './session';
import { removeLocalKey } from './unpairing';

/** "unknown" covers a timeout, an inconclusive response, a new key and a private key that can't be imported. */
type KeyStatus = 'registered' | 'gone' | 'unknown';

const KEY_LIST = APITimingMetrics.API_AUTH_PERSISTENCE_KEY_LIST;

function reportListFailure(errorObject: unknown, claims?: TokenClaims): void {
  reportFailure(`ERROR_${KEY_LIST}`, errorObject, claims && keyServiceEndpoint(claims));
}

async function fetchKeyStatus(record: AccountRecord): Promise<KeyStatus> {
  const statusIfRefused = mayBeReplicating(record) ? 'unknown' : 'gone';
  try {
    mark(KEY_LIST);
    const fingerprints = await listFingerprints(await authParamForKey(record), record);
    const isListed = fingerprints.some((fingerprint) => fingerprint && fingerprint === fingerprintOf(record));
    // An entry without a fingerprint may be this very key.
    if (!isListed && fingerprints.includes('')) throw new Error('A listed key has no fingerprint.');
    if (fingerprints.length) measureAndEmit(KEY_LIST);
    return isListed ? 'registered' : statusIfRefused;
  } catch (error) {
    reportListFailure(error, record.token);
    // The request is signed with the key being checked, so a 401 means that the key was deleted.
    return getErrorStatusCode(error) === ErrorCodes.UnAuthorized ? statusIfRefused : 'unknown';
  }
}

const pendingChecks = new Map<string, Promise<KeyStatus>>();
const enqueue = createSerialQueue();

/**
 * Checks whether the account's key is registered, without changing the session. Checks run one at a time, and
 * concurrent checks of the same key share one request.
 */
export function checkKey(record: AccountRecord): Promise<KeyStatus> {
  const keyId = record.keyId ?? '';
  let keyStatus = pendingChecks.get(keyId);
  if (!keyStatus) {
    keyStatus = enqueue(
      async () => (await withTimeout(LOAD_TIMEOUT_MS, fetchKeyStatus(record))) ?? 'unknown',
    ).finally(() => pendingChecks.delete(keyId));
    pendingChecks.set(keyId, keyStatus);
  }
  return keyStatus;
}

/**
 * Handles a failed key check: stores the error message, ends the key session, and removes the device's copy
 * of a deleted key. The copy is kept if the key's status is unknown.
 */
export async function clearKeyStorage(
  record: AccountRecord | undefined,
  keyStatus: KeyStatus,
): Promise<void> {
  const isSessionCurrent = watchSession();
  try {
    const token = record?.token ?? ActiveAccount.current.token;
    const isDeleted = keyStatus === 'gone';
    const activeRegion = getActiveRegion()?.regionName;
    const isInOtherRegion = Boolean(activeRegion) && activeRegion !== regionIdOf(token?.issuer_region);

    const isPermanentFailure = isDeleted && !isInOtherRegion;
    if (!isPermanentFailure) logAllTelemetry(Metrics.AUTH_PERSISTENCE_TIMEOUT_FAILURE, TelemetryType.Error);
    const errorMessage = t(
      isPermanentFailure ? 'Auth.keyPairingFailureMessage' : 'Auth.keyPairingFailureNoDelete',
    );
    store.dispatch({ type: ACTIONS.AuthErrorMessage, payload: { errorMessage } });

    const shouldRemove =
      record && isDeleted && (token?.domain_stripe_url || (await checkInternetConnectivity()));
    if (shouldRemove) await removeLocalKey(record, isSessionCurrent);
    if (isSessionCurrent()) await endKeySession(userIdOf(token));
  } catch {
    postAnalytics(ErrorMetrics.CLEAR_KEY_STORAGE_FAILURE, EventType.PAGE_VIEW_EVENT);
  }
}

/**
 * Returns whether the account's key is registered. If it isn't, ends the key session and stores the error
 * message, unless the caller's session has ended in the meantime.
 */
export async function checkForValidKeyApi(record?: AccountRecord): Promise<boolean> {
  const isSessionCurrent = watchSession();
  if (!record) reportListFailure(new Error('There is no account to check.'), ActiveAccount.current.token);
  const keyStatus = record ? await checkKey(record) : 'unknown';
  if (keyStatus === 'registered') return true;
  if (isSessionCurrent()) await clearKeyStorage(record, keyStatus);
  return false;
}
