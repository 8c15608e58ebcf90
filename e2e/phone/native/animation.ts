import type { Engine } from '../engine';
import { hostObject, type Modules, noop, stub, versionOf, withConstants } from './module';
import { FRAME_MS } from './timers';

const SPRING_FRAMES = 10;

type Animation = { frames?: number[]; iterations?: number; toValue?: number };
type OnEnd = (result: { finished: boolean; value?: number }) => void;

/** Native-driven animations take their time and end. Worklets and gestures load, but never run. */
export function installAnimation(engine: Engine): Modules {
  const running = new Map<number, OnEnd>();
  function end(id: number, finished: boolean, value?: number) {
    const onEnd = running.get(id);
    running.delete(id);
    onEnd?.({ finished, value });
  }

  const animated = withConstants(
    {},
    {
      // Without this method, React Native calls the others one by one.
      queueAndExecuteBatchedOperations: undefined,
      startAnimatingNode(
        id: number,
        _node: number,
        { frames, iterations, toValue }: Animation,
        onEnd: OnEnd,
      ) {
        running.set(id, onEnd);
        const isEndless = iterations === -1;
        if (isEndless) return;
        engine.global.setTimeout(() => end(id, true, toValue), (frames?.length ?? SPRING_FRAMES) * FRAME_MS);
      },
      stopAnimation: (id: number) => engine.global.setTimeout(() => end(id, false)),
    },
  );

  const serializable = () => hostObject({ __serializableRef: true });
  const worklets = stub({ getStaticFeatureFlag: () => false }, (name) =>
    name.startsWith('create') ? serializable : noop,
  );
  const reanimated = stub({
    getSettledUpdates: () => [],
    getStaticFeatureFlag: (flag: string) => flag === 'USE_SYNCHRONIZABLE_FOR_MUTABLES',
  });
  const installs = (globals: Record<string, unknown>) =>
    stub({
      installTurboModule() {
        engine.define(globals);
        return true;
      },
    });

  return {
    NativeAnimatedModule: animated,
    NativeAnimatedTurboModule: animated,
    WorkletsModule: installs({
      __workletsModuleProxy: worklets,
      _WORKLETS_VERSION_CPP: versionOf('react-native-worklets'),
    }),
    ReanimatedModule: installs({
      __reanimatedModuleProxy: reanimated,
      _REANIMATED_VERSION_CPP: versionOf('react-native-reanimated'),
    }),
    RNGestureHandlerModule: stub({ install: () => true }),
  };
}
