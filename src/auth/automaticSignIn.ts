import {
  checkInternetConnectivity,
  getActiveRegion,
  getErrorStatusCode,
  within,
} from 'src/foundation/appUtils';
import {
  ACTIONS,
  API_KEY_LIMIT,
  AUTH_PERSISTENCE_ENABLED,
  AUTH_PERSISTENCE_USER_KYRID,
  HOMEPAGE,
} from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { storeData } from 'src/foundation/storage';
import { store } from 'src/foundation/store';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import {
  EventType,
  LoggerClient,
  logAllTelemetry,
  mark,
  measureAndEmit,
  postAnalytics,
  TelemetryType,
} from 'src/telemetry';
import {
  changeAccounts,
  createPassword,
  deleteAuthPersistence,
  deletePrivateKey,
  getAccountWithKey,
  getCredentialsFromKeyStore,
  getUserKyridFromAsyncStorage,
  isRecordOf,
  markKeyForDeletion,
  unmarkKey,
} from './accountStore';
import { countKeys, deleteRegisteredKey, identityClient, registerKey, signedByKeyOf } from './apiKeys';
import { regionIdOf } from './browserSession';
import { AuthAccountType, authConstants } from './constants';
import { failedCheck } from './keyCheck';
import { ActiveAccount, keySession } from './keySession';
import { PelmAuthenticator } from './pelmAuthenticator';
import { toPem } from './pem';
import { fetchTokenDetails, SDKAuthProvider } from './sdkAuthProvider';
import { generateKeyPair, toBase64 } from './signing';

/** A sign-out waits no longer for the deletion of its key. */
const SIGN_OUT_MILLISECONDS = 15_000;

/** A new key may take this long until every region knows it. */
const YOUNG_KEY_MILLISECONDS = 300_000;

const report = (name: string, errorObject: unknown, requestUrl?: string): void =>
  logAllTelemetry(name, TelemetryType.Error, {
    errorObject,
    metricStatusCode: getErrorStatusCode(errorObject),
    requestUrl,
  });

/** Times a call to the service. Its failure is reported, and becomes an error that names the metric. */
async function measured<Result>(
  metric: string,
  requestUrl: string,
  call: () => Promise<Result>,
): Promise<Result> {
  mark(metric);
  try {
    const result = await call();
    measureAndEmit(metric);
    return result;
  } catch (error) {
    report(`ERROR_${metric}`, error, requestUrl);
    throw new Error(`ERROR_${metric}`);
  }
}

async function makeKeyPair(): Promise<{ publicPem: string; privatePem: string }> {
  const { publicKey, privateKey } = await generateKeyPair();
  return {
    publicPem: toPem('PUBLIC KEY', toBase64(await crypto.subtle.exportKey('spki', publicKey))),
    privatePem: toPem('PRIVATE KEY', toBase64(await crypto.subtle.exportKey('pkcs8', privateKey))),
  };
}

let making: { browser: PelmAuthenticator; key: Promise<void> } | undefined;

/**
 * Makes a key for the user who signed in through the browser, for the next start to sign in with. Rejects with
 * `authConstants.limitError` when the user has the most keys already. Two pages that ask at once get one key: a second
 * would take the place of the first, which nobody could use or delete any more.
 */
export async function generateKeyPairPersist(caller = ''): Promise<void> {
  const browser = PelmAuthenticator.getInstance();
  if (making?.browser !== browser) making = { browser, key: makeAndKeepKey(browser, caller) };
  const { key } = making;
  try {
    await key;
  } finally {
    if (making?.key === key) making = undefined;
  }
}

