import { HOMEPAGE } from 'src/foundation/constants';
import { userIdOf } from 'src/foundation/userInfo';
import { sendLastMetrics } from 'src/telemetry';
import { findAccount, getAccountsIfReadable, getCredentialsFromKeyStore } from './accountStore';
import { keySession, watchSession } from './keySession';
import { getUserKyridFromAsyncStorage, isKeyUnwanted } from './keyUser';
import { fetchTokenDetails } from './sdkAuthProvider';
import { beginSessionEnd, unloadKey } from './session';
import { markAndDeleteKey } from './unpairing';

/**
 * The state of the device key that a sign-out would delete: "saved" if it is used for automatic sign-in,
 * "unwanted" if it is to be deleted already. If the vault is unreadable, assumes that there is a key.
 */
export async function getDeviceKeyState(): Promise<'none' | 'unwanted' | 'saved'> {
  try {
    const claims = await fetchTokenDetails();
    const record = findAccount(await getCredentialsFromKeyStore(), claims);
    if (!record?.private_key && !keySession.on) return 'none';
    return (await isKeyUnwanted(record ?? { token: claims })) ? 'unwanted' : 'saved';
  } catch {
    return keySession.on ? 'saved' : 'unwanted';
  }
}

/** Returns whether the user has a device key, which the caller then deletes with `unpairOnSignOut`. */
export async function beginSignOut(): Promise<boolean> {
  beginSessionEnd();
  return (await getDeviceKeyState()) !== 'none';
}

/**
 * Deletes the user's device key. The sign-out succeeds even if the key can't be read or deleted now: it is
 * marked, and the next launch deletes it.
 */
export async function unpairOnSignOut(): Promise<void> {
  const isSessionCurrent = watchSession();
  const metricsSent = sendLastMetrics();
  const claims = await fetchTokenDetails().catch(() => undefined);
  const record = findAccount(await getAccountsIfReadable(), claims);
  const userId = userIdOf(record?.token ?? claims) || (await getUserKyridFromAsyncStorage());
  await markAndDeleteKey(HOMEPAGE, claims, userId, metricsSent);
  if (isSessionCurrent()) unloadKey();
}
