import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type * as phone from './PullToRefresh';

/** A shorter drag is still a tap. */
const DRAG_SLOP = 10;
/** Releasing after a drag this long refreshes. */
const REFRESH_DISTANCE = 80;
const INDICATOR_SIZE = 36;

/** react-native-web's RefreshControl does nothing. As with it, the ScrollView passes itself as `children`. */
export const PullToRefresh = (({ refreshing, onRefresh, children }) => {
  const container = useRef<View>(null);
  const [distance, setDistance] = useState(0);
  const refresh = useEffectEvent(() => {
    if (!refreshing) onRefresh?.();
  });
  useEffect(() => watchPulls(container.current as unknown as HTMLElement, setDistance, () => refresh()), []);

  const progress = refreshing ? 1 : Math.min(distance / REFRESH_DISTANCE, 1);
  return (
    <View ref={container} style={local.container}>
      {children}
      {progress > 0 && (
        <View
          aria-hidden
          style={[local.indicator, { opacity: progress, top: (progress * 1.5 - 1) * INDICATOR_SIZE }]}
        >
          <ActivityIndicator color="black" animating={progress === 1} hidesWhenStopped={false} />
        </View>
      )}
    </View>
  );
}) satisfies typeof phone.PullToRefresh;

/** Uses touch and mouse events, because the browser cancels pointer events as soon as it starts to scroll. */
function watchPulls(container: HTMLElement, onMove: (distance: number) => void, onPulled: () => void) {
  let origin: { clientX: number; clientY: number } | undefined;
  let distance = 0;
  let wasDragged = false;
  const pointOf = (event: TouchEvent | MouseEvent) => ('touches' in event ? event.touches[0] : event);

  function start(event: TouchEvent | MouseEvent) {
    const isAtTop = (container.firstElementChild?.scrollTop ?? 0) <= 0;
    const isOtherButton = 'button' in event && event.button !== 0;
    origin = isAtTop && !isOtherButton ? pointOf(event) : undefined;
    wasDragged = false;
  }

  function move(event: TouchEvent | MouseEvent) {
    const point = pointOf(event);
    if (!origin || !point) return;
    const down = point.clientY - origin.clientY;
    const sideways = Math.abs(point.clientX - origin.clientX);
    if (!wasDragged && Math.hypot(down, sideways) < DRAG_SLOP) return;
    // A drag that starts upwards or sideways is a scroll or a swipe.
    if (!wasDragged && down < sideways) return cancel();
    wasDragged = true;
    if (event.cancelable) event.preventDefault();
    getSelection()?.removeAllRanges();
    distance = Math.max(down, 0);
    onMove(distance);
  }

  function release() {
    if (distance >= REFRESH_DISTANCE) onPulled();
    cancel();
  }

  function cancel() {
    origin = undefined;
    distance = 0;
    onMove(0);
  }

  /** The browser ends a mouse drag with a click on the row under the pointer. */
  function ignoreClickAfterDrag(event: MouseEvent) {
    if (wasDragged) event.stopPropagation();
    wasDragged = false;
  }

  const listeners = new AbortController();
  const options = { capture: true, passive: false, signal: listeners.signal };
  container.addEventListener('touchstart', start, options);
  container.addEventListener('touchmove', move, options);
  container.addEventListener('touchend', release, options);
  container.addEventListener('touchcancel', cancel, options);
  container.addEventListener('mousedown', start, options);
  container.addEventListener('click', ignoreClickAfterDrag, options);
  window.addEventListener('mousemove', move, options);
  window.addEventListener('mouseup', release, options);
  return () => listeners.abort();
}

const local = StyleSheet.create({
  container: { flex: 1, overflow: 'hidden' },
  indicator: {
    position: 'absolute',
    alignSelf: 'center',
    alignItems: 'center',
    justifyContent: 'center',
    width: INDICATOR_SIZE,
    height: INDICATOR_SIZE,
    borderRadius: INDICATOR_SIZE / 2,
    backgroundColor: 'white',
    boxShadow: '0 1px 4px rgba(0,0,0,0.3)',
    pointerEvents: 'none',
  },
});
