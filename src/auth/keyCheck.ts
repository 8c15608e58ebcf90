import { getErrorStatusCode, within } from 'src/foundation/appUtils';
import type { AccountRecord } from 'src/foundation/types';
import { logAllTelemetry, mark, measureAndEmit, TelemetryType } from 'src/telemetry';
import { listFingerprints, signedByKeyOf } from './apiKeys';
import { fingerprintOf } from './sdkAuthProvider';

/** "unknown" when nobody could tell: no answer, an overloaded service, a key that can't be read. */
type Verdict = 'registered' | 'gone' | 'unknown';

const CHECK_MILLISECONDS = 15_000;
const KEY_LIST = 'API_AUTH_PERSISTENCE_KEY_LIST';

async function lookUp(record: AccountRecord): Promise<Verdict> {
  try {
    mark(KEY_LIST);
    const fingerprints = await listFingerprints(await signedByKeyOf(record), record);
    if (fingerprints.length) measureAndEmit(KEY_LIST);
    return fingerprints.includes(fingerprintOf(record)) ? 'registered' : 'gone';
  } catch (errorObject) {
    const status = getErrorStatusCode(errorObject);
    logAllTelemetry(`ERROR_${KEY_LIST}`, TelemetryType.Error, { errorObject, metricStatusCode: status });
    return status && status < 500 && status !== 408 && status !== 429 ? 'gone' : 'unknown';
  }
}

async function withinTime(verdict: Promise<Verdict>): Promise<Verdict> {
  return (await within(CHECK_MILLISECONDS, verdict)) ?? 'unknown';
}

const underWay = new Map<string, Promise<Verdict>>();
let lastCheck: Promise<unknown> = Promise.resolve();

/** One check at a time; whoever asks about a key that is being checked shares the answer. */
function check(record: AccountRecord): Promise<Verdict> {
  const keyId = record.keyId ?? '';
  let verdict = underWay.get(keyId);
  if (!verdict) {
    verdict = lastCheck.then(() => withinTime(lookUp(record))).finally(() => underWay.delete(keyId));
    underWay.set(keyId, verdict);
    lastCheck = verdict;
  }
  return verdict;
}

/** The check that failed last. The clean-up after it needs to know whose key it was, and whether that key is gone. */
export let failedCheck: { record?: AccountRecord; gone: boolean } = { gone: false };

/**
 * True while the account's key is registered. The check is signed with that very key and touches no session. When it
 * gives false, `clearKeyStorage` comes next.
 */
export async function checkForValidKeyApi(record?: AccountRecord): Promise<boolean> {
  const verdict = record ? await check(record) : 'unknown';
  if (verdict !== 'registered') failedCheck = { record, gone: verdict === 'gone' };
  return verdict === 'registered';
}
