import {
  AUTH_PERSISTENCE_DIALOG,
  AUTH_PERSISTENCE_ENABLED,
  AvoidLaunchPages,
  DAY_MILLISECONDS,
  HOMEPAGE,
  KEY_ROTATION_DAYS,
  SETTINGS,
} from 'src/foundation/constants';
import { storeData } from 'src/foundation/storage';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { keyValueStore } from 'src/platform/keyValueStore';
import {
  EventType,
  logAllTelemetry,
  mark,
  measureAndEmit,
  postAnalytics,
  TelemetryType,
  UserInfoBasedLoggerClient,
} from 'src/telemetry';
import {
  changeAccounts,
  createPassword,
  getAccountsIfReadable,
  getAccountWithKey,
  getMarkedAccounts,
  markKeyForDeletion,
  unmarkKey,
} from './accountStore';
import { deleteRegisteredKey, signedByKeyOf } from './apiKeys';
import { clearKeyStorage, forgetKeyUser, makeActiveKeyUser, unpairDevice } from './automaticSignIn';
import { AuthAccountType } from './constants';
import { checkForValidKeyApi } from './keyCheck';
import { keySession } from './keySession';
import { PelmAuthenticator } from './pelmAuthenticator';
import { fetchTokenDetails, SDKAuthProvider } from './sdkAuthProvider';

/** The sign-in with a stored key that is under way. Whoever signs in otherwise ends it. */
let signingIn: object | undefined;

/**
 * To be awaited when a browser sign-on has landed, before the main navigator shows: the new session signs, and no key
 * of an earlier one. The user's own key, if this device has one, takes over at the next start.
 */
export async function settleSignOn(): Promise<void> {
  signingIn = undefined;
  keySession.on = false;
  SDKAuthProvider.clearInstance();
  const claims = PelmAuthenticator.getInstance().getIdentityToken();
  if (await getAccountWithKey(claims)) await makeActiveKeyUser(userIdOf(claims));
}

/** Keys are retired after 120 days. The age is rounded to whole days first. */
export function isKeyDue({ timestamp }: AccountRecord): boolean {
  return (
    timestamp !== undefined && Math.round((Date.now() - timestamp) / DAY_MILLISECONDS) >= KEY_ROTATION_DAYS
  );
}

/** Signs in with an account's stored key, which was checked before. */
export async function setAuthForSwitch(record: AccountRecord): Promise<void> {
  SDKAuthProvider.clearInstance();
  await SDKAuthProvider.getInstance(record);
  await makeActiveKeyUser(userIdOf(record.token));
  await storeData(AUTH_PERSISTENCE_DIALOG, false);
}

/**
 * Deletes the keys that were marked for it: automatic sign-in was switched off, or a sign-out could not delete them.
 * Gives the users that they belonged to.
 */
export async function deleteMarkedKeys(): Promise<string[]> {
  const marked = await getMarkedAccounts();
  for (const { token } of marked) await unpairDevice(SETTINGS, token);
  return marked.map(({ token }) => userIdOf(token));
}

/** Writes down what the automatic sign-in switch says. Switched off, the key stays until it is next deleted first. */
export async function rememberAutomaticSignIn(on: boolean): Promise<TokenClaims | undefined> {
  const claims = await fetchTokenDetails();
  await (on ? unmarkKey : markKeyForDeletion)(userIdOf(claims));
  await storeData(AUTH_PERSISTENCE_ENABLED, on);
  return claims;
}

interface Removal {
  /** Absent when there was no such account. */
  removed?: AccountRecord;
  /** How many accounts are left. */
  left: number;
  /** Ends when the key at the service is gone, or can't be deleted. */
  cleanedUp: Promise<void>;
}

/** Takes an account off this device. Its key is deleted signed by itself: whoever is signed in stays so. */
export async function removeAccount(userId: string): Promise<Removal> {
  let removed: AccountRecord | undefined;
  let left = 0;
  await changeAccounts(({ usernames, passwords }) => {
    const isRemoved = ({ token }: AccountRecord) => userIdOf(token) === userId;
    removed = passwords.find(isRemoved);
    const names = usernames.filter((name) => name !== userId);
    left = names.length;
    return removed && { usernames: names, passwords: passwords.filter((record) => !isRemoved(record)) };
  });
  if (removed) await forgetKeyUser(userId);
  return { removed, left, cleanedUp: removed?.private_key ? deleteRemoteAPIKey(removed) : Promise.resolve() };
}

async function deleteRemoteAPIKey(record: AccountRecord): Promise<void> {
  try {
    mark('API_AUTH_PERSISTENCE_DELETE_KEY');
    const deleted = await deleteRegisteredKey(record, await signedByKeyOf(record), true);
    if (!deleted) throw new Error('The key was not registered any more.');
    measureAndEmit('API_AUTH_PERSISTENCE_DELETE_KEY');
  } catch (errorObject) {
    logAllTelemetry('UNPAIRED_KEYS_FAILURE_Accounts', TelemetryType.Error, { errorObject });
  }
}

/** Whether no browser sign-on ever landed on this install. A store that can't be read is no proof of that. */
export async function isFreshInstall(): Promise<boolean> {
  try {
    return (await keyValueStore.getItem(AvoidLaunchPages)) !== 'true';
  } catch {
    return false;
  }
}

/** An early release kept one account, without saying of which kind. */
async function convertEarlyRecord(): Promise<void> {
  await changeAccounts(({ usernames, passwords: [record, ...others] }) => {
    if (!record || record.authAccountType || others.length) return undefined;
    const { token, private_key, keyId } = record;
    return { usernames, passwords: [createPassword(AuthAccountType.API, token, private_key, keyId)] };
  }).catch(() => {});
}

/**
 * The start of the app with a stored key.
 * - "none": there is no key to sign in with.
 * - "deleted": the key was not wanted any more, or too old.
 * - "refused": the check failed; the reason is in the store.
 * - "abandoned": the launch page gave up waiting, and nothing was changed since.
 */
export type KeySignIn = 'none' | 'deleted' | 'signedIn' | 'refused' | 'abandoned';

export async function signInWithStoredKey(): Promise<KeySignIn> {
  const attempt = {};
  signingIn = attempt;
  await convertEarlyRecord();
  const [record] = (await getAccountsIfReadable()).passwords;
  const deleted = await deleteMarkedKeys();
  if (!record?.private_key) return deleted.length ? 'deleted' : 'none';
  const userId = userIdOf(record.token);
  const fresh = await isFreshInstall();
  const isRetired = fresh || isKeyDue(record);
  if (isRetired) await unpairDevice(fresh ? SETTINGS : HOMEPAGE, record.token);
  if (signingIn !== attempt) return 'abandoned';
  if (isRetired || deleted.includes(userId)) return 'deleted';

  postAnalytics('SIGNED_IN_USING_AUTH', EventType.PAGE_VIEW_EVENT);
  // A key that can't be read fails the check.
  await setAuthForSwitch(record).catch(() => {});
  const valid = await checkForValidKeyApi(record);
  if (signingIn !== attempt) return 'abandoned';
  if (!valid) {
    await clearKeyStorage();
    return 'refused';
  }
  UserInfoBasedLoggerClient.getInstance().updateUserInfo(record.token.tenant, userId);
  postAnalytics('SIGN_IN_USING_AUTH_SUCCESS', EventType.PAGE_VIEW_EVENT);
  return 'signedIn';
}

/** The launch page waits no longer. A check that ends later changes nothing. */
export function abandonKeySignIn(): void {
  signingIn = undefined;
  keySession.on = false;
  SDKAuthProvider.clearTokens();
}
