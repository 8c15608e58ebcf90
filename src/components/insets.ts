import { useContext } from 'react';
import { type EdgeInsets, SafeAreaInsetsContext } from 'react-native-safe-area-context';

const NO_INSETS: EdgeInsets = { bottom: 0, left: 0, right: 0, top: 0 };

/** Like `useSafeAreaInsets`, but returns zeros instead of throwing when there is no provider. */
export function useInsets(): EdgeInsets {
  return useContext(SafeAreaInsetsContext) ?? NO_INSETS;
}
