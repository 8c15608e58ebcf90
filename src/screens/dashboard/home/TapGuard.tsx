import { useIsFocused } from '@react-navigation/native';
import { type ReactNode, useEffect, useEffectEvent, useRef, useState } from 'react';
import { type LayoutChangeEvent, StyleSheet, View } from 'react-native';
import { useSession } from 'src/components/session';

/** How long after a move a tap may still be aimed at what was there before. */
const PAUSE_MS = 400;
/** A move in this time belongs to the page's appearance: nobody has aimed at anything yet. */
const APPEARANCE_MS = 100;
/** In points. A placeholder may differ from its content by a fraction. */
const MAX_UNNOTICED_MOVE = 1;
/** A move this soon after a touch is its effect: the user has dismissed or expanded an announcement. */
const OWN_MOVE_MS = 200;

interface Props {
  /** Names what shows, where it can change without a change of the height. */
  content?: string;
  children: ReactNode;
}

/**
 * After its content has moved, it takes no taps for a moment, because they would hit something else than they were aimed at. It
 * still scrolls.
 */
export function TapGuard({ content, children }: Props) {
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

  const touchedAt = useRef(Number.NEGATIVE_INFINITY);
  function onMove() {
    const isOwn = performance.now() - touchedAt.current < OWN_MOVE_MS;
    if (isSeen.current && !isOwn) setMoves((count) => count + 1);
  }
  const onContentChange = useEffectEvent(onMove);
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change is a move.
  useEffect(() => {
    onContentChange();
  }, [content]);

  // A ref, because a render for each arrival would delay Home's start.
  const height = useRef(0);
  function onLayout({ nativeEvent: { layout } }: LayoutChangeEvent) {
    if (height.current > 0 && Math.abs(height.current - layout.height) > MAX_UNNOTICED_MOVE) onMove();
    height.current = layout.height;
  }

  return (
    <View onLayout={onLayout} onTouchEnd={() => (touchedAt.current = performance.now())}>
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