async function makeAndKeepKey(browser: PelmAuthenticator, caller: string): Promise<void> {
  let endpoint = '';
  try {
    const claims = browser.getIdentityToken();
    if (!claims) throw new Error('Nobody is signed in through the browser.');
    const param = (await SDKAuthProvider.getInstance()).getSDKAuthParam();
    endpoint = identityClient(param, claims).endpoint;

    const count = await measured('API_AUTH_PERSISTENCE_KEY_LIST', endpoint, () => countKeys(param, claims));
    if (count === API_KEY_LIMIT) {
      postAnalytics(`AUTH_PERSISTENCE_LIMIT_REACHED_${caller}`, EventType.PAGE_VIEW_EVENT);
      LoggerClient.getLoggerClient().warn(`API Key creation reached limit: ${API_KEY_LIMIT}`);
      throw new Error(authConstants.limitError);
    }
    // A key that can't be kept afterwards would take one of the user's few places for nothing.
    await getCredentialsFromKeyStore();

    const { publicPem, privatePem } = await makeKeyPair();
    const { keyId, vumaKeyId } = await measured('API_AUTH_PERSISTENCE_UPLOAD_KEY', endpoint, () =>
      registerKey(param, claims, publicPem),
    );

    const userId = userIdOf(claims);
    const record = createPassword(AuthAccountType.API, claims, privatePem, keyId, vumaKeyId);
    await changeAccounts(({ usernames, passwords }) => ({
      usernames: usernames.includes(userId) ? usernames : [...usernames, userId],
      passwords: [...passwords.filter((stored) => !isRecordOf(claims)(stored)), record],
    }));
    if (PelmAuthenticator.getInstance() !== browser) {
      // The user has signed out meanwhile, and must not be signed in by the key at the next start.
      await markKeyForDeletion(userId);
      return;
    }
    // A mark was for the key that this one replaces.
    await unmarkKey(userId);
    keySession.on = false;
    await makeActiveKeyUser(userId);
    logAllTelemetry(`AUTH_PERSISTENCE_ENABLED_${caller}`, TelemetryType.PageView);
  } catch (error) {
    if ((error as Error).message !== authConstants.limitError) {
      report(`AUTH_PERSISTENCE_FAILURE_${caller}`, error, endpoint);
    }
    throw error;
  }
}

/** From now on this device signs in with this user's key. */
export async function makeActiveKeyUser(userId: string): Promise<void> {
  await storeData(AUTH_PERSISTENCE_USER_KYRID, userId);
  await storeData(AUTH_PERSISTENCE_ENABLED, true);
  (await SDKAuthProvider.getInstance()).setActiveUserKyrid(userId);
}

/** Whether a key is old enough for every region to know it; false when its time isn't known. */
function canDeleteKeyTimestamp({ timestamp }: Partial<AccountRecord> = {}): boolean {
  return timestamp !== undefined && Date.now() - timestamp > YOUNG_KEY_MILLISECONDS;
}

/**
 * After a failed check: tells the store why, ends the key session, and drops the device's copy of a key that is gone.
 * A young key may only be unknown yet, and without a verdict nothing is known at all: those stay.
 */
export async function clearKeyStorage(): Promise<void> {
  try {
    const { record, gone } = failedCheck;
    const token = record?.token ?? ActiveAccount.current.token;
    const old = canDeleteKeyTimestamp(record);
    const activeRegion = getActiveRegion()?.regionName;
    const elsewhere = Boolean(activeRegion) && activeRegion !== regionIdOf(token?.issuer_region);

    const final = gone && old && !elsewhere;
    if (!final) logAllTelemetry('AUTH_PERSISTENCE_TIMEOUT_FAILURE', TelemetryType.Error);
    const errorMessage = t(final ? 'Auth.keyPairingFailureMessage' : 'Auth.keyPairingFailureNoDelete');
    store.dispatch({ type: ACTIONS.AuthErrorMessage, payload: { errorMessage } });

    const drop = record && gone && old && (token?.domain_stripe_url || (await checkInternetConnectivity()));
    if (drop) await forgetKey(record);
    endKeySession(userIdOf(token));
  } catch {
    postAnalytics('CLEAR_KEY_STORAGE_FAILURE', EventType.PAGE_VIEW_EVENT);
  }
}

