import { within } from 'src/foundation/appUtils';
import { HOMEPAGE } from 'src/foundation/constants';
import { userIdOf } from 'src/foundation/userInfo';
import { findAccount, getCredentialsFromKeyStore } from './accountStore';
import { changeSession, keySession } from './keySession';
import { getUserKyridFromAsyncStorage, isKeyMarked, markKeyForDeletion } from './keyUser';
import { fetchTokenDetails } from './sdkAuthProvider';
import { unpairDevice } from './unpairing';

/** A sign-out waits no longer for the deletion of its key, which goes on. */
const PATIENCE = 15_000;

/**
 * What a sign-out takes from the signed-in user: "saved" is a key that signs the user in by itself, "unwanted" one that
 * is to be deleted anyway. Where it can't be told, there may be one.
 */
export async function getOwnKey(): Promise<'none' | 'unwanted' | 'saved'> {
  try {
    const claims = await fetchTokenDetails();
    const record = findAccount(await getCredentialsFromKeyStore(), claims);
    if (!record?.private_key && !keySession.on) return 'none';
    return (await isKeyMarked(userIdOf(claims))) ? 'unwanted' : 'saved';
  } catch {
    return keySession.on ? 'saved' : 'unwanted';
  }
}

/**
 * The user leaves: a key that is still being made is not kept any more. Gives whether there is one to take back, which
 * `unpairOnSignOut` does.
 */
export async function beginSignOut(): Promise<boolean> {
  changeSession();
  return (await getOwnKey()) !== 'none';
}

/**
 * The key work of a plain sign-out. The user is signed out also when the key can't be deleted or read now, or when the
 * app is closed meanwhile: the next start finds the mark, and deletes the key instead of signing in with it.
 */
export async function unpairOnSignOut(): Promise<void> {
  const claims = await fetchTokenDetails().catch(() => undefined);
  const userId = userIdOf(claims) || (await getUserKyridFromAsyncStorage());
  if (userId) await markKeyForDeletion(userId);
  await within(PATIENCE, unpairDevice(HOMEPAGE, claims));
  keySession.on = false;
}
