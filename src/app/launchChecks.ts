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

export interface LaunchCheckResults {
  /** More than one account is stored, so the app opens on the accounts page. */
  showAccountsPage?: boolean;
  /** This version is no longer supported. */
  updateRequired?: boolean;
}

/** How long a dead connection may delay the first screen. */
const CONFIG_TIMEOUT_MS = 5000;
const CONFIG_FETCH_ATTEMPTS = 3;

/**
 * Runs the checks that precede the first screen, in order. A failing step is logged and never blocks the
 * launch.
 */
export async function runLaunchChecks(onResult: (results: LaunchCheckResults) => void): Promise<void> {
  // Start both requests now, or a slow connection would delay the first screen twice.
  const versions = fetchDocument(supportedVersionsURL);
  const flags = fetchDocument(FeatureFlagsURL);

  await runStep(shouldClearKeyStoreOnNewInstall);
  await runStep(markSessionClosed);
  await runStep(async () => onResult({ showAccountsPage: await hasMultipleAccounts() }));
  await runStep(() => {
    addStoreSection(ACTIONS.Caller, accountsAuthReducer);
    store.dispatch({ type: ACTIONS.Caller, payload: { caller: '' } });
    store.dispatch({ type: ACTIONS.StoreUserToken, payload: {} });
  });
  await runStep(async () => {
    const text = await versions;
    if (text) onResult({ updateRequired: isUnsupported(JSON.parse(text)) });
  });
  await runStep(() => addStoreSection(FeatureFlags, featureFlagsReducer));
  await runStep(async () => {
    const text = await flags;
    if (text) addFeatureFlags(text);
  });
}

async function runStep(step: () => unknown): Promise<void> {
  try {
    await step();
  } catch (error) {
    console.error('A launch check failed.', error);
  }
}

/**
 * The secure store survives an uninstall. If the licence has not been accepted on this install, any stored
 * accounts are left over from an earlier one.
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
    }, CONFIG_TIMEOUT_MS);
  });
  try {
    const text = fetch_retry(url, { method: 'GET', signal: request.signal }, CONFIG_FETCH_ATTEMPTS);
    return await Promise.race([text, deadline]);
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
    // Also log to the console, because the remote log drops records before sign-in.
    console.error('Error in parsing feature flags', error);
    LoggerClient.getLoggerClient().error(`Error in parsing feature flags - ${(error as Error).message}`);
  }
}