/** Stops signing with this user's key. Somebody else's session goes on. */
function endKeySession(userId: string): void {
  const { key, activeUserKyrid } = ActiveAccount.current;
  const owner = key ? userIdOf(key.token) : activeUserKyrid;
  if (owner && owner !== userId) return;
  keySession.on = false;
  SDKAuthProvider.clearInstance();
}

/** Drops the device's copy of a key, and what the device remembers of signing in with it. */
async function forgetKey({ token, keyId }: AccountRecord): Promise<void> {
  await deletePrivateKey(userIdOf(token), keyId);
  await forgetKeyUser(userIdOf(token));
}

/** Nobody signs in with this user's key any more. What is remembered of another user stays. */
export async function forgetKeyUser(userId: string): Promise<void> {
  await unmarkKey(userId);
  const active = await getUserKyridFromAsyncStorage();
  if (!active || active === userId) await deleteAuthPersistence();
}

/**
 * Deletes an account's key at the service and on this device; without claims, that of whoever is signed in. Never
 * fails: what could not be deleted stays whole.
 */
export async function unpairDevice(caller = '', claims?: TokenClaims): Promise<void> {
  try {
    const token = claims ?? (await fetchTokenDetails());
    const online = await checkInternetConnectivity();
    const { passwords } = await getCredentialsFromKeyStore();
    const record = passwords.findLast(isRecordOf(token));
    if (!online) return;
    if (!record?.private_key) {
      await forgetKeyUser(userIdOf(token));
      endKeySession(userIdOf(token));
      return;
    }

    mark('API_AUTH_PERSISTENCE_DELETE_KEY');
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
      measureAndEmit('API_AUTH_PERSISTENCE_DELETE_KEY');
      LoggerClient.getLoggerClient().info(
        `Unpaired device from ${caller}. Tenant: ${record.token.tenant_name} User: ${record.token.name}`,
      );
      logAllTelemetry(`UNPAIRED_KEYS_${caller}`, TelemetryType.PageView);
    } else {
      report(`UNPAIRED_KEYS_FAILURE_${caller}`, new Error('The key was not registered any more.'));
    }
    await forgetKey(record);
    endKeySession(userIdOf(record.token));
  } catch (error) {
    report(`UNPAIRED_KEYS_FAILURE_${caller}`, error);
  }
}

/**
 * The key work of a plain sign-out. The user is signed out also when the key can't be deleted now, or when the app is
 * closed meanwhile: the next start finds the mark, and deletes the key instead of signing in with it.
 */
export async function unpairOnSignOut(): Promise<void> {
  const claims = await fetchTokenDetails().catch(() => undefined);
  if (await getAccountWithKey(claims)) await markKeyForDeletion(userIdOf(claims));
  await within(SIGN_OUT_MILLISECONDS, unpairDevice(HOMEPAGE, claims));
  keySession.on = false;
}

/**
 * When the app comes back to the foreground in a browser session: from now on the signed-in user's own key signs, if
 * this device has one.
 */
export async function handleAuthEnabledBackground(): Promise<void> {
  const browser = PelmAuthenticator.getInstance();
  const claims = browser.getIdentityToken();
  if (keySession.on || !claims) return;
  const record = await getAccountWithKey(claims);
  // The user may have signed out meanwhile.
  if (PelmAuthenticator.getInstance() !== browser || keySession.on) return;
  const loaded = ActiveAccount.current.key;
  if (loaded && !isRecordOf(claims)(loaded)) SDKAuthProvider.clearInstance();
  if (!record) return;
  (await SDKAuthProvider.getInstance(record)).setActiveUserKyrid(userIdOf(claims));
}

export async function logKeyUnpaired(caller = '', claims?: TokenClaims): Promise<void> {
  const { tenant_name, name } = claims ?? (await fetchTokenDetails()) ?? {};
  LoggerClient.getLoggerClient().debug(
    `KeyUnpairedDialog called in ${caller}. Tenant: ${tenant_name} User: ${name}`,
  );
}
