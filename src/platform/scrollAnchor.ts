import type { ViewStyle } from 'react-native';

/** For the footer of a paged list. Phones keep the scroll offset when rows are added above it. */
export const noScrollAnchor: ViewStyle = {};
