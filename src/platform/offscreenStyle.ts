import type { ViewStyle } from 'react-native';

/** Hides a view that has slid off the screen from the keyboard and screen readers. Only the web build needs it. */
export const offscreenStyle: ViewStyle = {};
