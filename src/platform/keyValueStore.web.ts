import type { KeyValueStore } from './keyValueStore';
import { prefixedStorage } from './prefixedStorage.web';

const stored = prefixedStorage('store/');

export const keyValueStore = {
  getItem: async (key) => stored.get(key),
  setItem: async (key, text) => stored.set(key, text),
  multiSet: async (entries) => {
    for (const [key, text] of entries) stored.set(key, text);
  },
  removeItem: async (key) => stored.remove(key),
  getAllKeys: async () => stored.keys(),
} satisfies KeyValueStore;
