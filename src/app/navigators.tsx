import type { Navigators } from 'src/components/navigators';
import { formatDate } from 'src/foundation/appUtils';
import { LaunchNavigator } from 'src/navigation/LaunchNavigator';
import { Screens } from 'src/navigation/Screens';

/** What comes after sign-in is not read before the first page shows. */
const readSession = () =>
  require('src/navigation/RootNavigator') as typeof import('src/navigation/RootNavigator');

export const navigators: Navigators = {
  LaunchNavigator,
  RootNavigator(props) {
    const { RootNavigator } = readSession();
    return <RootNavigator {...props} />;
  },
};

/** Does in an idle moment, once the first page shows, what the session's first page would have to wait for. */
export function readAhead(): () => void {
  const moment = globalThis.requestIdleCallback?.(() => {
    readSession();
    Screens.HomeScreen.getComponent();
    // A device takes long over its first date.
    formatDate(new Date());
  });
  return () => moment && cancelIdleCallback(moment);
}
