import {
  checkInternetConnectivity,
  getErrorStatusCode,
  LOAD_TIMEOUT_MS,
  withTimeout,
} from 'src/foundation/appUtils';
import { ErrorCodes, keyNotFound, SETTINGS } from 'src/foundation/constants';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import {
  APITimingMetrics,
  LoggerClient,
  logAllTelemetry,
  Metrics,
  mark,
  measureAndEmit,
  TelemetryType,
} from 'src/telemetry';
import {
  deletePrivateKey,
  findAccount,
  getCredentialsFromKeyStore,
  isRecordOf,
  storeDeletionSent,
} from './accountStore';
import { authParamForKey, deleteRegisteredKey, keyServiceEndpoint } from './apiKeys';
import { keySession, watchSession } from './keySession';
import {
  clearKeyUser,
  getAccountsWithUnwantedKey,
  isKeyMarkedForDeletion,
  markKeyForDeletion,
} from './keyUser';
import { PelmAuthenticator } from './pelmAuthenticator';
import { fetchTokenDetails, SDKAuthProvider } from './sdkAuthProvider';
import { endKeySession, unloadKey } from './session';

// Deletes device keys from the service, the vault and the current session.

const DELETE_KEY = APITimingMetrics.API_AUTH_PERSISTENCE_DELETE_KEY;

function reportUnpairFailure(caller: string, errorObject: unknown, claims?: TokenClaims): void {
  const requestUrl = claims && keyServiceEndpoint(claims);
  logAllTelemetry(`${Metrics.UNPAIRED_KEYS_FAILURE}_${caller}`, TelemetryType.Error, {
    errorObject,
    requestUrl,
  });
}

const notRegisteredError = () => new Error('The key was not registered any more.');

/**
 * Removes a key from the device and clears its user's automatic sign-in entries. Keeps a newer key of the
 * same user, and the next user's response to the automatic sign-in prompt.
 */
export async function removeLocalKey(
  { token, keyId }: AccountRecord,
  isSessionCurrent: () => boolean,
): Promise<void> {
  await deletePrivateKey(userIdOf(token), keyId);
  const stored = findAccount(await getCredentialsFromKeyStore(), token);
  if (!stored?.private_key) await clearKeyUser(userIdOf(token), { keepPromptResponse: !isSessionCurrent() });
}

/**
 * Signs with the user's browser sign-on while it lasts, because a new key isn't accepted everywhere yet, and otherwise with
 * the key itself. Returns false if the key was deleted already.
 */
async function deleteKeyAtService(record: AccountRecord): Promise<boolean> {
  const browser = PelmAuthenticator.getInstance();
  const signsWithToken =
    !keySession.on && browser.isSecurityTokenAlive() && isRecordOf(browser.getIdentityToken())(record);
  const param = signsWithToken
    ? (await SDKAuthProvider.getInstance()).getSDKAuthParam()
    : await authParamForKey(record);
  // Without room for the note, the key is deleted all the same.
  await storeDeletionSent(record, true).catch(() => {});
  try {
    return await deleteRegisteredKey(record, param, !signsWithToken);
  } catch (error) {
    if (isForbidden(error)) await storeDeletionSent(record, false).catch(() => {});
    throw error;
  }
}

/** The user may not delete keys, so the key remains valid. */
function isForbidden(error: unknown): boolean {
  const statusCode = getErrorStatusCode(error);
  return statusCode === ErrorCodes.Forbidden || statusCode === ErrorCodes.NotFound;
}

/**
 * Repeats a deletion whose outcome is unknown: without its device, a key would still count towards `API_KEY_LIMIT`. Returns
 * false if the key remains valid. Rejects if its fate is still unknown.
 */
export async function finishDeletion(record: AccountRecord): Promise<boolean> {
  try {
    const answer = await withTimeout(LOAD_TIMEOUT_MS, deleteKeyAtService(record));
    if (answer === undefined) throw new Error('The service did not answer in time.');
    return true;
  } catch (error) {
    if (isForbidden(error)) return false;
    throw error;
  }
}

