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
import { EventType, Metrics, postAnalytics, UserInfoBasedLoggerClient } from 'src/telemetry';
import { changeAccounts, createPassword, getAccountsIfReadable, isRecordOf } from './accountStore';
import { mayBeReplicating } from './apiKeys';
import { AuthAccountType } from './constants';
import { checkKey, clearKeyStorage } from './keyCheck';
import { ActiveAccount, keySession, watchSession } from './keySession';
import { getAccountWithKey, isKeyUnwanted, makeActiveKeyUser } from './keyUser';
import { PelmAuthenticator } from './pelmAuthenticator';
import { loadKey, startNewSession, unloadKey } from './session';
import { deleteOldKey, deleteUnwantedKeys, markAndDeleteKey } from './unpairing';

/**
 * Await this after a browser sign-on, before rendering the main navigator, so that no earlier session's key
 * signs its requests. If the user has a key on this device, it is used from the next launch.
 */
export async function completeSignOn(): Promise<void> {
  // Not `startNewSession`: `beginSignOn` started this session, and the authenticator may have a request in
  // flight.
  unloadKey();
  const claims = PelmAuthenticator.getInstance().getIdentityToken();
  const record = await getAccountWithKey(claims);
  if (record) await makeActiveKeyUser(userIdOf(record.token));
}

/**
 * When the app returns to the foreground in a browser session, switches to the user's device key, if there is one that
 * every region accepts by now.
 */
export async function handleAuthEnabledBackground(): Promise<void> {
  const claims = PelmAuthenticator.getInstance().getIdentityToken();
  if (keySession.on || !claims) return;
  const isSessionCurrent = watchSession();
  const record = await getAccountWithKey(claims);
  if (!isSessionCurrent() || keySession.on) return;
  const loaded = ActiveAccount.current.key;
  if (loaded && !isRecordOf(claims)(loaded)) unloadKey();
  if (record && !mayBeReplicating(record)) await loadKey(record);
}

/** Signs in with an account's stored key. The caller must have checked the key. */
export async function setAuthForSwitch(record: AccountRecord): Promise<void> {
  startNewSession();
  await loadKey(record);
  await storeData(AUTH_PERSISTENCE_DIALOG, false);
}

export function isKeyDueForRotation({ timestamp }: AccountRecord): boolean {
  return (
    timestamp !== undefined && Math.round((Date.now() - timestamp) / DAY_MILLISECONDS) >= KEY_ROTATION_DAYS
  );
}

/** Whether no browser sign-on has ever completed on this install. */
export const isFreshInstall = (): Promise<boolean> => isNeverSet(AvoidLaunchPages);

/**
 * Whether the launch page gives way to the accounts page. Not on a fresh install, where that page deletes the accounts
 * and leads back. Pass `isNewInstall` if it has been read already.
 */
export const mustChooseAccount = async (
  accounts: AccountRecord[],
  isNewInstall?: boolean,
): Promise<boolean> => accounts.length > 1 && !(isNewInstall ?? (await isFreshInstall()));

/** An early release stored a single account, without `authAccountType`. */
async function migrateLegacyRecord(): Promise<void> {
  await changeAccounts(({ usernames, passwords: [record, ...others] }) => {
    if (!record || record.authAccountType || others.length) return undefined;
    const { token, private_key, keyId } = record;
    return { usernames, passwords: [createPassword(AuthAccountType.API, token, private_key, keyId)] };
  }).catch(() => {});
}

/**
 * The result of automatic sign-in at launch.
 * - "none": there is no stored key.
 * - "deleted": the key was to be deleted already, too old, or from an earlier install.
 * - "several": there are several accounts, so the user has to choose.
 * - "refused": the key check failed; the error message is in the store.
 * - "abandoned": the launch page timed out or another sign-in began, and its session was not touched.
 */
export type KeySignIn = 'none' | 'deleted' | 'several' | 'signedIn' | 'refused' | 'abandoned';

export async function signInWithStoredKey(): Promise<KeySignIn> {
  const isSessionCurrent = startNewSession();
  await migrateLegacyRecord();
  const deleted = await deleteUnwantedKeys();
  const { passwords } = await getAccountsIfReadable();
  const isNewInstall = await isFreshInstall();
  // The launch page asks before this, but a slow store may answer only now.
  if (await mustChooseAccount(passwords, isNewInstall)) return 'several';
  const [record] = passwords;
  if (!record?.private_key || (!isNewInstall && (await isKeyUnwanted(record))))
    return deleted.length ? 'deleted' : 'none';
  if (isNewInstall) await markAndDeleteKey(SETTINGS, record.token);
  const isUnwanted = isNewInstall || (isKeyDueForRotation(record) && (await deleteOldKey(HOMEPAGE, record)));
  if (!isSessionCurrent()) return 'abandoned';
  if (isUnwanted) return 'deleted';

  postAnalytics(Metrics.SIGNED_IN_USING_AUTH, EventType.PAGE_VIEW_EVENT);
  // A key that can't be imported fails the check below.
  await loadKey(record).catch(() => {});
  const keyStatus = await checkKey(record);
  if (!isSessionCurrent()) return 'abandoned';
  if (keyStatus !== 'registered') {
    await clearKeyStorage(record, keyStatus);
    return 'refused';
  }
  const extraLogging = UserInfoBasedLoggerClient.getInstance();
  // The previous user's session may have ended without a sign-out.
  extraLogging.clearUserInfo();
  extraLogging.updateUserInfo(record.token.tenant, userIdOf(record.token));
  postAnalytics(Metrics.SIGN_IN_USING_AUTH_SUCCESS, EventType.PAGE_VIEW_EVENT);
  return 'signedIn';
}
