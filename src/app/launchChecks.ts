import { Platform } from 'react-native';
import { hasMultipleAccounts, markSessionClosed } from 'src/auth';
import { fetch_retry, withTimeout } from 'src/foundation/appUtils';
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

/** How long a slow connection may delay the first screen. */
const CONFIG_TIMEOUT_MS = 5000;
const CONFIG_FETCH_ATTEMPTS = 3;

/** What to do with each configuration document that has not arrived yet, by its URL. */
const missingDocuments = new Map<string, (text: string) => void>();

/**
 * Runs the checks that precede the first screen, in order. A failing step is logged and never blocks the
 * launch. Configuration documents that arrive later still count.
 */
export async function runLaunchChecks(onResult: (results: LaunchCheckResults) => void): Promise<void> {
  addStoreSection(FeatureFlags, featureFlagsReducer);
  missingDocuments.set(FeatureFlagsURL, addFeatureFlags);
  missingDocuments.set(supportedVersionsURL, (text) =>
    onResult({ updateRequired: isUnsupported(JSON.parse(text)) }),
  );
  // Start now, to use the time that the other checks take.
  const documents = withTimeout(CONFIG_TIMEOUT_MS, loadMissingDocuments());

  await runStep(shouldClearKeyStoreOnNewInstall);
  await runStep(markSessionClosed);
  await runStep(async () => onResult({ showAccountsPage: await hasMultipleAccounts() }));
  await runStep(() => {
    addStoreSection(ACTIONS.Caller, accountsAuthReducer);
    store.dispatch({ type: ACTIONS.Caller, payload: { caller: '' } });
    store.dispatch({ type: ACTIONS.StoreUserToken, payload: {} });
  });
  await documents;
}

/** A session that opens without some of the documents asks for them again. Never rejects. */
export async function loadMissingDocuments(): Promise<void> {
  await Promise.all([...missingDocuments.keys()].map((url) => runStep(() => loadDocument(url))));
}

async function loadDocument(url: string): Promise<void> {
  const text = await fetch_retry(url, { method: 'GET' }, CONFIG_FETCH_ATTEMPTS);
  if (!text) return;
  missingDocuments.get(url)?.(text);
  missingDocuments.delete(url);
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
    LoggerClient.getLoggerClient().error(`Error in parsing feature flags - ${(error as Error).message}`);
    throw error;
  }
}
