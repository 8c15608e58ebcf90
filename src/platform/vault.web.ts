import { entries } from './entries.web';
import type { Vault } from './vault';

/**
 * The browser has no secure store. The app runs there on a desk and in tests, against a cloud of made-up
 * customers, so their keys may lie in local storage.
 */
const stored = entries('vault/');

export const vault = {
  async get(service) {
    const text = stored.get(service);
    return text === null ? null : JSON.parse(text);
  },
  set: async (service, username, password) => stored.set(service, JSON.stringify({ username, password })),
  reset: async (service) => stored.remove(service),
} satisfies Vault;
