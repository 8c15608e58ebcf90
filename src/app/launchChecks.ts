import { Platform } from 'react-native';
import { hasMultipleAccounts, markSessionClosed } from 'src/auth';
import { fetch_retry } from 'src/foundation/appUtils';
import {
  ACTIONS,
  AUTH_SECURE_STORE,
  androidUnsupportedVersions,
  EulaAccepted,
  FeatureFlags,
  FeatureFlagsURL,
  IOS,
  iosUnsupportedVersions,
  supportedVersionsURL,
} from 'src/foundation/constants';
import { accountsAuthReducer, featureFlagsReducer } from 'src/foundation/reducers';
import { packageManifest } from 'src/foundation/settings';
import { isNeverSet } from 'src/foundation/storage';
import { addStoreSection, store } from 'src/foundation/store';
import type { FeatureFlagsDocument, UnsupportedVersionsDocument } from 'src/foundation/types';
import { vault } from 'src/platform/vault';
import { LoggerClient, UserInfoBasedLoggerClient } from 'src/telemetry';

export interface LaunchFindings {
  /** More than one account is stored: the app opens on their list. */
  showAccountsPage?: boolean;
  /** This version may not be used any longer. */
  updateRequired?: boolean;
}

/** A dead connection may hold up the first page for as long. */
const documentDeadline = 5000;

/**
 * What is settled before the first page, one after the other. Whatever a step runs into, the next ones follow: the
 * first page always comes.
 */
export async function runLaunchChecks(tell: (findings: LaunchFindings) => void): Promise<void> {
  // Asked for at once, or a slow connection would hold up the first page twice.
  const versions = fetchDocument(supportedVersionsURL);
  const flags = fetchDocument(FeatureFlagsURL);

  await attempt(shouldClearKeyStoreOnNewInstall);
  await attempt(markSessionClosed);
  await attempt(async () => tell({ showAccountsPage: await hasMultipleAccounts() }));
  await attempt(() => {
    addStoreSection(ACTIONS.Caller, accountsAuthReducer);
    store.dispatch({ type: ACTIONS.Caller, payload: { caller: '' } });
    store.dispatch({ type: ACTIONS.StoreUserToken, payload: {} });
  });
  await attempt(async () => {
    const text = await versions;
    if (text) tell({ updateRequired: isUnsupported(JSON.parse(text)) });
  });
  await attempt(() => addStoreSection(FeatureFlags, featureFlagsReducer));
  await attempt(async () => {
    const text = await flags;
    if (text) addFeatureFlags(text);
  });
}

async function attempt(step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    console.error('A launch check failed.', error);
  }
}

/**
 * The secure store outlives an uninstalled app. Whoever has not accepted the licence on this install starts without
 * the accounts of the earlier one.
 */
async function shouldClearKeyStoreOnNewInstall(): Promise<void> {
  if (await isNeverSet(EulaAccepted)) await vault.reset(AUTH_SECURE_STORE);
}

async function fetchDocument(url: string): Promise<string | undefined> {
  const request = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const deadline = new Promise<undefined>((resolve) => {
    timer = setTimeout(() => {
      resolve(undefined);
      request.abort();
    }, documentDeadline);
  });
  try {
    return await Promise.race([fetch_retry(url, { method: 'GET', signal: request.signal }, 3), deadline]);
  } catch (error) {
    console.error('A launch check failed.', error);
  } finally {
    clearTimeout(timer);
  }
}

function isUnsupported(document: UnsupportedVersionsDocument): boolean {
  const versions = document[Platform.OS === IOS ? iosUnsupportedVersions : androidUnsupportedVersions];
  return Array.isArray(versions) && versions.includes(packageManifest.version);
}

function addFeatureFlags(text: string): void {
  try {
    const featureFlags: FeatureFlagsDocument = JSON.parse(text);
    UserInfoBasedLoggerClient.getInstance(
      featureFlags.enableExtraLoggingTenantKyrids,
      featureFlags.enableExtraLoggingUserKyrids,
    );
    store.dispatch({ type: ACTIONS.AddFeatureFlags, payload: { featureFlags } });
  } catch (error) {
    // Before sign-in the remote log may refuse the record.
    console.error('Error in parsing feature flags', error);
    LoggerClient.getLoggerClient().error(`Error in parsing feature flags - ${(error as Error).message}`);
  }
}
