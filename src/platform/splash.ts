import { hide, preventAutoHideAsync } from 'expo-splash-screen';

// The splash screen stays until the app says that it has something to show.
preventAutoHideAsync().catch(() => {});

export const splash = { hide };
