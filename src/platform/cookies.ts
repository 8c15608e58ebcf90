import CookieManager from '@preeternal/react-native-cookie-manager';

/** Forgets every cookie of the app's web pages. */
export async function clearCookies(): Promise<void> {
  await CookieManager.clearAllStores();
}
