import type { Engine } from '../engine';
import type { Modules } from './module';

type Done = (error: null, result?: unknown) => void;

/** The key-value store. */
export function storageModules(engine: Engine, entries: Map<string, string>): Modules {
  const answer = (done: Done, work: () => unknown) => engine.async(work).then((result) => done(null, result));
  return {
    RNCAsyncStorage: {
      getAllKeys: (done: Done) => answer(done, () => [...entries.keys()]),
      multiGet: (keys: string[], done: Done) =>
        answer(done, () => keys.map((key) => [key, entries.get(key) ?? null])),
      multiSet: (pairs: [string, string][], done: Done) =>
        answer(done, () => {
          for (const [key, value] of pairs) entries.set(key, value);
        }),
      multiRemove: (keys: string[], done: Done) =>
        answer(done, () => {
          for (const key of keys) entries.delete(key);
        }),
    },
  };
}
