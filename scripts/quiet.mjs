/** The environment in which Expo's tools neither ask questions nor call home. */
export const quiet = { ...process.env, CI: '1', EXPO_NO_TELEMETRY: '1', EXPO_OFFLINE: '1' };
