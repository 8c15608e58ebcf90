import CookieManager from '@preeternal/react-native-cookie-manager';

export async function clearCookies(): Promise<void> {
  await CookieManager.clearAllStores();
}
