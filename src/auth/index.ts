/**
 * Who is signed in, and the signed requests of that account.
 *
 * Service clients: `new SomeClient((await SDKAuthProvider.getInstance()).getSDKAuthParam())`.
 * Other calls: `SDKHttpClient.getInstance().getFetchApi()`.
 *
 * A client belongs to the session in which it was made and rejects with `NotSentError` once that has ended. So make one
 * client per load or action, and use it for all of that action's requests.
 */
export {
  changeAccounts,
  createPassword,
  deletePrivateKey,
  getAccountsIfReadable,
  getCredentialsFromKeyStore,
  getIDPTokenPart,
  hasMultipleAccounts,
  isRecordOf,
  rememberAccount,
} from './accountStore';
export { listApiKeysUsingRawRequestSigner } from './apiKeys';
export { generateKeyPairPersist, logKeyUnpaired, rememberAutomaticSignIn } from './automaticSignIn';
export { AuthAccountType, authConstants, HXR_REQUEST_ID } from './constants';
export { checkForValidKeyApi } from './keyCheck';
export {
  forgetAnswers,
  getAccountWithKey,
  getCurrentPassword,
  getMarkedAccounts,
  getUserKyridFromAsyncStorage,
} from './keyUser';
export { type Fetch, KYRClient } from './kyrClient';
export { PelmAuthenticator } from './pelmAuthenticator';
export { removeAccount } from './removal';
export { fetchTokenDetails, fingerprintOf, type SDKAuthParam, SDKAuthProvider } from './sdkAuthProvider';
export { SDKHttpClient } from './sdkHttpClient';
export {
  abandonKeySignIn,
  abandonSwitch,
  beginLeaving,
  beginSignOn,
  completeSignOut,
  completeSwitch,
  discardPreviousSession,
  leaveKeyBehind,
  markSessionClosed,
  markSessionOpen,
} from './session';
export {
  handleAuthEnabledBackground,
  isFreshInstall,
  isKeyDue,
  type KeySignIn,
  setAuthForSwitch,
  settleSignOn,
  signInWithStoredKey,
} from './signIn';
export { beginSignOut, getOwnKey, unpairOnSignOut } from './signOut';
export { deleteMarkedKeys, retireKey, unpairDevice } from './unpairing';
