/**
 * The signed-in account and request signing.
 *
 * Screens get their clients from `src/data`. Below that layer:
 * Service clients: `new SomeClient((await SDKAuthProvider.getInstance()).getSDKAuthParam())`.
 * Other requests: `SDKHttpClient.getInstance().getFetchApi()`.
 *
 * A client belongs to the session in which it was created and rejects with `NotSentError` once that has
 * ended. So create one HTTP client per load or action, and use it for all of its requests.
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
export { isCheckingRefusal, KEY_LIST_REFUSALS, listApiKeysUsingRawRequestSigner } from './apiKeys';
export { generateKeyPairPersist, logKeyUnpaired, rememberAutomaticSignIn } from './automaticSignIn';
export type { BrowserSession } from './browserSession';
export { AuthAccountType, authConstants, HXR_REQUEST_ID } from './constants';
export { checkForValidKeyApi, checkSessionKey, type KeyStatus } from './keyCheck';
export {
  getAccountsWithUnwantedKey,
  getAccountWithKey,
  getCurrentPassword,
  getUserKyridFromAsyncStorage,
  resetAutomaticSignInPrompt,
} from './keyUser';
export { type Fetch, KYRClient } from './kyrClient';
export { PelmAuthenticator } from './pelmAuthenticator';
export { removeAccount } from './removal';
export { fetchTokenDetails, fingerprintOf, type SDKAuthParam, SDKAuthProvider } from './sdkAuthProvider';
export { SDKHttpClient } from './sdkHttpClient';
export {
  abandonKeySignIn,
  abandonSwitch,
  beginSessionEnd,
  beginSignOn,
  completeSignOut,
  completeSwitch,
  deactivateKey,
  discardPreviousSession,
  markSessionClosed,
  markSessionOpen,
} from './session';
export {
  completeSignOn,
  handleAuthEnabledBackground,
  isFreshInstall,
  isKeyDueForRotation,
  type KeySignIn,
  mustChooseAccount,
  setAuthForSwitch,
  signInWithStoredKey,
} from './signIn';
export { beginSignOut, getDeviceKeyState, unpairOnSignOut } from './signOut';
export { deleteOldKey, deleteUnwantedKeys, unpairDevice } from './unpairing';
