/**
 * Returns a function that tells the milliseconds since this call. Reads both clocks: `performance.now()` stands still while
 * an Android phone sleeps, and `Date.now()` may be set back.
 */
export function startStopwatch(): () => number {
  const [startedAt, startDate] = [performance.now(), Date.now()];
  return () => Math.max(performance.now() - startedAt, Date.now() - startDate);
}

/** A timer that fires this much too late was halted, for example because iOS suspends the app during a phone call. */
const HALTED_TIMER_DELAY_MS = 5000;

/** Call when a timer starts. The returned function tells whether it was halted. */
export function watchTimer(milliseconds: number): () => boolean {
  const elapsed = startStopwatch();
  return () => elapsed() > milliseconds + HALTED_TIMER_DELAY_MS;
}

/** Like `AbortSignal.timeout`, but starts over if the app was suspended meanwhile. */
export function timeoutSignal(milliseconds: number): AbortSignal {
  const controller = new AbortController();
  function start() {
    const wasHalted = watchTimer(milliseconds);
    const limit = AbortSignal.timeout(milliseconds);
    limit.addEventListener('abort', () => (wasHalted() ? start() : controller.abort(limit.reason)));
  }
  start();
  return controller.signal;
}
