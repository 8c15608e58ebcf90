import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { BrowserSession } from './browserSession';
import { ActiveAccount, importKeyOf, keySession, setKeySessionFlag } from './keySession';
import { getCurrentPassword } from './keyUser';
import { PelmAuthenticator } from './pelmAuthenticator';
import { SDKHttpClient } from './sdkHttpClient';

/** The one argument with which service clients are made. */
export interface SDKAuthParam {
  httpClient: SDKHttpClient;
}

/** The credentials of the account that is signed in, and the two switches that hold for the whole run. */
export class SDKAuthProvider {
  private static instance?: SDKAuthProvider;
  private static isAnyActiveUser?: boolean;

  /** With a record, that account's key signs from now on. */
  static async getInstance(record?: AccountRecord): Promise<SDKAuthProvider> {
    SDKAuthProvider.instance ??= new SDKAuthProvider();
    const { instance } = SDKAuthProvider;
    if (record) await instance.fetchNewSecureContent(record);
    else if (keySession.on) await instance.fetchSecureContent();
    return instance;
  }

  /** Forgets the credentials. The switches stay. */
  static clearInstance(): void {
    ActiveAccount.current = new ActiveAccount();
    SDKAuthProvider.instance = undefined;
  }

  /** Forgets the browser sign-on too. */
  static clearTokens(): void {
    PelmAuthenticator.clearInstance();
    SDKAuthProvider.clearInstance();
  }

  static getKeySession = (): boolean => keySession.on;
  static setKeySession(on: boolean): void {
    setKeySessionFlag(on === true);
  }

  /** Whether a session runs behind the screens of the launch stack. */
  static getIsAnyActiveUser = (): boolean | undefined => SDKAuthProvider.isAnyActiveUser;
  static setIsAnyActiveUser(active: boolean): void {
    SDKAuthProvider.isAnyActiveUser = active;
  }

  private readonly account = ActiveAccount.current;

  fetchSecureContent(): Promise<void> {
    return this.account.load();
  }

  async fetchNewSecureContent(record: AccountRecord): Promise<void> {
    this.account.use(await importKeyOf(record));
    // Credentials that were dropped while the key was read are not to sign after all.
    if (this.account === ActiveAccount.current) setKeySessionFlag(true);
  }

  /** The id of the key that this device signs in with, looked up while none is loaded. */
  async getActiveUserKeyIdFromKeyStore(): Promise<string | undefined> {
    return this.account.key?.keyId ?? (await getCurrentPassword())?.keyId;
  }

  /** The claims that belong to the credential in use: the key's in a key session, otherwise the sign-on's. */
  getToken = (): TokenClaims | undefined =>
    (keySession.on ? this.account.key?.token : BrowserSession.current.identityToken) ?? this.account.token;
  setToken(claims: TokenClaims | undefined): void {
    this.account.token = claims;
  }

  getKeyId = async (): Promise<string | undefined> => this.account.key?.keyId;
  getKeyFingerprint = (): string => fingerprintOf(this.account.key);
  getTimestamp = (): number | undefined => this.account.key?.timestamp;

  getSDKAuthParam(): SDKAuthParam {
    return { httpClient: new SDKHttpClient() };
  }
}

export const fingerprintOf = (key?: { keyId?: string }): string => key?.keyId?.split('/').pop() ?? '';

/** The claims of whoever is signed in, by key or through the browser. */
export async function fetchTokenDetails(): Promise<TokenClaims | undefined> {
  const provider = await SDKAuthProvider.getInstance();
  const claims = keySession.on ? provider.getToken() : PelmAuthenticator.getInstance().getIdentityToken();
  provider.setToken(claims);
  return claims;
}
