import type { Engine } from '../engine';
import type { Modules } from './module';

export const FRAME_MS = 16;

/** Milliseconds by which a phone's clocks are ahead of this machine's. */
export type ClockOffsets = {
  /** Of `Date`. */
  date: number;
  /** Of `performance.now()`, which stands still while a phone sleeps. */
  uptime: number;
};

type Callback = (...parameters: unknown[]) => void;
type Timer = { dueAt: number; interval?: number; fire: () => void; handle?: NodeJS.Timeout };

/** The clocks, timers, frames, idle callbacks and microtasks. They run in real time, unless a test moves it. */
export function installTimers(engine: Engine, offsets: ClockOffsets) {
  const pending = new Map<number, Timer>();
  let lastId = 0;
  let areHalted = false;

  const uptime = () => performance.now() + offsets.uptime;

  const { Date: EngineDate } = engine.global;
  const systemDate = EngineDate.now;
  EngineDate.now = () => systemDate() + offsets.date;
  const DeviceDate = new Proxy(EngineDate, {
    construct: (target, parameters, newTarget) =>
      Reflect.construct(target, parameters.length ? parameters : [target.now()], newTarget),
  });

  function start(id: number, timer: Timer) {
    clearTimeout(timer.handle);
    timer.handle = setTimeout(() => {
      if (areHalted) return;
      if (timer.interval === undefined) pending.delete(id);
      else {
        timer.dueAt = Date.now() + timer.interval;
        start(id, timer);
      }
      engine.call(timer.fire);
    }, timer.dueAt - Date.now());
  }

  function restartAll() {
    for (const [id, timer] of [...pending].sort(([, a], [, b]) => a.dueAt - b.dueAt)) start(id, timer);
  }

  const schedule =
    (repeats: boolean) =>
    (callback: Callback, delay = 0, ...parameters: unknown[]) => {
      const id = ++lastId;
      const ms = Math.max(delay, 0);
      const timer: Timer = {
        dueAt: Date.now() + ms,
        interval: repeats ? ms : undefined,
        fire: () => callback(...parameters),
      };
      if (engine.isRunning) {
        pending.set(id, timer);
        start(id, timer);
      }
      return id;
    };
  const once = schedule(false);
  const cancel = (id: number) => {
    clearTimeout(pending.get(id)?.handle);
    pending.delete(id);
  };

  engine.define({
    Date: DeviceDate,
    setTimeout: once,
    setInterval: schedule(true),
    requestAnimationFrame: (callback: Callback) => once(() => callback(uptime()), FRAME_MS),
    clearTimeout: cancel,
    clearInterval: cancel,
    cancelAnimationFrame: cancel,
    nativePerformanceNow: uptime,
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
  return {
    modules,
    uptime,
    halt() {
      areHalted = true;
    },
    /** Fires the timers that came due meanwhile, in their order. */
    resume() {
      areHalted = false;
      restartAll();
    },
    /** Brings all timers closer, as if this time had passed. */
    advance(milliseconds: number) {
      for (const timer of pending.values()) timer.dueAt -= milliseconds;
      restartAll();
    },
    cancelAll: () => [...pending.keys()].forEach(cancel),
  };
}
