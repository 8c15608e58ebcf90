/** Environment for the Expo CLI: no telemetry, no network requests, and no changes to tsconfig.json. */
export const expoEnv = {
  ...process.env,
  EXPO_NO_TELEMETRY: '1',
  EXPO_OFFLINE: '1',
  EXPO_NO_TYPESCRIPT_SETUP: '1',
};

/** For tests and benchmarks: also ignores EXPO_PUBLIC_* variables and .env files. */
export const testEnv = {
  ...Object.fromEntries(Object.entries(expoEnv).filter(([name]) => !name.startsWith('EXPO_PUBLIC_'))),
  EXPO_NO_DOTENV: '1',
};