/**
 * Deletes an account's key at the service and on this device; defaults to the signed-in user. Never rejects.
 * If the service can't delete the key, the device keeps its copy. "forbidden" means that the user may not delete keys, so
 * that it remains valid.
 */
export async function unpairDevice(caller = '', claims?: TokenClaims): Promise<'forbidden' | undefined> {
  const isSessionCurrent = watchSession();
  let token = claims;
  let wasGoneAlready = false;
  try {
    token ??= await fetchTokenDetails();
    const online = await checkInternetConnectivity();
    const record = findAccount(await getCredentialsFromKeyStore(), token);
    if (!online) return;
    if (!record?.private_key) {
      await clearKeyUser(userIdOf(token), { keepPromptResponse: !isSessionCurrent() });
      if (isSessionCurrent()) await endKeySession(userIdOf(token));
      return;
    }

    mark(DELETE_KEY);
    if (await deleteKeyAtService(record)) {
      measureAndEmit(DELETE_KEY);
      LoggerClient.getLoggerClient().info(
        `Unpaired device from ${caller}. Tenant: ${record.token.tenant_name} User: ${record.token.name}`,
      );
      logAllTelemetry(`${Metrics.UNPAIRED_KEYS}_${caller}`, TelemetryType.PageView);
    } else {
      wasGoneAlready = true;
      reportUnpairFailure(caller, notRegisteredError(), token);
    }
    await removeLocalKey(record, isSessionCurrent);
    await endKeySession(userIdOf(record.token), record.keyId);
  } catch (error) {
    reportUnpairFailure(wasGoneAlready ? `${caller}_${keyNotFound}` : caller, error, token);
    if (isForbidden(error)) return 'forbidden';
  }
}

/**
 * Deletes a key that is too old. Returns false only if its user may not delete keys, and goes on signing in with it. After any
 * other outcome it must not sign in now.
 */
export const deleteOldKey = async (caller: string, { token }: AccountRecord): Promise<boolean> =>
  (await withTimeout(LOAD_TIMEOUT_MS, unpairDevice(caller, token))) !== 'forbidden';

/** Deletes a key at the service only. The current session is unaffected. */
export async function deleteRemoteAPIKey(caller: string, record: AccountRecord): Promise<void> {
  try {
    mark(DELETE_KEY);
    if (!(await deleteKeyAtService(record))) throw notRegisteredError();
    measureAndEmit(DELETE_KEY);
  } catch (error) {
    reportUnpairFailure(caller, error, record.token);
  }
}

/**
 * Marks the key for deletion before deleting it, so that the deletion is retried later if it times out or the
 * app is closed. `lastRequests` are those that the key has signed and that have to arrive before it is deleted.
 */
export async function markAndDeleteKey(
  caller: string,
  claims?: TokenClaims,
  userId = userIdOf(claims),
  lastRequests?: Promise<void>,
): Promise<void> {
  if (userId) await markKeyForDeletion(userId);
  const isMarked = await isKeyMarkedForDeletion(userId);
  await lastRequests;
  await withTimeout(LOAD_TIMEOUT_MS, unpairDevice(caller, claims));
  // The store may be full. Without the mark, a key that is still there would sign the user in again.
  if (userId && !isMarked) await deletePrivateKey(userId).catch(() => {});
}

/**
 * Deletes the keys that are to be deleted (automatic sign-in was turned off, or an earlier deletion may have failed) and
 * returns their users' ids. After a failure or timeout the keys are still unloaded, and are deleted next time.
 */
export async function deleteUnwantedKeys(): Promise<string[]> {
  const isSessionCurrent = watchSession();
  const unwanted = await getAccountsWithUnwantedKey();
  if (!unwanted.length) return [];
  await withTimeout(LOAD_TIMEOUT_MS, Promise.all(unwanted.map(({ token }) => unpairDevice(SETTINGS, token))));
  if (isSessionCurrent()) unloadKey();
  return unwanted.map(({ token }) => userIdOf(token));
}
