import {
  checkInternetConnectivity,
  getActiveRegion,
  getErrorStatusCode,
  LOAD_TIMEOUT_MS,
  withTimeout,
} from 'src/foundation/appUtils';
import { ACTIONS, ErrorCodes } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { store } from 'src/foundation/store';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import {
  EventType,
  logAllTelemetry,
  mark,
  measureAndEmit,
  postAnalytics,
  TelemetryType,
} from 'src/telemetry';
import { keyServiceEndpoint, listFingerprints, signedByKeyOf } from './apiKeys';
import { regionIdOf } from './browserSession';
import { ActiveAccount, watchSession } from './keySession';
import { fingerprintOf } from './sdkAuthProvider';
import { createSerialQueue } from './serialQueue';
import { endKeySession } from './session';
import { forgetKey } from './unpairing';

/** "unknown" when nobody could tell: no answer, one that says nothing of the key, a key that can't be read. */
type Verdict = 'registered' | 'gone' | 'unknown';

/** A new key may take this long until every region knows it. */
const KEY_PROPAGATION_MS = 300_000;
const KEY_LIST = 'API_AUTH_PERSISTENCE_KEY_LIST';

function reportListFailure(errorObject: unknown, claims?: TokenClaims): void {
  logAllTelemetry(`ERROR_${KEY_LIST}`, TelemetryType.Error, {
    errorObject,
    metricStatusCode: getErrorStatusCode(errorObject),
    requestUrl: claims && keyServiceEndpoint(claims),
  });
}

async function lookUp(record: AccountRecord): Promise<Verdict> {
  try {
    mark(KEY_LIST);
    const fingerprints = await listFingerprints(await signedByKeyOf(record), record);
    const isListed = fingerprints.some((fingerprint) => fingerprint && fingerprint === fingerprintOf(record));
    // An entry without a fingerprint may be this very key.
    if (!isListed && fingerprints.includes('')) throw new Error('A listed key has no fingerprint.');
    if (fingerprints.length) measureAndEmit(KEY_LIST);
    return isListed ? 'registered' : 'gone';
  } catch (error) {
    reportListFailure(error, record.token);
    // The listing is signed with the key that it checks.
    return getErrorStatusCode(error) === ErrorCodes.UnAuthorized ? 'gone' : 'unknown';
  }
}

const pendingChecks = new Map<string, Promise<Verdict>>();
const enqueue = createSerialQueue();

/**
 * Whether the account's key is registered. Touches no session. One check at a time; whoever asks about a key that is
 * being checked shares the answer.
 */
export function checkKey(record: AccountRecord): Promise<Verdict> {
  const keyId = record.keyId ?? '';
  let verdict = pendingChecks.get(keyId);
  if (!verdict) {
    verdict = enqueue(async () => (await withTimeout(LOAD_TIMEOUT_MS, lookUp(record))) ?? 'unknown').finally(
      () => pendingChecks.delete(keyId),
    );
    pendingChecks.set(keyId, verdict);
  }
  return verdict;
}

/**
 * After a failed check: tells the store why, ends the key session, and drops the device's copy of a key that is gone.
 * A young key may only be unknown yet, and without a verdict nothing is known at all: those stay.
 */
export async function clearKeyStorage(record: AccountRecord | undefined, verdict: Verdict): Promise<void> {
  const isSessionCurrent = watchSession();
  try {
    const token = record?.token ?? ActiveAccount.current.token;
    const old = record?.timestamp !== undefined && Date.now() - record.timestamp > KEY_PROPAGATION_MS;
    const gone = verdict === 'gone' && old;
    const activeRegion = getActiveRegion()?.regionName;
    const elsewhere = Boolean(activeRegion) && activeRegion !== regionIdOf(token?.issuer_region);

    const final = gone && !elsewhere;
    if (!final) logAllTelemetry('AUTH_PERSISTENCE_TIMEOUT_FAILURE', TelemetryType.Error);
    const errorMessage = t(final ? 'Auth.keyPairingFailureMessage' : 'Auth.keyPairingFailureNoDelete');
    store.dispatch({ type: ACTIONS.AuthErrorMessage, payload: { errorMessage } });

    const drop = record && gone && (token?.domain_stripe_url || (await checkInternetConnectivity()));
    if (drop) await forgetKey(record, isSessionCurrent);
    if (isSessionCurrent()) await endKeySession(userIdOf(token));
  } catch {
    postAnalytics('CLEAR_KEY_STORAGE_FAILURE', EventType.PAGE_VIEW_EVENT);
  }
}

/**
 * True while the account's key is registered. Otherwise the key session ends and the store says why, unless the session
 * that asked has ended already: the next one is left alone.
 */
export async function checkForValidKeyApi(record?: AccountRecord): Promise<boolean> {
  const isSessionCurrent = watchSession();
  if (!record) reportListFailure(new Error('There is no account to check.'), ActiveAccount.current.token);
  const verdict = record ? await checkKey(record) : 'unknown';
  if (verdict === 'registered') return true;
  if (isSessionCurrent()) await clearKeyStorage(record, verdict);
  return false;
}
