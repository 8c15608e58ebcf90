import { useEffect, useState } from 'react';
import {
  getIDPTokenPart,
  isFreshInstall,
  removeAccount,
  resetAutomaticSignInPrompt,
  SDKAuthProvider,
} from 'src/auth';
import type { AppNavigation } from 'src/components/navigators';
import { checkInternetConnectivity, LOAD_TIMEOUT_MS, withTimeout } from 'src/foundation/appUtils';
import {
  ACTIONS,
  AUTH_SECURE_STORE,
  LAUNCHPAGE,
  MAX_ACCOUNT_LIMIT,
  PageVisit,
} from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { accountsAuthReducer } from 'src/foundation/reducers';
import { LocalStorageKey, readStored, storeData } from 'src/foundation/storage';
import { addStoreSection, store } from 'src/foundation/store';
import type { AccountRecord } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { vault } from 'src/platform/vault';
import {
  ErrorMetrics,
  EventType,
  logAllTelemetry,
  Metrics,
  measureAndEmit,
  PageVisitMetrics,
  postAnalytics,
  TelemetryType,
} from 'src/telemetry';
import { AccountsPageView, type Question } from './AccountsPageView';
import { addAccount, type NextPage, type Overlay, switchAccount } from './flows';
import { useAccounts, useForeground } from './useAccounts';

addStoreSection(ACTIONS.APIKeySession, accountsAuthReducer);
addStoreSection(ACTIONS.StoreUserToken, accountsAuthReducer);
addStoreSection(ACTIONS.Caller, accountsAuthReducer);

