import {
  ACCESSIBLE,
  getGenericPassword,
  resetGenericPassword,
  STORAGE_TYPE,
  setGenericPassword,
} from 'react-native-keychain';

/** The device's secure credential store: a user name and a password for each named service. */
export type Vault = {
  /** Null when nothing is stored. Rejects when reading fails, in which case the entry may still exist. */
  get(service: string): Promise<{ username: string; password: string } | null>;
  set(service: string, username: string, password: string): Promise<void>;
  reset(service: string): Promise<void>;
};

async function read(service: string): ReturnType<Vault['get']> {
  const found = await getGenericPassword({ service });
  return found ? { username: found.username, password: found.password } : null;
}

async function write(service: string, username: string, password: string): Promise<void> {
  const stored = await setGenericPassword(username, password, {
    service,
    // Keeps the keys out of backups that are restored on another device.
    accessible: ACCESSIBLE.AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY,
    // The Android storage type that has no length limit and needs no biometric prompt.
    storage: STORAGE_TYPE.AES_GCM_NO_AUTH,
  });
  if (!stored) throw new Error(`The entry "${service}" could not be stored.`);
}

export const vault = {
  get: read,
  /** Keeps the old entry when it fails. On iOS the library deletes that before it adds the new one. */
  async set(service, username, password) {
    const old = await read(service);
    try {
      await write(service, username, password);
    } catch (error) {
      if (old) await write(service, old.username, old.password);
      throw error;
    }
  },
  async reset(service) {
    await resetGenericPassword({ service });
  },
} satisfies Vault;
