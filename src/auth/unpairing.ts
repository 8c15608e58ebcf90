import { checkInternetConnectivity, getErrorStatusCode, PATIENCE, within } from 'src/foundation/appUtils';
import { SETTINGS } from 'src/foundation/constants';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { LoggerClient, logAllTelemetry, mark, measureAndEmit, TelemetryType } from 'src/telemetry';
import { deletePrivateKey, findAccount, getCredentialsFromKeyStore } from './accountStore';
import { deleteRegisteredKey, signedByKeyOf } from './apiKeys';
import { ActiveAccount, keySession } from './keySession';
import {
  forgetKeyUser,
  getMarkedAccounts,
  getUserKyridFromAsyncStorage,
  markKeyForDeletion,
} from './keyUser';
import { PelmAuthenticator } from './pelmAuthenticator';
import { fetchTokenDetails, SDKAuthProvider } from './sdkAuthProvider';

// Taking keys back: at the service, on this device, and from the session that signs with them.

const DELETE_KEY = 'API_AUTH_PERSISTENCE_DELETE_KEY';

function reportFailure(caller: string, errorObject: unknown): void {
  const metricStatusCode = getErrorStatusCode(errorObject);
  logAllTelemetry(`UNPAIRED_KEYS_FAILURE_${caller}`, TelemetryType.Error, { errorObject, metricStatusCode });
}

const notRegistered = () => new Error('The key was not registered any more.');

/** Stops signing with this key, or with whichever key this user has. Another's session goes on. */
export async function endKeySession(userId: string, keyId?: string): Promise<void> {
  const { key } = ActiveAccount.current;
  const owner = key ? userIdOf(key.token) : await getUserKyridFromAsyncStorage();
  if (owner && owner !== userId) return;
  if (key && keyId && key.keyId !== keyId) return;
  keySession.on = false;
  SDKAuthProvider.clearInstance();
}

/**
 * Drops the device's copy of a key, and what the device remembers of signing in with it. The user may have got a new
 * one since its deletion began: that one stays.
 */
export async function forgetKey({ token, keyId }: AccountRecord): Promise<void> {
  await deletePrivateKey(userIdOf(token), keyId);
  const left = findAccount(await getCredentialsFromKeyStore(), token);
  if (!left?.private_key) await forgetKeyUser(userIdOf(token));
}

/**
 * Deletes an account's key at the service and on this device; without claims, that of whoever is signed in. Never
 * fails: what could not be deleted stays whole.
 */
export async function unpairDevice(caller = '', claims?: TokenClaims): Promise<void> {
  try {
    const token = claims ?? (await fetchTokenDetails());
    const online = await checkInternetConnectivity();
    const record = findAccount(await getCredentialsFromKeyStore(), token);
    if (!online) return;
    if (!record?.private_key) {
      await forgetKeyUser(userIdOf(token));
      await endKeySession(userIdOf(token));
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
      reportFailure(caller, notRegistered());
    }
    await forgetKey(record);
    await endKeySession(userIdOf(record.token), record.keyId);
  } catch (error) {
    reportFailure(caller, error);
  }
}

/** Deletes, at the service, a key that this device doesn't keep. Signed by itself: whoever is signed in stays so. */
export async function deleteRemoteAPIKey(caller: string, record: AccountRecord): Promise<void> {
  try {
    mark(DELETE_KEY);
    if (!(await deleteRegisteredKey(record, await signedByKeyOf(record), true))) throw notRegistered();
    measureAndEmit(DELETE_KEY);
  } catch (error) {
    reportFailure(caller, error);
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
  await within(PATIENCE, unpairDevice(caller, claims));
}

/**
 * Deletes the keys that were marked for it: automatic sign-in was switched off, or a sign-out could not delete them.
 * They sign nothing any more, also when that takes too long or fails; then their marks stay. Gives the users that they
 * belonged to.
 */
export async function deleteMarkedKeys(): Promise<string[]> {
  const marked = await getMarkedAccounts();
  if (!marked.length) return [];
  await within(PATIENCE, Promise.all(marked.map(({ token }) => unpairDevice(SETTINGS, token))));
  keySession.on = false;
  return marked.map(({ token }) => userIdOf(token));
}
