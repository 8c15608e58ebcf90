/**
 * The session's transitions. Only this file sets the key-session and active-user flags and clears the
 * credential provider and the browser sign-on. Screens and the rest of `src/auth` call these functions
 * instead.
 */
import type { AccountRecord } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { ActiveAccount, invalidateSession, keySession, watchSession } from './keySession';
import { deleteAuthPersistence, getUserKyridFromAsyncStorage, makeActiveKeyUser } from './keyUser';
import { PelmAuthenticator } from './pelmAuthenticator';
import { SDKAuthProvider } from './sdkAuthProvider';

/** Falls back to the browser sign-on's token, if there is one. The key stays on the device. */
export function unloadKey(): void {
  SDKAuthProvider.setKeySession(false);
  SDKAuthProvider.clearInstance();
}

/** Clears the credentials synchronously. Resolves when the web view's cookies are cleared too. */
function clearCredentials(): Promise<void> {
  invalidateSession();
  unloadKey();
  return PelmAuthenticator.clearInstance();
}

/** Called when the main navigator has loaded the signed-in user's session. */
export const markSessionOpen = (): void => SDKAuthProvider.setIsAnyActiveUser(true);

/** Called when only the launch stack is shown: at launch, or after a sign-in was rejected. */
export const markSessionClosed = (): void => SDKAuthProvider.setIsAnyActiveUser(false);

/** Called when the sign-on page opens. The previous user's cookie would sign them in without a password. */
export function beginSignOn(): Promise<void> {
  markSessionClosed();
  return clearCredentials();
}

/** Unloads the previous session's key before a new user signs in. Returns the new session's `watchSession`. */
export function startNewSession(): () => boolean {
  invalidateSession();
  unloadKey();
  return watchSession();
}

/** Signs with this account's key from now on and at the next launch. Rejects if it can't be imported. */
export async function loadKey(record: AccountRecord): Promise<void> {
  const isSessionCurrent = watchSession();
  await SDKAuthProvider.getInstance(record);
  if (isSessionCurrent()) await makeActiveKeyUser(userIdOf(record.token));
}

/** Stops signing with this key or, without `keyId`, any key of this user. Ignores another user's session. */
export async function endKeySession(userId: string, keyId?: string): Promise<void> {
  const account = ActiveAccount.current;
  if (!account.key && !keySession.on) return;
  const owner = account.key ? userIdOf(account.key.token) : await getUserKyridFromAsyncStorage();
  if (account !== ActiveAccount.current || (owner && owner !== userId)) return;
  if (account.key && keyId && account.key.keyId !== keyId) return;
  unloadKey();
}

/** Called when the launch page times out, so that a late key check has no effect. */
export const abandonKeySignIn = (): void => void clearCredentials();

/** Called when the target account's key is rejected. The user has to sign in through the browser. */
export const abandonSwitch = (): void => void startNewSession();

/**
 * Starts a sign-out or account switch: existing clients stop sending, and a key that is still being created
 * is discarded. The credentials stay until `completeSignOut`, to sign the last metrics and the key deletion.
 */
export const beginSessionEnd = (): void => invalidateSession();

/** Before signing in to another account: keeps the key on the device, but the next launch won't use it. */
export async function deactivateKey(): Promise<void> {
  beginSessionEnd();
  await deleteAuthPersistence();
  unloadKey();
}

/** Called when another account is chosen while no session is open. */
export const discardPreviousSession = (): void => void clearCredentials();

/** Called when the logout has finished. */
export function completeSignOut(): void {
  markSessionClosed();
  void clearCredentials();
}

/** Called when the previous user's logout has finished. Keeps the key that `setAuthForSwitch` loaded. */
export function completeSwitch(): void {
  void PelmAuthenticator.clearInstance();
  SDKAuthProvider.setKeySession(true);
}
