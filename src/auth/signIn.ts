import {
  AUTH_PERSISTENCE_DIALOG,
  AvoidLaunchPages,
  DAY_MILLISECONDS,
  HOMEPAGE,
  KEY_ROTATION_DAYS,
  SETTINGS,
} from 'src/foundation/constants';
import { isNeverSet, storeData } from 'src/foundation/storage';
import type { AccountRecord } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { EventType, postAnalytics, UserInfoBasedLoggerClient } from 'src/telemetry';
import { changeAccounts, createPassword, getAccountsIfReadable, isRecordOf } from './accountStore';
import { AuthAccountType } from './constants';
import { checkKey, clearKeyStorage } from './keyCheck';
import { ActiveAccount, keySession, watchSession } from './keySession';
import { getAccountWithKey, isKeyMarked, makeActiveKeyUser } from './keyUser';
import { PelmAuthenticator } from './pelmAuthenticator';
import { loadKey, startNewSession, unloadKey } from './session';
import { deleteMarkedKeys, unpairDevice } from './unpairing';

/**
 * To be awaited when a browser sign-on has landed, before the main navigator shows: the new session signs, and no key
 * of an earlier one. The user's own key, if this device has one, takes over at the next start.
 */
export async function settleSignOn(): Promise<void> {
  // Not `startNewSession`: this one began with `beginSignOn`, and the landing has a request under way already.
  unloadKey();
  const claims = PelmAuthenticator.getInstance().getIdentityToken();
  if (await getAccountWithKey(claims)) await makeActiveKeyUser(userIdOf(claims));
}

/**
 * When the app comes back to the foreground in a browser session: from now on the signed-in user's own key signs, if
 * this device has one.
 */
export async function handleAuthEnabledBackground(): Promise<void> {
  const claims = PelmAuthenticator.getInstance().getIdentityToken();
  if (keySession.on || !claims) return;
  const isSessionCurrent = watchSession();
  const record = await getAccountWithKey(claims);
  if (!isSessionCurrent() || keySession.on) return;
  const loaded = ActiveAccount.current.key;
  if (loaded && !isRecordOf(claims)(loaded)) unloadKey();
  if (record) await loadKey(record);
}

/** Signs in with an account's stored key, which was checked before. */
export async function setAuthForSwitch(record: AccountRecord): Promise<void> {
  startNewSession();
  await loadKey(record);
  await storeData(AUTH_PERSISTENCE_DIALOG, false);
}

/** Keys are retired after 120 days. The age is rounded to whole days first. */
export function isKeyDue({ timestamp }: AccountRecord): boolean {
  return (
    timestamp !== undefined && Math.round((Date.now() - timestamp) / DAY_MILLISECONDS) >= KEY_ROTATION_DAYS
  );
}

/** Whether no browser sign-on ever landed on this install. */
export const isFreshInstall = (): Promise<boolean> => isNeverSet(AvoidLaunchPages);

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
 * - "abandoned": the launch page gave up waiting, or somebody signed in otherwise. Nothing was changed since.
 */
export type KeySignIn = 'none' | 'deleted' | 'signedIn' | 'refused' | 'abandoned';

export async function signInWithStoredKey(): Promise<KeySignIn> {
  const isSessionCurrent = startNewSession();
  await convertEarlyRecord();
  const [record] = (await getAccountsIfReadable()).passwords;
  const userId = userIdOf(record?.token);
  const isMarked = await isKeyMarked(userId);
  const deleted = await deleteMarkedKeys();
  if (!record?.private_key) return deleted.length ? 'deleted' : 'none';
  const fresh = await isFreshInstall();
  const isRetired = fresh || isKeyDue(record);
  if (isRetired) await unpairDevice(fresh ? SETTINGS : HOMEPAGE, record.token);
  if (!isSessionCurrent()) return 'abandoned';
  if (isRetired || isMarked) return 'deleted';

  postAnalytics('SIGNED_IN_USING_AUTH', EventType.PAGE_VIEW_EVENT);
  // A key that can't be read fails the check.
  await loadKey(record).catch(() => {});
  const verdict = await checkKey(record);
  if (!isSessionCurrent()) return 'abandoned';
  if (verdict !== 'registered') {
    await clearKeyStorage(record, verdict);
    return 'refused';
  }
  UserInfoBasedLoggerClient.getInstance().updateUserInfo(record.token.tenant, userId);
  postAnalytics('SIGN_IN_USING_AUTH_SUCCESS', EventType.PAGE_VIEW_EVENT);
  return 'signedIn';
}
