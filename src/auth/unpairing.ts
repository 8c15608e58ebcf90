import {
  checkInternetConnectivity,
  getErrorStatusCode,
  LOAD_TIMEOUT_MS,
  withTimeout,
} from 'src/foundation/appUtils';
import { keyNotFound, SETTINGS } from 'src/foundation/constants';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { LoggerClient, logAllTelemetry, mark, measureAndEmit, TelemetryType } from 'src/telemetry';
import { deletePrivateKey, findAccount, getCredentialsFromKeyStore } from './accountStore';
import { deleteRegisteredKey, keyServiceEndpoint, signedByKeyOf } from './apiKeys';
import { keySession, watchSession } from './keySession';
import { forgetKeyUser, getMarkedAccounts, markKeyForDeletion } from './keyUser';
import { PelmAuthenticator } from './pelmAuthenticator';
import { fetchTokenDetails, SDKAuthProvider } from './sdkAuthProvider';
import { endKeySession, unloadKey } from './session';

// Deleting device keys: at the service, in the vault, and from the session that signs with them.

const DELETE_KEY = 'API_AUTH_PERSISTENCE_DELETE_KEY';

function reportFailure(caller: string, errorObject: unknown, claims?: TokenClaims): void {
  logAllTelemetry(`UNPAIRED_KEYS_FAILURE_${caller}`, TelemetryType.Error, {
    errorObject,
    metricStatusCode: getErrorStatusCode(errorObject),
    requestUrl: claims && keyServiceEndpoint(claims),
  });
}

const notRegistered = () => new Error('The key was not registered any more.');

/**
 * Drops the device's copy of a key, and the stored choice to sign in with it. A newer key of the same user stays, and
 * so does the answer that the next session's user gave to the automatic sign-in offer.
 */
export async function forgetKey(
  { token, keyId }: AccountRecord,
  isSessionCurrent: () => boolean,
): Promise<void> {
  await deletePrivateKey(userIdOf(token), keyId);
  const stored = findAccount(await getCredentialsFromKeyStore(), token);
  if (!stored?.private_key) await forgetKeyUser(userIdOf(token), { keepAnswers: !isSessionCurrent() });
}

/**
 * Deletes an account's key at the service and on this device; without claims, that of whoever is signed in. Never
 * fails: what could not be deleted stays whole.
 */
export async function unpairDevice(caller = '', claims?: TokenClaims): Promise<void> {
  const isSessionCurrent = watchSession();
  let token = claims;
  let wasGoneAlready = false;
  try {
    token ??= await fetchTokenDetails();
    const online = await checkInternetConnectivity();
    const record = findAccount(await getCredentialsFromKeyStore(), token);
    if (!online) return;
    if (!record?.private_key) {
      await forgetKeyUser(userIdOf(token), { keepAnswers: !isSessionCurrent() });
      if (isSessionCurrent()) await endKeySession(userIdOf(token));
      return;
    }

    mark(DELETE_KEY);
    const browser = PelmAuthenticator.getInstance();
    const byToken =
      !keySession.on &&
      browser.isSecurityTokenAlive() &&
      userIdOf(browser.getIdentityToken()) === userIdOf(record.token);
    const param = byToken
      ? (await SDKAuthProvider.getInstance()).getSDKAuthParam()
      : await signedByKeyOf(record);
    const deleted = await deleteRegisteredKey(record, param, !byToken);
    if (deleted) {
      measureAndEmit(DELETE_KEY);
      LoggerClient.getLoggerClient().info(
        `Unpaired device from ${caller}. Tenant: ${record.token.tenant_name} User: ${record.token.name}`,
      );
      logAllTelemetry(`UNPAIRED_KEYS_${caller}`, TelemetryType.PageView);
    } else {
      wasGoneAlready = true;
      reportFailure(caller, notRegistered(), token);
    }
    await forgetKey(record, isSessionCurrent);
    await endKeySession(userIdOf(record.token), record.keyId);
  } catch (error) {
    reportFailure(wasGoneAlready ? `${caller}_${keyNotFound}` : caller, error, token);
  }
}

/** Deletes, at the service, a key that this device doesn't keep. Signed by itself: whoever is signed in stays so. */
export async function deleteRemoteAPIKey(caller: string, record: AccountRecord): Promise<void> {
  try {
    mark(DELETE_KEY);
    if (!(await deleteRegisteredKey(record, await signedByKeyOf(record), true))) throw notRegistered();
    measureAndEmit(DELETE_KEY);
  } catch (error) {
    reportFailure(caller, error, record.token);
  }
}

/**
 * The user signs in with this key no more. When it can't be deleted in time, or the app is closed meanwhile, the mark
 * has it deleted later.
 */
export async function retireKey(
  caller: string,
  claims?: TokenClaims,
  userId = userIdOf(claims),
): Promise<void> {
  if (userId) await markKeyForDeletion(userId);
  await withTimeout(LOAD_TIMEOUT_MS, unpairDevice(caller, claims));
}

/**
 * Deletes the keys that were marked for it: automatic sign-in was switched off, or a sign-out could not delete them.
 * They sign nothing any more, also when that takes too long or fails; then their marks stay. Returns the users that they
 * belonged to.
 */
export async function deleteMarkedKeys(): Promise<string[]> {
  const isSessionCurrent = watchSession();
  const marked = await getMarkedAccounts();
  if (!marked.length) return [];
  await withTimeout(LOAD_TIMEOUT_MS, Promise.all(marked.map(({ token }) => unpairDevice(SETTINGS, token))));
  if (isSessionCurrent()) unloadKey();
  return marked.map(({ token }) => userIdOf(token));
}
