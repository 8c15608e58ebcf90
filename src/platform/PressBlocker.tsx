import type { ReactNode } from 'react';
import { View } from 'react-native';

let ignoredUntil = 0;

export function ignorePresses(milliseconds: number): void {
  ignoredUntil = Date.now() + milliseconds;
}

/** Wraps the whole app, including its modals, and swallows touches while `ignorePresses` is in effect. */
export function PressBlocker({ children }: { children: ReactNode }): ReactNode {
  return (
    <View style={{ flex: 1 }} onStartShouldSetResponderCapture={() => Date.now() < ignoredUntil}>
      {children}
    </View>
  );
}
