import { useContext } from 'react';
import { type EdgeInsets, SafeAreaInsetsContext } from 'react-native-safe-area-context';

const none: EdgeInsets = { bottom: 0, left: 0, right: 0, top: 0 };

/** What the device covers of the screen's edges: for lists and panels that fill the screen on their own. */
export function useInsets(): EdgeInsets {
  return useContext(SafeAreaInsetsContext) ?? none;
}
