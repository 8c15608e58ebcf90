import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { getCredentialsFromKeyStore } from './accountStore';
import { getUserKyridFromAsyncStorage } from './keyUser';
import { convertPrivateKeyToCryptoKey, type SigningKey } from './signing';

/** An account's imported key, with its owner's claims and its creation time. */
export interface AccountKey extends SigningKey {
  token: TokenClaims;
  timestamp?: number;
}

/** Rejects when the record has no key or the key can't be imported. */
export async function importKeyOf({
  token,
  keyId,
  private_key,
  timestamp,
}: AccountRecord): Promise<AccountKey> {
  if (!keyId || !private_key) throw new Error('This account has no key on this device.');
  return { token, keyId, timestamp, privateKey: await convertPrivateKeyToCryptoKey(private_key) };
}

/** The signed-in user's claims, and the key that is loaded for automatic sign-in. */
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

  /** Loads the active user's key from the vault, unless a key is loaded already. */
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

/** For `SDKAuthProvider` only. Other code calls a transition in `session.ts`. */
export function setKeySessionFlag(on: boolean): void {
  isKeySession = on;
}

let sessionNumber = 0;

/** Call before async work. The returned function tells whether the session is still the same one. */
export function watchSession(): () => boolean {
  const watched = sessionNumber;
  return () => sessionNumber === watched;
}

/** Called on sign-in and sign-out: every function that `watchSession` has returned now returns false. */
export function invalidateSession(): void {
  sessionNumber++;
}
