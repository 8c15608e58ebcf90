import { type ComponentProps, useEffect } from 'react';
import type { Navigators } from 'src/components/navigators';
import { formatDate } from 'src/foundation/appUtils';
import { LaunchNavigator } from 'src/navigation/LaunchNavigator';
import { lazyScreen, loadLazyBundle } from 'src/navigation/lazyScreen';
import { loadMissingDocuments } from './launchChecks';

const LazyRootNavigator = lazyScreen(({ RootNavigator }) => RootNavigator);

function RootNavigator(props: ComponentProps<Navigators['RootNavigator']>) {
  useEffect(() => void loadMissingDocuments(), []);
  return <LazyRootNavigator {...props} />;
}

export const navigators: Navigators = {
  LaunchNavigator,
  RootNavigator,
  preloadScreens,
};

/**
 * Loads the signed-in screens' code while the app is idle, so that Home opens faster. Returns a cancel
 * function.
 */
export function preloadScreens(): () => void {
  const idleCallbackId = globalThis.requestIdleCallback?.(async () => {
    const { Screens } = await loadLazyBundle();
    Screens.HomeScreen.getComponent();
    // The first `toLocaleString` call is slow, so make it while the app is idle.
    formatDate(new Date());
  });
  return () => idleCallbackId && cancelIdleCallback(idleCallbackId);
}
