import type { Engine } from '../engine';
import { type Fiber, openDrawerPanel } from './drawer';
import { hostObject, type Modules, stub } from './module';

export const SCREEN = { width: 390, height: 844 };

/** A node of the tree that React hands to the native renderer. Styles are flattened into `props`. */
export type View = { tag: number; type: string; props: Record<string, unknown>; children: View[] };

export const flatten = (views: View[]): View[] => views.flatMap((view) => [view, ...flatten(view.children)]);

/** The native renderer, without layout: every view is told that it fills the screen. */
export function installViews(engine: Engine, uptime: () => number) {
  let roots: View[] = [];
  let responder: number | undefined;
  let dispatch: (fiber: unknown, event: string, payload: object) => void;
  const fibers = new Map<number, Fiber>();
  const laidOut = new Set<number>();
  let focused: number | undefined;
  const commitListeners: ((views: View[]) => void)[] = [];

  function emit({ tag }: View, event: string, payload: object = {}) {
    engine.call(() => dispatch(fibers.get(tag), event, { target: tag, ...payload }));
  }

  function layOut(views: View[]) {
    for (const view of views) {
      const isModal = view.type.endsWith('ModalHostView');
      if (laidOut.has(view.tag) || !(view.props.onLayout || isModal)) continue;
      laidOut.add(view.tag);
      emit(view, isModal ? 'topShow' : 'topLayout', { layout: { x: 0, y: 0, ...SCREEN } });
    }
  }

  const clone = (view: View, children: View[], props?: object): View =>
    hostObject({
      ...view,
      props: { ...view.props, ...props },
      children: [...children],
    });
  const measure = (_view: unknown, done: (...frame: number[]) => void) =>
    done(0, 0, SCREEN.width, SCREEN.height, 0, 0);

  engine.define({
    nativeFabricUIManager: stub({
      createNode(tag: number, type: string, _root: number, props: View['props'] | null, fiber: Fiber): View {
        fibers.set(tag, fiber);
        return hostObject({ tag, type, props: props ?? {}, children: [] });
      },
      cloneNodeWithNewProps: (view: View, props: object) => clone(view, view.children, props),
      cloneNodeWithNewChildren: (view: View) => clone(view, []),
      cloneNodeWithNewChildrenAndProps: (view: View, props: object) => clone(view, [], props),
      appendChild: (parent: View, child: View) => parent.children.push(child),
      createChildSet: () => [],
      appendChildToSet: (set: View[], child: View) => set.push(child),
      completeRoot(_root: number, set: View[]) {
        roots = set;
        const views = flatten(roots);
        for (const listener of commitListeners) listener(views);
        setImmediate(() => layOut(flatten(roots)));
      },
      registerEventHandler(handler: typeof dispatch) {
        dispatch = handler;
      },
      setIsJSResponder(view: View, isResponder: boolean) {
        if (isResponder) responder = view.tag;
      },
      measure,
      measureInWindow: measure,
      sendAccessibilityEvent(view: View, event: string) {
        if (event === 'focus') focused = view.tag;
      },
      dispatchCommand(view: View, command: string) {
        if (command === 'focus') focused = view.tag;
      },
      unstable_DiscreteEventPriority: 2,
      unstable_ContinuousEventPriority: 8,
      unstable_DefaultEventPriority: 32,
      unstable_IdleEventPriority: 2 ** 28,
      unstable_getCurrentEventPriority: () => 32,
    }),
    __nativeComponentRegistry__hasComponent: () => true,
    // react-native-screens asks the old view manager registry whether its native half is there.
    RN$LegacyInterop_UIManager_getConstants: () => ({ ViewManagerNames: [], RNSScreen: {} }),
    RN$LegacyInterop_UIManager_getConstantsForViewManager: (name: string) =>
      name === 'RNSScreen' ? {} : null,
    RN$LegacyInterop_UIManager_getDefaultEventTypes: () => ({}),
  });

  const modules: Modules = {
    NativeDOMCxx: stub({
      linkRootNode: () => ({}),
      isConnected: () => true,
      getChildNodes: () => [],
      getBoundingClientRect: () => [0, 0, SCREEN.width, SCREEN.height],
      measure,
      measureInWindow: measure,
    }),
  };

  return {
    modules,
    emit,
    roots: () => roots,
    /** The view to which the app last moved the focus, and with it the screen reader's cursor. */
    focused: () => flatten(roots).find(({ tag }) => tag === focused),
    openDrawer() {
      const fiber = roots[0] && fibers.get(roots[0].tag);
      return fiber && openDrawerPanel(fiber);
    },
    /** The listener gets all views at each change. It runs inside React's commit, so it must not call into the app. */
    onCommit: (listener: (views: View[]) => void) => void commitListeners.push(listener),
    /** Puts a finger on a view and lifts it. Returns whether the view took the touch. */
    tap(view: View, timestamp = uptime()): boolean {
      responder = undefined;
      const point = { pageX: 1, pageY: 1, locationX: 1, locationY: 1 };
      const touch = { ...point, identifier: 0, target: view.tag, timestamp };
      emit(view, 'topTouchStart', { ...touch, touches: [touch], changedTouches: [touch] });
      emit(view, 'topTouchEnd', { ...touch, touches: [], changedTouches: [touch] });
      return responder === view.tag;
    },
  };
}

export type Views = ReturnType<typeof installViews>;
