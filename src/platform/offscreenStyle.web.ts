import type { ViewStyle } from 'react-native';
import type * as phone from './offscreenStyle';

/** Browsers keep off-screen elements focusable. The transition delays hiding until the slide animation has ended. */
export const offscreenStyle = {
  transitionDuration: '0.3s',
  transitionProperty: 'visibility',
  visibility: 'hidden',
} as ViewStyle satisfies typeof phone.offscreenStyle;
