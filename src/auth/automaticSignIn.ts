import { getErrorStatusCode } from 'src/foundation/appUtils';
import { API_KEY_LIMIT } from 'src/foundation/constants';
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
  findAccount,
  getAccountsIfReadable,
  getCredentialsFromKeyStore,
  isRecordOf,
} from './accountStore';
import { countKeys, identityClient, registerKey } from './apiKeys';
import { AuthAccountType, authConstants } from './constants';
import { watchSession } from './keySession';
import { keepKeyOf, markKeyForDeletion } from './keyUser';
import { PelmAuthenticator } from './pelmAuthenticator';
import { toPem } from './pem';
import { fetchTokenDetails } from './sdkAuthProvider';
import { SDKHttpClient } from './sdkHttpClient';
import { unloadKey } from './session';
import { generateKeyPair, toBase64 } from './signing';
import { deleteRemoteAPIKey } from './unpairing';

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

let making: { isWanted: () => boolean; key: Promise<void> } | undefined;

/**
 * Makes a key for the user who signed in through the browser, for the next start to sign in with. Rejects with
 * `authConstants.limitError` when the user has the most keys already. Two pages that ask at once get one key: a second
 * would take the place of the first, which nobody could use or delete any more.
 */
export async function generateKeyPairPersist(caller = ''): Promise<void> {
  if (!making?.isWanted()) {
    const isWanted = watchSession();
    making = { isWanted, key: makeAndKeepKey(caller, isWanted) };
  }
  const { key } = making;
  try {
    await key;
  } finally {
    if (making?.key === key) making = undefined;
  }
}

/** Rejects when the user has left meanwhile: the key would sign in somebody who has signed out. */
function storeKey(record: AccountRecord, isWanted: () => boolean): Promise<void> {
  const userId = userIdOf(record.token);
  return changeAccounts(({ usernames, passwords }) => {
    if (!isWanted()) throw new Error('The user has left before the key was ready.');
    return {
      usernames: usernames.includes(userId) ? usernames : [...usernames, userId],
      passwords: [...passwords.filter((stored) => !isRecordOf(record.token)(stored)), record],
    };
  });
}

async function makeAndKeepKey(caller: string, isWanted: () => boolean): Promise<void> {
  let endpoint = '';
  try {
    const claims = PelmAuthenticator.getInstance().getIdentityToken();
    if (!claims) throw new Error('Nobody is signed in through the browser.');
    const param = { httpClient: SDKHttpClient.getInstance() };
    endpoint = identityClient(param, claims).endpoint;
    const userId = userIdOf(claims);

    // Rejects when the vault can't be read. The caller may have taken that for "no key", and a second key would
    // overwrite the private half of the first.
    if (findAccount(await getCredentialsFromKeyStore(), claims)?.private_key) {
      if (isWanted()) await keepKeyOf(userId);
      return;
    }

    const count = await measured('API_AUTH_PERSISTENCE_KEY_LIST', endpoint, () => countKeys(param, claims));
    if (count === API_KEY_LIMIT) {
      postAnalytics(`AUTH_PERSISTENCE_LIMIT_REACHED_${caller}`, EventType.PAGE_VIEW_EVENT);
      LoggerClient.getLoggerClient().warn(`API Key creation reached limit: ${API_KEY_LIMIT}`);
      throw new Error(authConstants.limitError);
    }

    const { publicPem, privatePem } = await makeKeyPair();
    const { keyId, vumaKeyId } = await measured('API_AUTH_PERSISTENCE_UPLOAD_KEY', endpoint, () =>
      registerKey(param, claims, publicPem),
    );

    const record = createPassword(AuthAccountType.API, claims, privatePem, keyId, vumaKeyId);
    try {
      await storeKey(record, isWanted);
    } catch (error) {
      // A key without its private half would take one of the user's three places for nothing.
      await deleteRemoteAPIKey(caller, record);
      throw error;
    }
    if (isWanted()) {
      unloadKey();
      await keepKeyOf(userId);
    }
    logAllTelemetry(`AUTH_PERSISTENCE_ENABLED_${caller}`, TelemetryType.PageView);
  } catch (error) {
    if ((error as Error).message !== authConstants.limitError) {
      report(`AUTH_PERSISTENCE_FAILURE_${caller}`, error, endpoint);
    }
    throw error;
  }
}

/**
 * Stores the automatic sign-in setting and returns whether the user has a key. Switched off, the key stays
 * until it is next deleted first; switched on before that, it signs in again.
 */
export async function rememberAutomaticSignIn(on: boolean): Promise<boolean> {
  const claims = await fetchTokenDetails();
  const hasKey = Boolean(findAccount(await getAccountsIfReadable(), claims)?.private_key);
  if (!on) await markKeyForDeletion(userIdOf(claims));
  else if (hasKey) await keepKeyOf(userIdOf(claims));
  return hasKey;
}

export async function logKeyUnpaired(caller = '', claims?: TokenClaims): Promise<void> {
  const { tenant_name, name } = claims ?? (await fetchTokenDetails()) ?? {};
  LoggerClient.getLoggerClient().debug(
    `KeyUnpairedDialog called in ${caller}. Tenant: ${tenant_name} User: ${name}`,
  );
}
