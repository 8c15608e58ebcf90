/**
 * The session's transitions. Only this file sets the key-session and active-user flags, and only this file drops the
 * credential provider and the browser sign-on. Screens and the rest of `src/auth` say what happened by calling one.
 */
import type { AccountRecord } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { ActiveAccount, invalidateSession, keySession, watchSession } from './keySession';
import { deleteAuthPersistence, getUserKyridFromAsyncStorage, makeActiveKeyUser } from './keyUser';
import { PelmAuthenticator } from './pelmAuthenticator';
import { SDKAuthProvider } from './sdkAuthProvider';

/** From now on the browser sign-on signs, if there is one. The key stays on the device. */
export function unloadKey(): void {
  SDKAuthProvider.setKeySession(false);
  SDKAuthProvider.clearInstance();
}

/** Resolves when the web view's cookies are gone too; everything else is forgotten at once. */
function forgetCredentials(): Promise<void> {
  invalidateSession();
  unloadKey();
  return PelmAuthenticator.clearInstance();
}

/** The main navigator has let the signed-in user in. */
export const markSessionOpen = (): void => SDKAuthProvider.setIsAnyActiveUser(true);

/** Only the launch stack is shown: the app has just started, or the user was turned away. */
export const markSessionClosed = (): void => SDKAuthProvider.setIsAnyActiveUser(false);

/** The sign-on page opens. A cookie left by the previous user would sign that user in again without a password. */
export function beginSignOn(): Promise<void> {
  markSessionClosed();
  return forgetCredentials();
}

/** A new user is signing in, and no key of an earlier session may sign. Returns that session's `watchSession`. */
export function startNewSession(): () => boolean {
  invalidateSession();
  unloadKey();
  return watchSession();
}

/** This account's key signs from now on, and at the next start. Rejects when the key can't be imported. */
export async function loadKey(record: AccountRecord): Promise<void> {
  const isSessionCurrent = watchSession();
  await SDKAuthProvider.getInstance(record);
  if (isSessionCurrent()) await makeActiveKeyUser(userIdOf(record.token));
}

/** Stops signing with this key, or without `keyId` with any key of this user. Another user's session is left alone. */
export async function endKeySession(userId: string, keyId?: string): Promise<void> {
  const account = ActiveAccount.current;
  if (!account.key && !keySession.on) return;
  const owner = account.key ? userIdOf(account.key.token) : await getUserKyridFromAsyncStorage();
  if (account !== ActiveAccount.current || (owner && owner !== userId)) return;
  if (account.key && keyId && account.key.keyId !== keyId) return;
  unloadKey();
}

/** The launch page has timed out. A key check that ends later changes nothing. */
export const abandonKeySignIn = (): void => void forgetCredentials();

/** The key of the account to switch to was refused. The only way on is the sign-on page. */
export const abandonSwitch = (): void => void startNewSession();

/**
 * The user is leaving: the session's clients send nothing more, and a key that is still being made is discarded. The
 * credentials stay until `completeSignOut`, to sign the last metrics and the deletion of the key.
 */
export const beginLeaving = (): void => invalidateSession();

/** The user leaves for another account. Their key stays on the device, but the next start doesn't sign in with it. */
export async function leaveKeyBehind(): Promise<void> {
  beginLeaving();
  await deleteAuthPersistence();
  unloadKey();
}

/** Another account was chosen while no session is open. Whatever the previous user left behind is dropped. */
export const discardPreviousSession = (): void => void forgetCredentials();

/** The logout has ended: nobody is signed in, and nothing is left that could sign. */
export function completeSignOut(): void {
  markSessionClosed();
  void forgetCredentials();
}

/** The previous user's logout has ended, and the key that `setAuthForSwitch` loaded goes on signing. */
export function completeSwitch(): void {
  void PelmAuthenticator.clearInstance();
  SDKAuthProvider.setKeySession(true);
}
