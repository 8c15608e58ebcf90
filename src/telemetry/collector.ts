/*
 * Posts analytics events, each wrapped in a one-element `events` array, and builds the error event
 * itself. Awaiting postAnalyticsError covers gathering the fields, not the delivery.
 */
import { getActiveRegion } from 'src/foundation/appUtils';
import { appName, BrontideURL } from 'src/foundation/constants';
import { device } from 'src/platform/device';
import { session } from './session';
import { toText } from './toText';

/** The analytics collector's event type codes. */
export enum EventType {
  /**
   * These numbers are sent as `wt.dl`, so renumbering them changes what is reported.
   */
  PAGE_VIEW_EVENT = 0,
  CLICK_EVENT = 1,
  ERROR_EVENT = 2,
}

/** The collector needs no authentication, so this works before sign-in. Failures are ignored. */
export function callFetchToPostBrontide(event: object, headers?: Record<string, string>): void {
  // The catch covers only the request. JSON.stringify runs earlier and throws on a circular event,
  // so callers keep their own try.
  fetch(BrontideURL, {
    method: 'POST',
    headers: { Accept: 'application/json', ...headers },
    body: JSON.stringify({ events: [event] }),
  }).catch(() => {});
}

/** Reports an error and its log record to analytics. */
export async function postAnalyticsError(
  errorObject: object | undefined,
  errorLocation: string,
  record: { tenantName?: string; operateTenantId?: string },
): Promise<void> {
  try {
    const claims = await session.getToken();
    // This text must be JSON, since `wt.stc` parses it back: an error with statusCode 404 yields
    // 404. Without an error both fields hold the string 'undefined'.
    const error = errorObject ? toText({ ...errorObject }) : 'undefined';
    callFetchToPostBrontide({
      'wt.a_nm': appName,
      'wt.dm': await device.model(),
      'wt.err': error,
      'wt.stc': errorObject ? JSON.parse(error).statusCode : 'undefined',
      'wt.dl': EventType.ERROR_EVENT,
      'wt.ets': Math.floor(Date.now() / 1000),
      'wt.ten': record.tenantName,
      'wt.tenId': record.operateTenantId,
      'wt.errLoc': errorLocation,
      'wt.rawps': JSON.stringify(record),
      'wt.userId': claims?.user || claims?.sub,
      'wt.region': getActiveRegion()?.regionName,
    });
  } catch (error) {
    // LoggerClient.error can itself call this function, so reporting the failure there could lead
    // back here.
    console.log('Error in PostAnalytics Error : ', error);
  }
}
