/**
 * Gives phones the web's `crypto`. Its key generation runs on a thread of its own; signing, which is quick, does not.
 * The library is large, so it loads with the first use, not with the app.
 */
if (!globalThis.crypto?.subtle) {
  Object.defineProperty(globalThis, 'crypto', {
    configurable: true,
    get() {
      const { default: crypto } = require('react-native-quick-crypto');
      Object.defineProperty(globalThis, 'crypto', { configurable: true, value: crypto });
      return crypto;
    },
  });
}

export {};
