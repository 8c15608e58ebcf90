import type { Engine } from '../engine';
import { type Modules, withConstants } from './module';

export type Credentials = {
  username: string;
  password: string;
  /** On Android, a system update has broken the key with which the entry is encrypted. */
  isKeyBroken?: boolean;
};
type Options = { service: string };

/** The secure store, of a phone that has a passcode. */
export function keychainModules(engine: Engine, entries: Map<string, Credentials>): Modules {
  function entryOf(service: string) {
    const entry = entries.get(service);
    if (entry?.isKeyBroken) throw new Error('Keystore operation failed');
    return entry;
  }
  return {
    RNKeychainManager: withConstants(
      {},
      {
        getGenericPasswordForOptions: ({ service }: Options) => engine.async(() => entryOf(service) ?? false),
        setGenericPasswordForOptions: ({ service }: Options, username: string, password: string) =>
          engine.async(() => {
            entryOf(service);
            entries.set(service, { username, password });
            return { service };
          }),
        resetGenericPasswordForOptions: ({ service }: Options) => engine.async(() => entries.delete(service)),
        isPasscodeAuthAvailable: () => engine.async(() => true),
      },
    ),
  };
}
