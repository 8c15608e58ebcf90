import { Linking } from 'react-native';

/** Other schemes (`javascript:`, `intent:`) would run code or start other apps. */
export const isWebLink = (url: unknown): url is string =>
  typeof url === 'string' && /^https?:\/\/[^\s/]/i.test(url);

/** Opens an http or https URL in the browser, and ignores any other. Never rejects. */
export async function openLink(url: string): Promise<void> {
  if (!isWebLink(url)) return;
  try {
    await Linking.openURL(url);
  } catch (error) {
    console.error('A link could not be opened.', error);
  }
}
