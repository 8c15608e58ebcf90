/**
 * Polyfills Web Crypto on phones. Key generation runs on a background thread; signing is fast and does not. The library
 * is large, so it loads on first use.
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
