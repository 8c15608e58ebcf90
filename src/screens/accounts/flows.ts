import {
  abandonSwitch,
  beginSessionEnd,
  checkForValidKeyApi,
  deactivateKey,
  deleteOldKey,
  deleteUnwantedKeys,
  discardPreviousSession,
  getAccountsWithUnwantedKey,
  isKeyDueForRotation,
  SDKAuthProvider,
  setAuthForSwitch,
} from 'src/auth';
import { ACCOUNTS, ACTIONS, AddAccount, SIGNIN, SIGNOUT, UNPAIR } from 'src/foundation/constants';
import { LocalStorageKey, storeData } from 'src/foundation/storage';
import { store } from 'src/foundation/store';
import type { AccountRecord } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import {
  ErrorMetrics,
  logAllTelemetry,
  Metrics,
  sendLastMetrics,
  TelemetryType,
  UserInfoBasedLoggerClient,
} from 'src/telemetry';

/** The overlay that blocks the page while it is busy. */
export type Overlay = 'deletingKey' | 'signingIn';
type SetOverlay = (overlay?: Overlay) => void;

/** The next route on the launch stack. With `switchToRootNav`, it then opens the session of the loaded key. */
export interface NextPage {
  route: typeof SIGNIN | typeof SIGNOUT | typeof UNPAIR;
  switchToRootNav?: boolean;
}

/** How the current user is signed in when an account switch starts. */
export const ContextType = {
  /** Nobody is signed in. */
  NoContext: 'NoContext',
  /** Through the browser. */
  Pelm: 'Pelm',
  /** With this device's key. */
  API: 'API',
} as const;
export type ContextType = keyof typeof ContextType;

const pageView = (name: string, numberOfAccounts?: number) =>
  logAllTelemetry(name, TelemetryType.PageView, { numberOfAccounts });

/** Deletes the keys that are to be deleted before anybody else signs in. Returns their users' ids. */
async function deleteKeyIfRequired(setOverlay: SetOverlay): Promise<string[]> {
  if (!(await getAccountsWithUnwantedKey()).length) return [];
  setOverlay('deletingKey');
  await sendLastMetrics();
  const users = await deleteUnwantedKeys();
  setOverlay();
  return users;
}

export async function addAccount(
  insideApp: boolean,
  accountCount: number,
  setOverlay: SetOverlay,
): Promise<NextPage> {
  store.dispatch({ type: ACTIONS.Caller, payload: { caller: AddAccount } });
  await deleteKeyIfRequired(setOverlay);
  pageView(Metrics[`MULTI_ACCOUNTS_ADD_ACCOUNT_${insideApp ? 'INSIDE' : 'OUTSIDE'}_APP`], accountCount);
  beginSessionEnd();
  if (insideApp && SDKAuthProvider.getKeySession()) return { route: UNPAIR };
  if (insideApp) await deactivateKey();
  else discardPreviousSession();
  return { route: SIGNOUT };
}

/** Prepares the sign-in as another account. Returns undefined when its key is rejected. */
export async function switchAccount(
  target: AccountRecord,
  insideApp: boolean,
  setOverlay: SetOverlay,
): Promise<NextPage | undefined> {
  await storeData(LocalStorageKey.MaxLimitAccountName, false);
  await storeData(AddAccount, false);
  UserInfoBasedLoggerClient.getInstance().clearUserInfo();
  store.dispatch({ type: ACTIONS.StoreUserToken, payload: { userToken: target.token } });
  store.dispatch({ type: ACTIONS.Caller, payload: { caller: '' } });

  const deleted = await deleteKeyIfRequired(setOverlay);
  const keySession = SDKAuthProvider.getKeySession();
  const from = !insideApp || deleted.length ? 'NoContext' : keySession ? 'API' : 'Pelm';
  const hasKey = target.private_key && !deleted.includes(userIdOf(target.token));
  return hasKey ? switchToAPIKeyAccount(target, from, insideApp, setOverlay) : switchToPelmAccount(from);
}

function switchToPelmAccount(from: ContextType): NextPage {
  if (from === 'NoContext') {
    pageView(Metrics.MULTI_ACCOUNTS_SWITCH_ACCOUNT_TO_PELM_ACCOUNT_OUTSIDE_APP);
    discardPreviousSession();
    return { route: SIGNOUT };
  }
  pageView(Metrics.MULTI_ACCOUNTS_SWITCH_ACCOUNT_PELM_TO_PELM_INSIDE_APP);
  beginSessionEnd();
  return { route: from === 'API' ? UNPAIR : SIGNOUT };
}

/** Keeps "Signing you in." on screen long enough to be read, however quick the key check is. */
const KEY_CHECK_DELAY_MS = 3000;

async function switchToAPIKeyAccount(
  target: AccountRecord,
  from: ContextType,
  insideApp: boolean,
  setOverlay: SetOverlay,
): Promise<NextPage | undefined> {
  if (from === 'NoContext' && isKeyDueForRotation(target)) {
    setOverlay('deletingKey');
    const isUnwanted = await deleteOldKey(ACCOUNTS, target);
    setOverlay();
    if (isUnwanted) return { route: SIGNIN };
  }

  setOverlay('signingIn');
  await new Promise((resolve) => setTimeout(resolve, KEY_CHECK_DELAY_MS));
  const isValid = await checkForValidKeyApi(target);
  if (!isValid) {
    abandonSwitch();
    setOverlay();
    const event =
      ErrorMetrics[
        `MULTI_ACCOUNTS_SWITCH_ACCOUNT_KEYPAIRING_FAILURE_${insideApp ? 'INSIDE' : 'OUTSIDE'}_APP`
      ];
    logAllTelemetry(event, TelemetryType.Error);
    pageView(event);
    return undefined;
  }
  if (insideApp) await sendLastMetrics();
  await setAuthForSwitch(target);
  setOverlay();
  UserInfoBasedLoggerClient.getInstance().updateUserInfo(target.token.tenant, userIdOf(target.token));
  const { route, event } = switchRoutes[from];
  pageView(event);
  return { route, switchToRootNav: true };
}

const switchRoutes = {
  NoContext: { route: UNPAIR, event: Metrics.MULTI_ACCOUNTS_SWITCH_ACCOUNT_TO_API_ACCOUNT_OUTSIDE_APP },
  API: { route: UNPAIR, event: Metrics.MULTI_ACCOUNTS_SWITCH_ACCOUNT_API_TO_API_INSIDE_APP },
  Pelm: { route: SIGNOUT, event: Metrics.MULTI_ACCOUNTS_SWITCH_ACCOUNT_PELM_TO_API_INSIDE_APP },
} as const;
