import { hide, preventAutoHideAsync } from 'expo-splash-screen';

// Keep the splash screen until the app calls `splash.hide()`.
preventAutoHideAsync().catch(() => {});

export const splash = { hide };
