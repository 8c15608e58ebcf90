import { getErrorStatusCode } from 'src/foundation/appUtils';
import { ErrorMetric, LoadTime, PageVisit } from 'src/foundation/constants';
import { postAnalytics } from './analytics';
import { EventType } from './collector';
import { LoggerClient } from './logger';
import { measureAndEmit } from './metrics';

export { generateUUID, postAnalytics } from './analytics';
export { EventType, postAnalyticsError } from './collector';
export { LoggerClient, LogLevel, UserInfoBasedLoggerClient } from './logger';
export { APITimingMetrics, ErrorMetrics, Metrics, PageVisitMetrics } from './metricNames';
export { MetricsClient, mark, measureAndEmit, purgeMetrics, sendLastMetrics } from './metrics';
export { connectTelemetry } from './session';
export { type LogPayload, type MetricRecord, TelemetryClient } from './telemetryClient';

export const TelemetryType = {
  PageView: 'PageView',
  Error: 'Error',
  Load: 'Load',
} as const;

export interface TelemetryDetails {
  /** For page views: the name in analytics, if it differs from the metric's. */
  analyticsMetricName?: string;
  accountType?: string;
  numberOfAccounts?: number;
  errorObject?: unknown;
  metricStatusCode?: number;
  requestUrl?: string;
  /** For load times: the request id to include in a latency warning. */
  hxrRequestId?: string;
}

/** Reports a page view, error or load time to analytics, metrics and the log, as applicable. Never throws. */
export function logAllTelemetry(
  name: string,
  type: keyof typeof TelemetryType,
  details: TelemetryDetails = {},
): void {
  switch (type) {
    case TelemetryType.PageView: {
      const { analyticsMetricName, accountType, numberOfAccounts } = details;
      postAnalytics(analyticsMetricName || name, EventType.PAGE_VIEW_EVENT, {
        accountType,
        numberOfAccounts,
      });
      measureAndEmit(name, PageVisit);
      break;
    }
    case TelemetryType.Error: {
      const { errorObject, metricStatusCode, requestUrl } = details;
      // Analytics records errors as click events.
      postAnalytics(name, EventType.CLICK_EVENT);
      measureAndEmit(name, ErrorMetric, metricStatusCode, (errorObject as Error | undefined)?.message);
      LoggerClient.getLoggerClient().error(name, errorObject, requestUrl);
      break;
    }
    case TelemetryType.Load:
      sendAPILatencyWarning(name, measureAndEmit(name, LoadTime), details.hxrRequestId ?? '');
  }
}

/** Reports a failed request as an error, with its status code if it has one. */
export function reportFailure(name: string, errorObject: unknown, requestUrl?: string): void {
  const metricStatusCode = getErrorStatusCode(errorObject);
  logAllTelemetry(name, TelemetryType.Error, { metricStatusCode, errorObject, requestUrl });
}

const LATENCY_WARNING_THRESHOLD_MS = 5000;

export function sendAPILatencyWarning(
  name: string,
  milliseconds: number | undefined,
  hxrRequestId: string,
  threshold = LATENCY_WARNING_THRESHOLD_MS,
): void {
  if (milliseconds === undefined || milliseconds < threshold) return;
  LoggerClient.getLoggerClient().warn(
    `${name} has ${milliseconds}ms latency, exceeding ${threshold}ms threshold`,
    { hxrRequestId, statusCode: 200 },
  );
}
