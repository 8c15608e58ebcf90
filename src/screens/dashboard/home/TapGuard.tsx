import { useIsFocused } from '@react-navigation/native';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSession } from 'src/components/session';
import { AlarmsReducer } from 'src/foundation/constants';
import { useSection } from 'src/foundation/store';
import { MAX_ALARMS_SHOWN } from '../alarms/HomeAlarmsCard';

/** How long after a move a tap may still be aimed at what was there before. */
const PAUSE_MS = 400;
/** A move in this time belongs to the page's appearance: nobody has aimed at anything yet. */
const APPEARANCE_MS = 100;
/** In points. A placeholder may differ from its content by a fraction. */
const MAX_UNNOTICED_MOVE = 1;

interface Layout {
  height: number;
  /** The ids of those that show. */
  alarms: string;
}

/** A new alarm takes the place of another one without a change of the height. */
const hasMoved = (before: Layout, now: Layout) =>
  (before.height > 0 && Math.abs(before.height - now.height) > MAX_UNNOTICED_MOVE) ||
  (before.alarms !== '' && now.alarms !== '' && before.alarms !== now.alarms);

/**
 * Home's content. After it has moved, it takes no taps for a moment, because they would hit something else than they were aimed at.
 * It still scrolls.
 */
export function TapGuard({ children }: { children: ReactNode }) {
  const isFocused = useIsFocused();
  const { isCovered } = useSession();
  const isInFront = isFocused && !isCovered;
  const isSeen = useRef(false);
  useEffect(() => {
    if (!isInFront) return;
    const timer = setTimeout(() => (isSeen.current = true), APPEARANCE_MS);
    return () => {
      clearTimeout(timer);
      isSeen.current = false;
    };
  }, [isInFront]);

  const [moves, setMoves] = useState(0);
  const [settledMoves, setSettledMoves] = useState(0);
  const isPaused = moves !== settledMoves;
  useEffect(() => {
    const timer = setTimeout(() => setSettledMoves(moves), PAUSE_MS);
    return () => clearTimeout(timer);
  }, [moves]);

  // A ref, because a render for each arrival would delay Home's start.
  const layout = useRef<Layout>({ height: 0, alarms: '' });
  function update(change: Partial<Layout>) {
    const next = { ...layout.current, ...change };
    if (isSeen.current && hasMoved(layout.current, next)) setMoves((count) => count + 1);
    layout.current = next;
  }
  const firing = useSection(AlarmsReducer)?.alarms.slice(0, MAX_ALARMS_SHOWN) ?? [];
  const alarms = firing.map(({ id }) => id).join();
  const onAlarmsChange = useEffectEvent(update);
  useEffect(() => onAlarmsChange({ alarms }), [alarms]);

  return (
    <View onLayout={({ nativeEvent }) => update({ height: nativeEvent.layout.height })}>
      {children}
      {/* Always there, because removing it might end a scroll gesture that has begun on it. */}
      <View
        // Else React Native creates no native view for it, and the touches reach the content.
        collapsable={false}
        style={[StyleSheet.absoluteFill, { pointerEvents: isPaused ? 'auto' : 'none' }]}
      />
    </View>
  );
}
