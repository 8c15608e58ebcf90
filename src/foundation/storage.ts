import { keyValueStore } from 'src/platform/keyValueStore';

/** Keys of the local store whose names are their values; constants.ts holds the others. */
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

/** Runs an access to the device's store. What goes wrong there never stops a caller; it is only written down. */
async function guarded<T>(doing: string, access: () => Promise<T>): Promise<T | undefined> {
  try {
    return await access();
  } catch (error) {
    console.error(`Error while ${doing}: ${(error as Error)?.message}`, error);
    return undefined;
  }
}

/** Keeps a value as JSON text. */
export async function storeData(key: string, value: unknown): Promise<void> {
  await guarded('saving data in local storage', () => keyValueStore.setItem(key, JSON.stringify(value)));
}

/** The stored JSON text as it is (a text comes with its quotes), or nothing. */
export async function getData(key: string): Promise<string | undefined> {
  const text = await guarded('retrieving data from local storage', () => keyValueStore.getItem(key));
  return text || undefined;
}

/** The stored value itself. One that is no JSON counts as absent. */
export async function readStored<Value>(key: string): Promise<Value | undefined> {
  const text = await getData(key);
  if (!text) return undefined;
  try {
    return JSON.parse(text) as Value;
  } catch {
    return undefined;
  }
}

/**
 * Whether a switch was surely never turned on. An entry that can't be read, or is damaged, is no proof of that: what
 * would be deleted without the switch has to stay.
 */
export async function isNeverSet(key: string): Promise<boolean> {
  try {
    const text = await keyValueStore.getItem(key);
    return !text || JSON.parse(text) !== true;
  } catch (error) {
    console.error(`The stored ${key} can't be read.`, error);
    return false;
  }
}

export async function deleteData(key: string): Promise<void> {
  await guarded('deleting data from local storage', () => keyValueStore.removeItem(key));
}

export async function getKeys(): Promise<readonly string[]> {
  return (await guarded('fetching all keys from local storage', () => keyValueStore.getAllKeys())) ?? [];
}

/**
 * Stores the entries in their order, one after the other or all at once. An entry without a value (absent, false,
 * 0, "") is left out: what was stored under its key stays.
 */
export async function storeDataMapToAsync(map: Map<string, unknown>, awaitEach: boolean): Promise<void> {
  await guarded('storing data into async as map', async () => {
    for (const [key, value] of map) {
      if (!value) continue;
      const written = storeData(key, value);
      if (awaitEach) await written;
    }
  });
}
