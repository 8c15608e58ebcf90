import {
  AUTH_PERSISTENCE_DIALOG,
  AUTH_PERSISTENCE_ENABLED,
  AUTH_PERSISTENCE_USER_KYRID,
  AUTH_SECURE_STORE,
  NODATA,
} from 'src/foundation/constants';
import { deleteData, LocalStorageKey, readStored, storeData } from 'src/foundation/storage';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { vault } from 'src/platform/vault';
import { AuthAccountType } from './constants';

/** The same accounts twice, as user ids and as records; each list has an order of its own. */
export interface StoredAccounts {
  usernames: string[];
  passwords: AccountRecord[];
}

export const isRecordOf =
  (claims?: TokenClaims) =>
  ({ token }: Pick<AccountRecord, 'token'>): boolean =>
    Boolean((token.user && token.user === claims?.user) || (token.sub && token.sub === claims?.sub));

export function createPassword(
  authAccountType: 'Pelm' | 'API',
  claims: TokenClaims,
  private_key?: string,
  keyId?: string,
  vumaKeyId?: string,
): AccountRecord {
  const { tenant, tenant_name, domain_name, domain_stripe_url, name, user, sub, is_fed, issuer_region } =
    claims;
  const token = {
    tenant,
    tenant_name,
    domain_name,
    domain_stripe_url,
    name,
    user,
    sub,
    is_fed,
    issuer_region,
  };
  const timestamp = Date.now();
  return authAccountType === AuthAccountType.PELM
    ? { token, authAccountType, timestamp }
    : { token, private_key, keyId, timestamp, authAccountType, vumaKeyId };
}

/** Rejects when the entry can't be read: whoever writes it must not take that for an empty one. */
export async function getCredentialsFromKeyStore(): Promise<StoredAccounts> {
  const entry = await vault.get(AUTH_SECURE_STORE);
  if (!entry) return { usernames: [], passwords: [] };
  return { usernames: JSON.parse(entry.username), passwords: JSON.parse(entry.password) };
}

/** For screens that only show or count: an unreadable entry is no reason to lock the customer out. */
export async function getAccountsIfReadable(): Promise<StoredAccounts> {
  try {
    return await getCredentialsFromKeyStore();
  } catch (error) {
    console.error('The stored accounts cannot be read:', (error as Error)?.message);
    return { usernames: [], passwords: [] };
  }
}

let lastChange: Promise<unknown> = Promise.resolve();

/**
 * The one way to write the accounts. Changes run one after the other, each on what the one before it stored; a change
 * that gives nothing back writes nothing.
 */
export function changeAccounts(
  change: (accounts: StoredAccounts) => StoredAccounts | undefined,
): Promise<void> {
  const changed = lastChange.then(async () => {
    const next = change(await getCredentialsFromKeyStore());
    if (next) {
      await vault.set(AUTH_SECURE_STORE, JSON.stringify(next.usernames), JSON.stringify(next.passwords));
    }
  });
  lastChange = changed.catch(() => {});
  return changed;
}

/** Adds an account that signed in through the browser. Gives true when it was there already, and leaves it as it is. */
export async function rememberAccount(claims: TokenClaims): Promise<boolean> {
  let known = false;
  await changeAccounts(({ usernames, passwords }) => {
    known = usernames.includes(userIdOf(claims));
    if (known) return undefined;
    return {
      usernames: [...usernames, userIdOf(claims)],
      passwords: [...passwords, createPassword(AuthAccountType.PELM, claims)],
    };
  });
  return known;
}

export async function hasMultipleAccounts(): Promise<boolean> {
  return (await getAccountsIfReadable()).passwords.length > 1;
}

/** The user whose key this device signs in with; "" when there is none. */
export async function getUserKyridFromAsyncStorage(): Promise<string> {
  return (await readStored<string>(AUTH_PERSISTENCE_USER_KYRID)) ?? '';
}

export async function getCurrentPassword(): Promise<AccountRecord | undefined> {
  const active = await getUserKyridFromAsyncStorage();
  if (!active) return undefined;
  return (await getCredentialsFromKeyStore()).passwords.find(({ token }) => userIdOf(token) === active);
}

/**
 * Turns an account back into one that signs in through the browser. By the key, too, where the user may have got a
 * new one meanwhile. What the service knows of the key is another matter.
 */
export async function deletePrivateKey(userId: string, keyId?: string): Promise<void> {
  const isMeant = (record: AccountRecord) =>
    userIdOf(record.token) === userId && (keyId === undefined || record.keyId === keyId);
  await changeAccounts(({ usernames, passwords }) => ({
    usernames,
    passwords: passwords.map((record) =>
      isMeant(record) ? createPassword(AuthAccountType.PELM, record.token) : record,
    ),
  }));
}

const { disableKeypairOnNextSession, tokenUserKyridToDelete } = LocalStorageKey;

/** One user id is stored as such, several (two sign-outs during an outage) as a list. */
async function markedUsers(): Promise<string[]> {
  const stored = await readStored<string | string[]>(tokenUserKyridToDelete);
  return stored ? [stored].flat() : [];
}

/** The next start, "Add account" or switch deletes this user's key first. */
export async function markKeyForDeletion(userId: string): Promise<void> {
  const others = (await markedUsers()).filter((marked) => marked !== userId);
  await storeData(tokenUserKyridToDelete, others.length ? [...others, userId] : userId);
  await storeData(disableKeypairOnNextSession, true);
}

/** Takes back this user's mark, and nobody else's. */
export async function unmarkKey(userId: string): Promise<void> {
  const marked = await markedUsers();
  const others = marked.filter((other) => other !== userId);
  if (others.length) {
    await storeData(tokenUserKyridToDelete, others.length > 1 ? others : others[0]);
  } else {
    await deleteData(tokenUserKyridToDelete);
    await storeData(disableKeypairOnNextSession, false);
  }
}

/** The accounts whose key is marked for deletion and still here. */
export async function getMarkedAccounts(): Promise<AccountRecord[]> {
  if (!(await readStored<boolean>(disableKeypairOnNextSession))) return [];
  const marked = await markedUsers();
  const users = marked.length ? marked : [await getUserKyridFromAsyncStorage()];
  const { passwords } = await getAccountsIfReadable();
  return passwords.filter(({ token, private_key }) => private_key && users.includes(userIdOf(token)));
}

/** This user's account with its key, unless the key is marked for deletion or there is none. */
export async function getAccountWithKey(claims?: TokenClaims): Promise<AccountRecord | undefined> {
  const marked = await getMarkedAccounts();
  const record = (await getAccountsIfReadable()).passwords.findLast(isRecordOf(claims));
  return record?.private_key && !marked.some(isRecordOf(claims)) ? record : undefined;
}

/** Ends automatic sign-in on this device. The mark of a key that is still to be deleted outlives it. */
export async function deleteAuthPersistence(): Promise<void> {
  const pending = await getMarkedAccounts();
  await deleteData(AUTH_PERSISTENCE_DIALOG);
  await deleteData(AUTH_PERSISTENCE_ENABLED);
  await deleteData(AUTH_PERSISTENCE_USER_KYRID);
  if (!pending.length) await deleteData(disableKeypairOnNextSession);
}

/** "provider/jane" as ["jane", "provider"]: the user's own name always comes first. */
export function getIDPTokenPart(name?: string): string[] {
  return name ? name.split('/').reverse() : [NODATA];
}
