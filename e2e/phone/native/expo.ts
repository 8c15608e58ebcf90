import { randomUUID } from 'node:crypto';
import type { Engine } from '../engine';
import { type Modules, noop, stub } from './module';

/** The base class of Expo's native objects. None of ours sends events. */
export class SharedObject {
  addListener() {
    return { remove: noop };
  }
  removeListener() {}
  removeAllListeners() {}
}

/** Expo's modules have a registry of their own. */
export function installExpo(engine: Engine, modules: Modules): void {
  const resolvesTo = (value?: unknown) => () => engine.async(() => value);
  engine.define({
    expo: {
      EventEmitter: SharedObject,
      NativeModule: SharedObject,
      SharedObject,
      SharedRef: SharedObject,
      uuidv4: randomUUID,
      getViewConfig: () => null,
      modules: {
        ExpoAsset: stub(),
        ExponentConstants: { manifest: '{}', executionEnvironment: 'bare' },
        ExpoDevice: { modelName: 'Phone', isRootedExperimentalAsync: resolvesTo(false) },
        ExpoSplashScreen: stub({ preventAutoHideAsync: resolvesTo(true) }),
        ...modules,
      },
    },
  });
}
