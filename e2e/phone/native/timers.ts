import type { Engine } from '../engine';
import type { Modules } from './module';

export const FRAME_MS = 16;

type Callback = (...parameters: unknown[]) => void;

/** Timers, frames, idle callbacks and microtasks, in real time. */
export function installTimers(engine: Engine) {
  const pending = new Map<number, NodeJS.Timeout>();
  let lastId = 0;

  const schedule =
    (repeats: boolean) =>
    (callback: Callback, delay = 0, ...parameters: unknown[]) => {
      const id = ++lastId;
      const fire = () => {
        if (!repeats) pending.delete(id);
        engine.call(() => callback(...parameters));
      };
      if (engine.isRunning) pending.set(id, (repeats ? setInterval : setTimeout)(fire, Math.max(delay, 0)));
      return id;
    };
  const once = schedule(false);
  const cancel = (id: number) => {
    clearTimeout(pending.get(id));
    pending.delete(id);
  };

  engine.define({
    setTimeout: once,
    setInterval: schedule(true),
    requestAnimationFrame: (callback: Callback) => once(() => callback(performance.now()), FRAME_MS),
    clearTimeout: cancel,
    clearInterval: cancel,
    cancelAnimationFrame: cancel,
    nativePerformanceNow: () => performance.now(),
  });

  const modules: Modules = {
    NativeMicrotasksCxx: {
      queueMicrotask: (callback: Callback) => queueMicrotask(() => engine.call(callback)),
    },
    NativeIdleCallbacksCxx: {
      // As on a phone, the app is idle as soon as it waits for anything.
      requestIdleCallback: (callback: Callback) =>
        once(callback, 0, { didTimeout: false, timeRemaining: () => 50 }),
      cancelIdleCallback: cancel,
    },
  };
  return { modules, cancelAll: () => [...pending.keys()].forEach(cancel) };
}
