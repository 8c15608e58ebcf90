import { HOMEPAGE } from 'src/foundation/constants';
import { userIdOf } from 'src/foundation/userInfo';
import { findAccount, getCredentialsFromKeyStore } from './accountStore';
import { keySession, watchSession } from './keySession';
import { getUserKyridFromAsyncStorage, isKeyMarked } from './keyUser';
import { fetchTokenDetails } from './sdkAuthProvider';
import { beginLeaving, unloadKey } from './session';
import { retireKey } from './unpairing';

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
 * The user leaves: a key that is still being made is not kept any more. Returns whether there is one to take back, which
 * `unpairOnSignOut` does.
 */
export async function beginSignOut(): Promise<boolean> {
  beginLeaving();
  return (await getOwnKey()) !== 'none';
}

/**
 * The key work of a plain sign-out. The user is signed out also when the key can't be deleted or read now: the next
 * start deletes it instead of signing in with it.
 */
export async function unpairOnSignOut(): Promise<void> {
  const isSessionCurrent = watchSession();
  const claims = await fetchTokenDetails().catch(() => undefined);
  await retireKey(HOMEPAGE, claims, userIdOf(claims) || (await getUserKyridFromAsyncStorage()));
  if (isSessionCurrent()) unloadKey();
}
