import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { BrowserSession } from './browserSession';
import { ActiveAccount, importKeyOf, keySession, setKeySessionFlag } from './keySession';
import { getCurrentPassword } from './keyUser';
import { PelmAuthenticator } from './pelmAuthenticator';
import { SDKHttpClient } from './sdkHttpClient';

/** The constructor argument of the SDK's service clients. */
export interface SDKAuthParam {
  httpClient: SDKHttpClient;
}

/** The signed-in account's credentials, and the app-wide key-session and active-user flags. */
export class SDKAuthProvider {
  private static instance?: SDKAuthProvider;
  private static isAnyActiveUser?: boolean;

  /** With a record, loads that account's key and starts a key session. */
  static async getInstance(record?: AccountRecord): Promise<SDKAuthProvider> {
    SDKAuthProvider.instance ??= new SDKAuthProvider();
    const { instance } = SDKAuthProvider;
    if (record) await instance.fetchNewSecureContent(record);
    else if (keySession.on) await instance.fetchSecureContent();
    return instance;
  }

  /** Clears the credentials but not the flags. */
  static clearInstance(): void {
    ActiveAccount.current = new ActiveAccount();
    SDKAuthProvider.instance = undefined;
  }

  /** Also clears the browser sign-on. */
  static clearTokens(): void {
    PelmAuthenticator.clearInstance();
    SDKAuthProvider.clearInstance();
  }

  static getKeySession = (): boolean => keySession.on;
  static setKeySession(on: boolean): void {
    setKeySessionFlag(on === true);
  }

  /** Whether a signed-in session is open. */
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
    // Don't start a key session if the credentials were cleared while the key was being imported.
    if (this.account === ActiveAccount.current) setKeySessionFlag(true);
  }

  /** The loaded key's id, or the active user's stored one if no key is loaded. */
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

/** The signed-in user's claims, in both key and browser sessions. */
export async function fetchTokenDetails(): Promise<TokenClaims | undefined> {
  const provider = await SDKAuthProvider.getInstance();
  const claims = keySession.on ? provider.getToken() : PelmAuthenticator.getInstance().getIdentityToken();
  provider.setToken(claims);
  return claims;
}
