import { prefixedStorage } from './prefixedStorage.web';
import type { Vault } from './vault';

/**
 * Browsers have no secure store. The web build is only for development and tests against the local cloud, so its keys
 * may be kept in `localStorage`.
 */
const stored = prefixedStorage('vault/');

export const vault = {
  async get(service) {
    const text = stored.get(service);
    return text === null ? null : JSON.parse(text);
  },
  set: async (service, username, password) => stored.set(service, JSON.stringify({ username, password })),
  reset: async (service) => stored.remove(service),
} satisfies Vault;
