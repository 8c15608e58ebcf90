import { AUTH_SECURE_STORE, NODATA } from 'src/foundation/constants';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { vault } from 'src/platform/vault';
import { AuthAccountType } from './constants';
import { createSerialQueue } from './serialQueue';

/** The same accounts as user ids and as records. The two lists are not in the same order. */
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

const isOptionalString = (value: unknown): boolean => value == null || typeof value === 'string';

function isAccountRecord(record: unknown): record is AccountRecord {
  if (!isObject(record) || !isObject(record.token)) return false;
  const { private_key, keyId, vumaKeyId } = record;
  const { tenant, tenant_name, domain_name, domain_stripe_url, name, user, sub, issuer_region } =
    record.token;
  const claims = [tenant, tenant_name, domain_name, domain_stripe_url, name, user, sub, issuer_region];
  return [private_key, keyId, vumaKeyId, ...claims].every(isOptionalString);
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
 * Waits for pending writes. Rejects when the vault entry is unreadable, so that a writer can't mistake it for
 * an empty list and overwrite it.
 */
export const getCredentialsFromKeyStore = (): Promise<StoredAccounts> => enqueue(readAccounts);

/** For read-only callers: an unreadable vault entry must not lock the user out. */
export async function getAccountsIfReadable(): Promise<StoredAccounts & { isUnreadable?: boolean }> {
  try {
    return await getCredentialsFromKeyStore();
  } catch (error) {
    console.error('The stored accounts cannot be read:', (error as Error)?.message);
    return { usernames: [], passwords: [], isUnreadable: true };
  }
}

/**
 * Changes the account list. Changes are queued so that none is lost; a change that returns undefined writes nothing.
 * Besides, a new installation deletes the whole list (`vault.reset(AUTH_SECURE_STORE)`).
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

/**
 * Stores an account that signed in through the browser. Returns true, and changes nothing, if it is stored
 * already.
 */
export async function rememberAccount(claims: TokenClaims): Promise<boolean> {
  let wasStored = false;
  await changeAccounts(({ usernames, passwords }) => {
    wasStored = usernames.includes(userIdOf(claims));
    if (wasStored) return undefined;
    return {
      usernames: [...usernames, userIdOf(claims)],
      passwords: [...passwords, createPassword(AuthAccountType.PELM, claims)],
    };
  });
  return wasStored;
}

export async function hasMultipleAccounts(): Promise<boolean> {
  return (await getAccountsIfReadable()).passwords.length > 1;
}

/**
 * Removes the device's copy of a key, so the account signs in through the browser again. Doesn't delete the
 * key at the service. Pass `keyId` to protect a newer key of the same user.
 */
export async function deletePrivateKey(userId: string, keyId?: string): Promise<void> {
  const isTarget = (record: AccountRecord) =>
    userIdOf(record.token) === userId && (keyId === undefined || record.keyId === keyId);
  await changeAccounts(({ usernames, passwords }) => ({
    usernames,
    passwords: passwords.map((record) =>
      isTarget(record) ? createPassword(AuthAccountType.PELM, record.token) : record,
    ),
  }));
}

/** Splits "provider/jane" into ["jane", "provider"], so the user name is always first. */
export function getIDPTokenPart(name?: string): string[] {
  return name ? name.split('/').reverse() : [NODATA];
}
