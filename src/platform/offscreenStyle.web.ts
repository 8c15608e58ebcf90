import type { ViewStyle } from 'react-native';
import type * as phone from './offscreenStyle';

/** A browser finds all that isn't hidden. It hides it after the third of a second that it takes to move away. */
export const offscreenStyle = {
  transitionDuration: '0.3s',
  transitionProperty: 'visibility',
  visibility: 'hidden',
} as ViewStyle satisfies typeof phone.offscreenStyle;
