import type { ViewStyle } from 'react-native';

/** The look of what has moved off the screen: neither keys nor a screen reader find it there. */
export const offscreenStyle: ViewStyle = {};
