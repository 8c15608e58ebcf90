import { type ComponentType, lazy, Suspense, useState } from 'react';
import { LoadingScreen } from 'src/components/LoadingScreen';
import { t } from 'src/foundation/i18n';

type LazyBundle = typeof import('./lazyBundle');

let bundle: LazyBundle | undefined;

export async function loadLazyBundle(): Promise<LazyBundle> {
  bundle ??= await import('./lazyBundle');
  return bundle;
}

/** Wraps a component from `lazyBundle.ts`; shows the loading screen until that code has loaded. */
export function lazyScreen<Props extends object>(
  select: (bundle: LazyBundle) => ComponentType<Props>,
): ComponentType<Props> {
  const LazyComponent = lazy(async () => ({
    default: select(await loadLazyBundle()),
  })) as ComponentType<Props>;
  return (props) => {
    // Skip `lazy` once the bundle is loaded: a screen that mounts late misses its navigator's "focus" event.
    const [{ Component }] = useState(() => ({ Component: bundle ? select(bundle) : LazyComponent }));
    return (
      <Suspense fallback={<LoadingScreen text={t('AppContainer.loading')} />}>
        <Component {...props} />
      </Suspense>
    );
  };
}
