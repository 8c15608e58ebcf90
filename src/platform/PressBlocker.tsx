import type { ReactNode } from 'react';
import { View } from 'react-native';

let ignoredUntil = 0;

/** For a moment, presses anywhere in the app count for nothing. */
export function ignorePresses(milliseconds: number): void {
  ignoredUntil = Date.now() + milliseconds;
}

/** Holds the whole app, whatever lies over it included, and takes the presses that are to be ignored. */
export function PressBlocker({ children }: { children: ReactNode }): ReactNode {
  return (
    <View style={{ flex: 1 }} onStartShouldSetResponderCapture={() => Date.now() < ignoredUntil}>
      {children}
    </View>
  );
}
