import { AUTH_SECURE_STORE, NODATA } from 'src/foundation/constants';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { vault } from 'src/platform/vault';
import { AuthAccountType } from './constants';
import { createSerialQueue } from './serialQueue';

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

/** If a user has several records, the last one wins. */
export const findAccount = ({ passwords }: StoredAccounts, claims?: TokenClaims): AccountRecord | undefined =>
  passwords.findLast(isRecordOf(claims));

const isObject = (value: unknown): value is Record<string, unknown> =>
  typeof value === 'object' && value !== null;

const isTextOrAbsent = (value: unknown): boolean => value == null || typeof value === 'string';

function isAccountRecord(record: unknown): record is AccountRecord {
  if (!isObject(record) || !isObject(record.token)) return false;
  const { private_key, keyId, vumaKeyId } = record;
  const { tenant, tenant_name, domain_name, domain_stripe_url, name, user, sub, issuer_region } =
    record.token;
  const claims = [tenant, tenant_name, domain_name, domain_stripe_url, name, user, sub, issuer_region];
  return [private_key, keyId, vumaKeyId, ...claims].every(isTextOrAbsent);
}

async function readAccounts(): Promise<StoredAccounts> {
  const entry = await vault.get(AUTH_SECURE_STORE);
  if (!entry) return { usernames: [], passwords: [] };
  const [usernames, passwords] = [entry.username, entry.password].map((text) => JSON.parse(text));
  if (!Array.isArray(usernames) || !Array.isArray(passwords))
    throw new Error('The entry is not a pair of lists.');
  if (!passwords.every(isAccountRecord)) throw new Error('The entry holds a malformed account.');
  return { usernames, passwords };
}

const enqueue = createSerialQueue();

/**
 * What the changes so far have stored. Rejects when the entry can't be read: whoever writes it must not take that for
 * an empty one.
 */
export const getCredentialsFromKeyStore = (): Promise<StoredAccounts> => enqueue(readAccounts);

/** For screens that only show or count: an unreadable entry is no reason to lock the customer out. */
export async function getAccountsIfReadable(): Promise<StoredAccounts & { isUnreadable?: boolean }> {
  try {
    return await getCredentialsFromKeyStore();
  } catch (error) {
    console.error('The stored accounts cannot be read:', (error as Error)?.message);
    return { usernames: [], passwords: [], isUnreadable: true };
  }
}

/**
 * The only writer of the accounts. Changes run one after the other, each on what the one before it stored; a change
 * that returns undefined writes nothing.
 */
export function changeAccounts(
  change: (accounts: StoredAccounts) => StoredAccounts | undefined,
): Promise<void> {
  return enqueue(async () => {
    const next = change(await readAccounts());
    if (next) {
      await vault.set(AUTH_SECURE_STORE, JSON.stringify(next.usernames), JSON.stringify(next.passwords));
    }
  });
}

/** Adds an account that signed in through the browser. Returns true when it was there already, and leaves it as it is. */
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

/** "provider/jane" as ["jane", "provider"]: the user's own name always comes first. */
export function getIDPTokenPart(name?: string): string[] {
  return name ? name.split('/').reverse() : [NODATA];
}
