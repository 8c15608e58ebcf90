import type { Engine } from '../engine';
import { type Modules, noop, type OS, stub, versionOf, withConstants } from './module';
import { SCREEN } from './views';

/** Modules that have to exist, although no test depends on what they do. */
const SILENT_MODULES = [
  'ExceptionsManager',
  'ImageLoader',
  'KeyboardObserver',
  'ModalManager',
  'NativeReactNativeFeatureFlagsCxx',
  'Networking',
  'RNSModule',
  'RNSVGRenderableModule',
  'RNSVGSvgViewModule',
  'SoundManager',
  'WebSocketModule',
];

const LOG_LEVELS = ['trace', 'info', 'warn', 'error'];

/** React Native's runtime and the operating system. `origin` is the server that the bundle came from, if any. */
export function installSystem(engine: Engine, os: OS, origin?: string) {
  const log: string[] = [];
  const announcements: string[] = [];
  let isInForeground = true;

  engine.define({
    RN$Bridgeless: true,
    RN$registerCallableModule: noop,
    RN$useAlwaysAvailableJSErrorHandling: true,
    RN$isRuntimeReady: () => true,
    RN$hasHandledFatalException: () => false,
    RN$notifyOfFatalException: noop,
    RN$inExceptionHandler: () => false,
    RN$handleException(error: Error) {
      // `console.error` arrives here too. It is in the log, and no crash.
      if (error?.name !== 'console.error') engine.report(error);
      return true;
    },
    nativeLoggingHook: (message: string, level: number) => log.push(`${LOG_LEVELS[level]}: ${message}`),
  });

  const [major, minor, patch] = versionOf('react-native').split('.').map(Number);
  const display = { ...SCREEN, scale: 1, fontScale: 1, densityDpi: 160 };
  const linking = stub({ getInitialURL: () => engine.async(() => null) });
  const modules: Modules = {
    ...Object.fromEntries(SILENT_MODULES.map((name) => [name, withConstants({})])),
    PlatformConstants: withConstants({
      isTesting: false,
      reactNativeVersion: { major, minor, patch },
      ...(os === 'android'
        ? { Version: 36, uiMode: 'normal' }
        : { osVersion: '26.0', systemName: 'iOS', interfaceIdiom: 'phone' }),
    }),
    SourceCode: withConstants({
      scriptURL: origin ? `${origin}/index.bundle?platform=${os}` : 'assets://index.bundle',
    }),
    DeviceInfo: withConstants({ Dimensions: { window: display, screen: display }, isEdgeToEdge: true }),
    RNCSafeAreaContext: withConstants({
      initialWindowMetrics: {
        frame: { x: 0, y: 0, ...SCREEN },
        insets: { top: 47, bottom: 34, left: 0, right: 0 },
      },
    }),
    AccessibilityInfo: stub({
      announceForAccessibility: (text: string) => announcements.push(text),
    }),
    AccessibilityManager: stub({
      announceForAccessibilityWithOptions: (text: string) => announcements.push(text),
    }),
    AppState: withConstants({ initialAppState: 'active' }),
    Appearance: stub({ getColorScheme: () => 'light' }),
    I18nManager: withConstants({ isRTL: false }),
    SettingsManager: withConstants({ settings: {} }),
    StatusBarManager: withConstants({ HEIGHT: 24 }),
    [os === 'android' ? 'IntentAndroid' : 'LinkingManager']: linking,
    DeviceEventManager: {
      invokeDefaultBackPressHandler() {
        isInForeground = false;
      },
    },
  };

  function emit(event: string, payload?: object) {
    const emitter = engine.global.__rctDeviceEventEmitter as { emit(event: string, payload?: object): void };
    engine.call(() => emitter.emit(event, payload));
  }

  return {
    modules,
    log,
    /** What the app has told the screen reader to read out. Android's reads live regions by itself. */
    announcements,
    /** False once the app has left a press on the back button to Android. */
    isInForeground: () => isInForeground,
    emit,
    setAppState: (state: 'active' | 'background') => emit('appStateDidChange', { app_state: state }),
    startApp() {
      const registry = engine.global.RN$AppRegistry as { runApplication(name: string, root: object): void };
      registry.runApplication('main', { rootTag: 1, initialProps: {}, fabric: true });
    },
  };
}

export type System = ReturnType<typeof installSystem>;
