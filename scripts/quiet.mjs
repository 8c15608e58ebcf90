/** The environment in which Expo's tools neither call home nor rewrite our settings. */
export const quiet = {
  ...process.env,
  EXPO_NO_TELEMETRY: '1',
  EXPO_OFFLINE: '1',
  EXPO_NO_TYPESCRIPT_SETUP: '1',
};
