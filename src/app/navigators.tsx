import type { Navigators } from 'src/components/navigators';
import { formatDate } from 'src/foundation/appUtils';
import { LaunchNavigator } from 'src/navigation/LaunchNavigator';
import { lazyScreen, loadLazyBundle } from 'src/navigation/lazyScreen';

export const navigators: Navigators = {
  LaunchNavigator,
  RootNavigator: lazyScreen(({ RootNavigator }) => RootNavigator),
};

/** Does in an idle moment, once the first page shows, what the session's first page would have to wait for. */
export function readAhead(): () => void {
  const moment = globalThis.requestIdleCallback?.(async () => {
    const { Screens } = await loadLazyBundle();
    Screens.HomeScreen.getComponent();
    // A device takes long over its first date.
    formatDate(new Date());
  });
  return () => moment && cancelIdleCallback(moment);
}
