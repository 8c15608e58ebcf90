/** The environment in which Expo's tools neither call home nor rewrite our settings. */
export const quiet = {
  ...process.env,
  EXPO_NO_TELEMETRY: '1',
  EXPO_OFFLINE: '1',
  EXPO_NO_TYPESCRIPT_SETUP: '1',
};

/** The same for tests and figures: they are about the local cloud, whatever a release is told. */
export const withoutSettings = {
  ...Object.fromEntries(Object.entries(quiet).filter(([name]) => !name.startsWith('EXPO_PUBLIC_'))),
  EXPO_NO_DOTENV: '1',
};
