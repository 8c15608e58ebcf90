/**
 * Who is signed in, and the signed requests of that account.
 *
 * Service clients: `new SomeClient((await SDKAuthProvider.getInstance()).getSDKAuthParam())`, made anew for each use.
 * Other calls: `SDKHttpClient.getInstance().getFetchApi()`, also anew for each use: who signs is settled with the making.
 */
export {
  changeAccounts,
  createPassword,
  deleteAuthPersistence,
  deletePrivateKey,
  getAccountsIfReadable,
  getAccountWithKey,
  getCredentialsFromKeyStore,
  getCurrentPassword,
  getIDPTokenPart,
  getMarkedAccounts,
  getUserKyridFromAsyncStorage,
  hasMultipleAccounts,
  isRecordOf,
  rememberAccount,
} from './accountStore';
export {
  abandonKeySignIn,
  deleteMarkedKeys,
  isFreshInstall,
  isKeyDue,
  type KeySignIn,
  rememberAutomaticSignIn,
  removeAccount,
  setAuthForSwitch,
  settleSignOn,
  signInWithStoredKey,
} from './accounts';
export { listApiKeysUsingRawRequestSigner } from './apiKeys';
export {
  clearKeyStorage,
  generateKeyPairPersist,
  handleAuthEnabledBackground,
  logKeyUnpaired,
  unpairDevice,
  unpairOnSignOut,
} from './automaticSignIn';
export { AuthAccountType, authConstants, HXR_REQUEST_ID } from './constants';
export { checkForValidKeyApi } from './keyCheck';
export { type Fetch, KYRClient } from './kyrClient';
export { PelmAuthenticator } from './pelmAuthenticator';
export { fetchTokenDetails, fingerprintOf, type SDKAuthParam, SDKAuthProvider } from './sdkAuthProvider';
export { SDKHttpClient } from './sdkHttpClient';
