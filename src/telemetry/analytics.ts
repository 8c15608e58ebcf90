/*
 * Gathers app, device and session details into one flat event and hands it to
 * callFetchToPostBrontide. That call is not awaited, so postAnalytics resolves once the event is
 * handed over, not when it is delivered.
 */
import { Platform } from 'react-native';
import { getActiveRegion, parseEnvironment } from 'src/foundation/appUtils';
import { appId, appName } from 'src/foundation/constants';
import { packageManifest } from 'src/foundation/settings';
import { readStored, storeData } from 'src/foundation/storage';
import { device } from 'src/platform/device';
import { callFetchToPostBrontide, type EventType } from './collector';
import { LoggerClient } from './logger';
import { session } from './session';
import { TelemetryClient } from './telemetryClient';

export function generateUUID(): string {
  return crypto.randomUUID();
}

/** This installation's id, created with its first event. */
async function installationId(): Promise<string | undefined> {
  if (!(await readStored(appId))) await storeData(appId, generateUUID());
  return readStored(appId);
}

/** Reports a page view or a click. Works before sign-in too. */
export async function postAnalytics(
  name: string,
  type: EventType,
  { accountType, numberOfAccounts }: { accountType?: string; numberOfAccounts?: number } = {},
): Promise<void> {
  // Both posts come after the lookups, so one failed lookup drops the whole event and ends in the
  // log.
  try {
    const claims = await session.getToken();
    const environment = parseEnvironment().enableAnalytics?.toLowerCase();
    // Without claims the user and tenancy fields are undefined, and JSON.stringify leaves such
    // keys out. `wt.ets` is in whole seconds: 1700000000123 ms becomes 1700000000.
    const event = {
      'wt.a_nm': appName,
      'wt.dm': await device.model(),
      'wt.sys': name,
      'wt.dl': type,
      'wt.ets': Math.floor(Date.now() / 1000),
      'wt.co_f': await TelemetryClient.getSessionId(),
      'wt.av': packageManifest.version,
      'wt.p_pid': await installationId(),
      'wt.mos': Platform.OS,
      'wt.mosv': Platform.Version,
      'wt.atype': accountType,
      'wt.envp': environment !== 'prod',
      'wt.acc': numberOfAccounts,
      'wt.isKey': session.getKeySession() ? 1 : 0,
      'wt.userId': claims?.user || claims?.sub,
      'wt.tenId': claims?.tenant,
      'wt.region': getActiveRegion()?.regionName,
    };
    const headers = { 'content-type': 'text/plain;charset=UTF-8' };
    callFetchToPostBrontide(event, headers);
    // 'all' reports twice: the first copy has `wt.envp` true because 'all' is not 'prod', the
    // second has false, as 'prod' would send. An unset flag gives one event with true.
    if (environment === 'all') callFetchToPostBrontide({ ...event, 'wt.envp': false }, headers);
  } catch (error) {
    LoggerClient.getLoggerClient().error(`${(error as Error)?.message}Post Analytics`, error);
  }
}
