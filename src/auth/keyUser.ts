import {
  AUTH_PERSISTENCE_DIALOG,
  AUTH_PERSISTENCE_ENABLED,
  AUTH_PERSISTENCE_USER_KYRID,
} from 'src/foundation/constants';
import { deleteData, LocalStorageKey, readStored, storeData } from 'src/foundation/storage';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { findAccount, getAccountsIfReadable, getCredentialsFromKeyStore } from './accountStore';
import { createSerialQueue } from './serialQueue';

// Whose key this device signs in with. The accounts hold the keys; here stands which user's is in use, and whose are
// marked: those are deleted at the next start, "Add account" or switch, and sign nobody in until then. Only this file
// writes these entries. `AUTH_PERSISTENCE_ENABLED` goes with the user in use; nothing is decided by it.

const { disableKeypairOnNextSession, tokenUserKyridToDelete } = LocalStorageKey;
const enqueue = createSerialQueue();

/** One user id is stored as such, several (two sign-outs during an outage) as a list; none means the key in use. */
async function readMarks(): Promise<string[]> {
  if (!(await readStored<boolean>(disableKeypairOnNextSession))) return [];
  const marked = await readStored<string | string[]>(tokenUserKyridToDelete);
  return [marked || (await getUserKyridFromAsyncStorage())].flat().filter(Boolean);
}

async function writeMarks(users: string[]): Promise<void> {
  if (users.length) {
    await storeData(tokenUserKyridToDelete, users.length > 1 ? users : users[0]);
    await storeData(disableKeypairOnNextSession, true);
  } else {
    await storeData(disableKeypairOnNextSession, false);
    await deleteData(tokenUserKyridToDelete);
  }
}

const marksOfOthers = async (userId: string) => (await readMarks()).filter((marked) => marked !== userId);

async function makeActive(userId: string): Promise<void> {
  await storeData(AUTH_PERSISTENCE_USER_KYRID, userId);
  await storeData(AUTH_PERSISTENCE_ENABLED, true);
}

async function forgetActive(keepAnswers = false): Promise<void> {
  const marked = await readMarks();
  if (keepAnswers) await deleteData(AUTH_PERSISTENCE_ENABLED);
  else await forgetAnswers();
  await deleteData(AUTH_PERSISTENCE_USER_KYRID);
  if (marked.length) await writeMarks(marked);
  else await deleteData(disableKeypairOnNextSession);
}

/** The user whose key is in use on this device; "" when there is none. */
export async function getUserKyridFromAsyncStorage(): Promise<string> {
  return (await readStored<string>(AUTH_PERSISTENCE_USER_KYRID)) ?? '';
}

/** The account whose key is in use. */
export async function getCurrentPassword(): Promise<AccountRecord | undefined> {
  const active = await getUserKyridFromAsyncStorage();
  if (!active) return undefined;
  return (await getCredentialsFromKeyStore()).passwords.find(({ token }) => userIdOf(token) === active);
}

/** This user's key signs from now on, or at the next start. A marked one is left to its deletion. */
export const makeActiveKeyUser = (userId: string): Promise<void> =>
  enqueue(async () => {
    if (!(await readMarks()).includes(userId)) await makeActive(userId);
  });

/** Makes this user's key the active one and removes its deletion mark. */
export const keepKeyOf = (userId: string): Promise<void> =>
  enqueue(async () => {
    await writeMarks(await marksOfOthers(userId));
    await makeActive(userId);
  });

export const markKeyForDeletion = (userId: string): Promise<void> =>
  enqueue(async () => {
    await writeMarks([...(await marksOfOthers(userId)), userId]);
    if ((await getUserKyridFromAsyncStorage()) === userId) await storeData(AUTH_PERSISTENCE_ENABLED, false);
  });

/** This user has no key on this device any more. What is remembered of others stays. */
export const forgetKeyUser = (userId: string, { keepAnswers = false } = {}): Promise<void> =>
  enqueue(async () => {
    await writeMarks(await marksOfOthers(userId));
    const active = await getUserKyridFromAsyncStorage();
    if (!active || active === userId) await forgetActive(keepAnswers);
  });

/** Nobody's key is in use any more. The keys stay, and so do the marks. */
export const deleteAuthPersistence = (): Promise<void> => enqueue(forgetActive);

/** Resets the answers to the automatic sign-in offer, which don't apply to the next user. */
export async function forgetAnswers(): Promise<void> {
  await deleteData(AUTH_PERSISTENCE_DIALOG);
  await deleteData(AUTH_PERSISTENCE_ENABLED);
}

/** The accounts whose key is marked for deletion and still here. */
export async function getMarkedAccounts(): Promise<AccountRecord[]> {
  const marked = await enqueue(readMarks);
  if (!marked.length) return [];
  const { passwords } = await getAccountsIfReadable();
  return passwords.filter(({ token, private_key }) => private_key && marked.includes(userIdOf(token)));
}

export const isKeyMarked = async (userId: string): Promise<boolean> =>
  (await enqueue(readMarks)).includes(userId);

/** This user's account with its key, unless the key is marked for deletion or there is none. */
export async function getAccountWithKey(claims?: TokenClaims): Promise<AccountRecord | undefined> {
  const record = findAccount(await getAccountsIfReadable(), claims);
  return record?.private_key && !(await isKeyMarked(userIdOf(record.token))) ? record : undefined;
}
