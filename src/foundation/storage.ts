import { keyValueStore } from 'src/platform/keyValueStore';
import { withTimeout } from './appUtils';

/** Local storage keys. constants.ts has the rest. */
export const LocalStorageKey = {
  disableKeypairOnNextSession: 'disableKeypairOnNextSession',
  tokenUserKyridToDelete: 'tokenUserKyridToDelete',
  sameAccountAdded: 'sameAccountAdded',
  prevKeySession: 'prevKeySession',
  MaxAccountLimitReached: 'MaxAccountLimitReached',
  LastTenantName: 'LastTenantName',
  LastIssuerRegion: 'LastIssuerRegion',
  DomainStripeUrl: 'DomainStripeUrl',
  MaxLimitAccountName: 'MaxLimitAccountName',
} as const;

/** Logs a storage error instead of throwing it, and returns undefined. */
async function logOnError<T>(description: string, access: () => Promise<T>): Promise<T | undefined> {
  try {
    return await access();
  } catch (error) {
    console.error(`Error while ${description}: ${(error as Error)?.message}`, error);
    return undefined;
  }
}

/** Stores a value as JSON. */
export async function storeData(key: string, value: unknown): Promise<void> {
  await logOnError('saving data in local storage', () => keyValueStore.setItem(key, JSON.stringify(value)));
}

/** Stores several values in one write: all of them or none. */
export async function storeTogether(values: Record<string, unknown>): Promise<void> {
  const entries = Object.entries(values).map(([key, value]): [string, string] => [
    key,
    JSON.stringify(value),
  ]);
  await logOnError('saving data in local storage', () => keyValueStore.multiSet(entries));
}

/** Returns the unparsed JSON, so a string still has its quotes. `readStored` parses it. */
export async function getData(key: string): Promise<string | undefined> {
  const text = await logOnError('retrieving data from local storage', () => keyValueStore.getItem(key));
  return text || undefined;
}

/** Returns the parsed value, or undefined if it is missing or not valid JSON. */
export async function readStored<Value>(key: string): Promise<Value | undefined> {
  const text = await getData(key);
  if (!text) return undefined;
  try {
    return JSON.parse(text) as Value;
  } catch {
    return undefined;
  }
}

/** How long a store that never answers may delay the first screen, for each read. */
const READ_TIMEOUT_MS = 5000;

/** Rejects on timeout, because the value of a successful read may be null, which means that nothing is stored. */
export async function rejectSlowRead<Value>(read: Promise<Value>): Promise<Value> {
  const found = await withTimeout(
    READ_TIMEOUT_MS,
    read.then((value) => ({ value })),
  );
  if (!found) throw new Error('The store did not answer in time.');
  return found.value;
}

/**
 * Whether a stored flag is definitely not set. Returns false for an unreadable or corrupt entry, because
 * callers delete data when this is true. A user's settings count as set: their login name may be the flag's key.
 */
export async function isNeverSet(key: string): Promise<boolean> {
  try {
    const text = await rejectSlowRead(keyValueStore.getItem(key));
    return !text || JSON.parse(text) === false;
  } catch (error) {
    console.error(`The stored ${key} can't be read.`, error);
    return false;
  }
}

export async function deleteData(key: string): Promise<void> {
  await logOnError('deleting data from local storage', () => keyValueStore.removeItem(key));
}

export async function getKeys(): Promise<readonly string[]> {
  return (await logOnError('fetching all keys from local storage', () => keyValueStore.getAllKeys())) ?? [];
}

/**
 * Stores the entries, sequentially if `awaitEach` is set. Falsy values are skipped and keep their stored
 * value.
 */
export async function storeDataMapToAsync(map: Map<string, unknown>, awaitEach: boolean): Promise<void> {
  await logOnError('storing data into async as map', async () => {
    for (const [key, value] of map) {
      if (!value) continue;
      const write = storeData(key, value);
      if (awaitEach) await write;
    }
  });
}
