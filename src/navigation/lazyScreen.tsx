import { type ComponentType, useEffect, useState } from 'react';
import { LoadingScreen } from 'src/components/LoadingScreen';
import { t } from 'src/foundation/i18n';

type LazyBundle = typeof import('./lazyBundle');

let bundle: LazyBundle | undefined;

export async function loadLazyBundle(): Promise<LazyBundle> {
  bundle ??= await import('./lazyBundle');
  return bundle;
}

/**
 * Wraps a component from `lazyBundle.ts`; shows the loading screen until that code has loaded. It doesn't use `lazy`,
 * because React keeps a `Suspense` fallback on the screen for at least 300 ms.
 */
export function lazyScreen<Props extends object>(
  select: (bundle: LazyBundle) => ComponentType<Props>,
): ComponentType<Props> {
  return (props) => {
    // Render at once if the bundle is loaded: a screen that mounts late misses its navigator's "focus" event.
    const [Component, setComponent] = useState(() => bundle && select(bundle));
    useEffect(() => {
      if (Component) return;
      loadLazyBundle().then(
        (loaded) => setComponent(() => select(loaded)),
        // An error thrown by a state updater reaches the error boundary.
        (error) =>
          setComponent(() => {
            throw error;
          }),
      );
    }, [Component]);
    return Component ? <Component {...props} /> : <LoadingScreen text={t('AppContainer.loading')} />;
  };
}
