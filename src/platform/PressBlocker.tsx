import type { ReactNode } from 'react';
import { type GestureResponderEvent, View } from 'react-native';

let ignoredUntil = 0;
let releasedAt = -Infinity;
/** In the touches' own time, because a busy app handles an early touch late. */
let ignoredTouchesUntil = -Infinity;

/** When the last touch ended. Compare it only with another touch's `timestamp`: on iOS they have a clock of their own. */
export const lastReleaseTime = () => releasedAt;

function noteRelease({ nativeEvent }: GestureResponderEvent): void {
  releasedAt = nativeEvent.timestamp;
}

export function ignorePresses(milliseconds: number): void {
  ignoredUntil = performance.now() + milliseconds;
  ignoredTouchesUntil = releasedAt + milliseconds;
}

/** Wraps the whole app, including its modals, and swallows touches while `ignorePresses` is in effect. */
export function PressBlocker({ children }: { children: ReactNode }): ReactNode {
  return (
    <View
      style={{ flex: 1 }}
      onStartShouldSetResponderCapture={({ nativeEvent }) =>
        performance.now() < ignoredUntil || nativeEvent.timestamp < ignoredTouchesUntil
      }
      onTouchEnd={noteRelease}
    >
      {children}
    </View>
  );
}
