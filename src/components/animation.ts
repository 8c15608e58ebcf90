import { useEffect, useState } from 'react';
import { Animated, Easing, Platform } from 'react-native';

/** A phone moves things by itself, however busy the app is. */
export const nativeDriver = { useNativeDriver: Platform.OS !== 'web' } as const;

/** Runs evenly from 0 to 1, again and again. */
export function useLoopAnimation(duration: number): Animated.Value {
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const turn = Animated.timing(progress, { toValue: 1, duration, easing: Easing.linear, ...nativeDriver });
    const cycle = Animated.loop(turn);
    cycle.start();
    return () => cycle.stop();
  }, [progress, duration]);
  return progress;
}
