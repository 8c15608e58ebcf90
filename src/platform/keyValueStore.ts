import AsyncStorage from '@react-native-async-storage/async-storage';

export type KeyValueStore = {
  getItem(key: string): Promise<string | null>;
  setItem(key: string, text: string): Promise<void>;
  /** Stores all entries or none. */
  multiSet(entries: [key: string, text: string][]): Promise<void>;
  removeItem(key: string): Promise<void>;
  getAllKeys(): Promise<readonly string[]>;
};

export const keyValueStore = AsyncStorage satisfies KeyValueStore as KeyValueStore;
