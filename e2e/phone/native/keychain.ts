import type { Engine } from '../engine';
import { type Modules, withConstants } from './module';

export type Credentials = { username: string; password: string };
type Options = { service: string };

/** The secure store, of a phone that has a passcode. */
export function keychainModules(engine: Engine, entries: Map<string, Credentials>): Modules {
  return {
    RNKeychainManager: withConstants(
      {},
      {
        getGenericPasswordForOptions: ({ service }: Options) =>
          engine.async(() => entries.get(service) ?? false),
        setGenericPasswordForOptions: ({ service }: Options, username: string, password: string) =>
          engine.async(() => {
            entries.set(service, { username, password });
            return { service };
          }),
        resetGenericPasswordForOptions: ({ service }: Options) => engine.async(() => entries.delete(service)),
        isPasscodeAuthAvailable: () => engine.async(() => true),
      },
    ),
  };
}
