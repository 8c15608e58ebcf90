import { AccessibilityInfo, Platform } from 'react-native';
import { IOS } from 'src/foundation/constants';

/** Call this when a live region changes: iOS has none. */
export function announceOnIOS(text: string): void {
  if (Platform.OS === IOS) AccessibilityInfo.announceForAccessibilityWithOptions(text, { queue: true });
}
