import { useEffect, useState } from 'react';
import { Animated, Easing, Platform } from 'react-native';

/** The native driver keeps animations smooth while the JS thread is busy; the browser has none. */
export const nativeDriver = { useNativeDriver: Platform.OS !== 'web' } as const;

/** A value that loops linearly from 0 to 1. */
export function useLoopAnimation(duration: number): Animated.Value {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const timing = Animated.timing(progress, {
      toValue: 1,
      duration,
      easing: Easing.linear,
      // Lists render further rows only after interactions, and this one never ends.
      isInteraction: false,
      ...nativeDriver,
    });
    const animation = Animated.loop(timing);
    animation.start();
    return () => animation.stop();
  }, [progress, duration]);
  return progress;
}