/** The accounts on this device: to switch to, to remove, and the way to a new one. Also the first page, before sign-in. */
export function AccountsPage({ navigation }: { navigation: AppNavigation }) {
  const [insideApp] = useState(() => SDKAuthProvider.getIsAnyActiveUser() === true);
  const { passwords, isEmpty, setAccountData, loading, data } = useAccounts(navigation, insideApp);
  const [redirectToLaunch, setRedirectToLaunch] = useState(false);
  const [question, ask] = useState<Question>();
  const [overlay, show] = useState<Overlay>();
  const [toastMessage, setToastMessage] = useState('');
  const [press] = useState(oneAtATime);

  useEffect(() => {
    wasLimitReached().then((reached) => reached && ask({ about: 'limit' }));
    if (!insideApp) clearPreviousInstall().then(setRedirectToLaunch);
  }, [insideApp]);

  useForeground(() => {
    if (isEmpty) navigateToScreen(LAUNCHPAGE);
  });

  function navigateToScreen(name: NextPage['route'] | typeof LAUNCHPAGE, switchToRootNav = false) {
    const params = { multiAccount: true, switchToRootNav };
    navigation.reset({ index: 0, routes: [{ name, params }] });
  }

  async function isInternetPresent() {
    const online = await checkInternetConnectivity();
    ask(online ? undefined : { about: 'offline' });
    return online;
  }

  async function onAddAccount() {
    if (!(await isInternetPresent())) return;
    if (data.length >= MAX_ACCOUNT_LIMIT) {
      ask({ about: 'limit' });
      logAllTelemetry(Metrics.MULTI_ACCOUNTS_ACCOUNT_LIMIT_REACHED, TelemetryType.PageView);
    } else if (insideApp) {
      ask({ about: 'adding' });
    } else {
      await onAddAccountCallBack();
    }
  }

  async function onAddAccountCallBack(confirmed = true) {
    ask(undefined);
    if (!confirmed) return;
    try {
      navigateToScreen((await addAccount(insideApp, data.length, show)).route);
    } catch (errorObject) {
      const event = insideApp
        ? ErrorMetrics.MULTI_ACCOUNTS_ADD_ACCOUNT_FAILURE_INSIDE_APP
        : ErrorMetrics.MULTI_ACCOUNTS_ADD_ACCOUNT_FAILURE_OUTSIDE_APP;
      logAllTelemetry(event, TelemetryType.Error, { errorObject });
      show(undefined);
    }
  }

  function onSwitchAccount(userKyrid: string) {
    const account = passwords.find(({ token }) => userIdOf(token) === userKyrid);
    if (!account) return;
    if (insideApp) return ask({ about: 'switching', account });
    return onSwitchAccountCallBack(account, true);
  }

  async function onSwitchAccountCallBack(account: AccountRecord, confirmed: boolean) {
    if (!(await isInternetPresent()) || !confirmed) return;
    const next = await switchAccount(account, insideApp, show).catch(() => show(undefined));
    if (next) navigateToScreen(next.route, next.switchToRootNav);
    else ask({ about: 'refusedKey' });
  }

  async function onRemoveAccountCallBack(userKyrid: string) {
    if (!(await isInternetPresent())) return;
    try {
      const { removed, remainingCount, keyDeletion } = await removeAccount(userKyrid);
      store.dispatch({ type: ACTIONS.StoreUserToken, payload: { userToken: undefined } });
      await setAccountData();
      if (!removed) return;
      postAnalytics(Metrics.MULTI_ACCOUNTS_REMOVE_ACCOUNT, EventType.CLICK_EVENT, {
        numberOfAccounts: remainingCount,
      });
      if (removed.private_key) {
        show('deletingKey');
        // The key's deletion at the service goes on by itself.
        await withTimeout(LOAD_TIMEOUT_MS, keyDeletion);
        show(undefined);
        measureAndEmit(Metrics.MULTI_ACCOUNTS_REMOVE_ACCOUNT, PageVisit);
      }
      const [accountName] = getIDPTokenPart(removed.token.name);
      setToastMessage(t('AccountsPage.removeToast', { accountName }));
    } catch (errorObject) {
      logAllTelemetry(ErrorMetrics.MULTI_ACCOUNTS_REMOVE_ACCOUNT_FAILURE, TelemetryType.Error, {
        errorObject,
      });
    }
  }

  return (
    <AccountsPageView
      navigation={navigation}
      accountPropsData={{ loading, data, insideApp, redirectToLaunch, question, overlay, toastMessage }}
      accountPropsCallBacks={{
        onAddAccount: () => press(onAddAccount),
        onAddAccountCallBack: (confirmed) => press(() => onAddAccountCallBack(confirmed)),
        onSwitchAccount: (userKyrid) => press(() => onSwitchAccount(userKyrid)),
        onSwitchAccountCallBack: (account, confirmed) =>
          press(() => onSwitchAccountCallBack(account, confirmed)),
        onRemoveAccountCallBack: (userKyrid) => press(() => onRemoveAccountCallBack(userKyrid)),
        onToastCallBack: () => setToastMessage(''),
        closeQuestion: () => ask(undefined),
      }}
    />
  );
}

/** Ignores further presses until the first one's action has finished, so that two actions can't race. */
function oneAtATime() {
  let isBusy = false;
  return async (act: () => unknown) => {
    if (isBusy) return;
    isBusy = true;
    try {
      await act();
    } finally {
      isBusy = false;
    }
  };
}

/** Whether the session load has just turned a new user away because the account list is full. Resets the flag. */
async function wasLimitReached(): Promise<boolean> {
  const reached = (await readStored(LocalStorageKey.MaxAccountLimitReached)) === true;
  if (reached) await storeData(LocalStorageKey.MaxAccountLimitReached, false);
  return reached;
}

/** Resets the last user's answers, and deletes accounts left by an earlier install. Returns whether it did the latter. */
async function clearPreviousInstall(): Promise<boolean> {
  await resetAutomaticSignInPrompt();
  if (!(await isFreshInstall())) return false;
  await vault.reset(AUTH_SECURE_STORE).catch((error) => console.error(error));
  postAnalytics(PageVisitMetrics.APP_REINSTALL, EventType.PAGE_VIEW_EVENT, { numberOfAccounts: 0 });
  return true;
}
