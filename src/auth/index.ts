/**
 * Who is signed in, and the signed requests of that account.
 *
 * Service clients: `new SomeClient((await SDKAuthProvider.getInstance()).getSDKAuthParam())`, made anew for each use.
 * Other calls: `SDKHttpClient.getInstance().getFetchApi()`, also anew for each use: who signs is settled with the making.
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
  deleteAuthPersistence,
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
