import { useEffect, useLayoutEffect, useState } from 'react';
import { ACCOUNTS } from 'src/foundation/constants';
import { LaunchNavigator, preloadLaunchPage } from 'src/navigation/LaunchNavigator';
import { loadLazyBundle } from 'src/navigation/lazyScreen';
import { EventType, Metrics, postAnalytics } from 'src/telemetry';
import { type LaunchCheckResults, runLaunchChecks } from './launchChecks';
import { preloadScreens } from './navigators';
import { UpdateWarningModal } from './UpdateWarningModal';

/** Renders nothing until the launch checks have finished. */
export function LaunchContainer() {
  const [isLoading, setIsLoading] = useState(true);
  const [{ showAccountsPage, updateRequired }, setResults] = useState<LaunchCheckResults>({});

  // A layout effect starts the checks earlier, and there is nothing to paint yet.
  useLayoutEffect(() => {
    let firstPage: Promise<unknown> | undefined;
    runLaunchChecks((update) => {
      setResults((previous) => ({ ...previous, ...update }));
      if (update.showAccountsPage) firstPage = loadLazyBundle();
    })
      .then(() => firstPage)
      .catch((error) => console.error(error))
      .then(() => setIsLoading(false));
  }, []);

  // The checks mostly wait for the network and the secure store, so use that time.
  useEffect(preloadLaunchPage, []);

  // The launch page preloads by itself, once it shows.
  useEffect(
    () => (!isLoading && showAccountsPage ? preloadScreens() : undefined),
    [isLoading, showAccountsPage],
  );

  // Every render counts as a view of the accounts page.
  useEffect(() => {
    if (showAccountsPage) {
      postAnalytics(Metrics.MULTI_ACCOUNTS_ACCOUNTSPAGE_OUTSIDE_APP, EventType.PAGE_VIEW_EVENT);
    }
  });

  if (isLoading) return null;
  return (
    <>
      <LaunchNavigator defaultPath={showAccountsPage ? ACCOUNTS : undefined} />
      {updateRequired && <UpdateWarningModal />}
    </>
  );
}
