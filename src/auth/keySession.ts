import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { getCredentialsFromKeyStore } from './accountStore';
import { getUserKyridFromAsyncStorage } from './keyUser';
import { convertPrivateKeyToCryptoKey, type SigningKey } from './signing';

/** The stored key of one account, ready to sign, with whose it is and when its record was made. */
export interface AccountKey extends SigningKey {
  token: TokenClaims;
  timestamp?: number;
}

/** Rejects when the record has no key or one that can't be read. */
export async function importKeyOf({
  token,
  keyId,
  private_key,
  timestamp,
}: AccountRecord): Promise<AccountKey> {
  if (!keyId || !private_key) throw new Error('This account has no key on this device.');
  return { token, keyId, timestamp, privateKey: await convertPrivateKeyToCryptoKey(private_key) };
}

/** Who is signed in as far as the app knows, and the key that was loaded for automatic sign-in. */
export class ActiveAccount {
  /** Replaced when the credential provider is dropped, so a late key load lands in a discarded object. */
  static current = new ActiveAccount();

  /** Replaced as a whole, so that one account's key id is never paired with another's private key. */
  key?: AccountKey;
  token?: TokenClaims;

  use(key: AccountKey): void {
    this.key = key;
    this.token = key.token;
  }

  /** Loads the key that this device signs in with, unless a key is there. */
  async load(): Promise<void> {
    if (this.key) return;
    const { passwords } = await getCredentialsFromKeyStore();
    if (passwords.length === 0) return;
    const active = await getUserKyridFromAsyncStorage();
    const record = passwords.findLast(({ token }) => active !== '' && userIdOf(token) === active);
    const key = record?.private_key ? await importKeyOf(record) : undefined;
    if (this.key) return;
    if (key) this.use(key);
    else this.token = record?.token;
  }
}

let isKeySession = false;

/** While it is on, requests are signed with the loaded key; otherwise with the browser sign-on's token. */
export const keySession = {
  get on(): boolean {
    return isKeySession;
  },
};

/** For `SDKAuthProvider` only. Everybody else calls a transition of `session.ts`. */
export function setKeySessionFlag(on: boolean): void {
  isKeySession = on;
}

let sessionNumber = 0;

/** For slow work: the returned function tells whether the session in which the work began is still the current one. */
export function watchSession(): () => boolean {
  const watched = sessionNumber;
  return () => sessionNumber === watched;
}

/** Somebody signs in or out: every `watchSession` so far turns false. */
export function invalidateSession(): void {
  sessionNumber++;
}
