import CookieManager from '@react-native-cookies/cookies';
import { Platform } from 'react-native';

/** Forgets every cookie of the app's web pages. */
export async function clearCookies(): Promise<void> {
  await CookieManager.clearAll();
  // iOS keeps those of its newer web view apart.
  if (Platform.OS === 'ios') await CookieManager.clearAll(true);
}
