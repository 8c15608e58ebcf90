import { useEffect, useLayoutEffect, useState } from 'react';
import { ACCOUNTS } from 'src/foundation/constants';
import { LaunchNavigator } from 'src/navigation/LaunchNavigator';
import { loadLazyBundle } from 'src/navigation/lazyScreen';
import { EventType, Metrics, postAnalytics } from 'src/telemetry';
import { type LaunchFindings, runLaunchChecks } from './launchChecks';
import { readAhead } from './navigators';
import { UpdateWarningModal } from './UpdateWarningModal';

/** Draws nothing until the launch checks have ended. */
export function LaunchContainer() {
  const [isLoading, setIsLoading] = useState(true);
  const [{ showAccountsPage, updateRequired }, setFindings] = useState<LaunchFindings>({});

  // At once: there is no drawing to wait for.
  useLayoutEffect(() => {
    let firstPage: Promise<unknown> | undefined;
    runLaunchChecks((news) => {
      setFindings((known) => ({ ...known, ...news }));
      if (news.showAccountsPage) firstPage = loadLazyBundle();
    })
      .then(() => firstPage)
      .catch((error) => console.error(error))
      .then(() => setIsLoading(false));
  }, []);

  useEffect(() => (isLoading ? undefined : readAhead()), [isLoading]);

  // Every drawing counts as a view of the accounts page.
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
