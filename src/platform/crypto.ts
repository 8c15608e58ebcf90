/**
 * Polyfills Web Crypto on phones. Key generation runs on a background thread; signing is fast and does not. The library
 * is large, so it loads on first use. Telemetry needs UUIDs before the first screen shows, so those come from the
 * operating system, through Expo.
 */
const library = (): Crypto => require('react-native-quick-crypto').default;

if (!globalThis.crypto?.subtle) {
  const crypto: Crypto = {
    randomUUID: () => globalThis.expo.uuidv4() as ReturnType<Crypto['randomUUID']>,
    getRandomValues: (array) => library().getRandomValues(array),
    get subtle() {
      return library().subtle;
    },
  };
  Object.defineProperty(globalThis, 'crypto', { configurable: true, value: crypto });
}

export {};
