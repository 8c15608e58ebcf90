import { isFlagOn, parseEnvironment } from 'src/foundation/appUtils';
import { SESSION_MAXLIFETIME_MILLISECONDS } from 'src/foundation/constants';
import { hosts } from 'src/foundation/settings';
import { store } from 'src/foundation/store';
import { session } from './session';

const loggingEndPoint = `https://${hosts.telemetry}/v1/tracking-events/`;
const metricsEndPoint = `https://${hosts.telemetry}/v1/metrics/`;
const xConsoleTelemetryOrigin = 'kyr-mobile-app';
const METRICS_BATCH_SIZE = 10;

export interface MetricRecord {
  name: string;
  value?: number;
  /** Milliseconds since the epoch. */
  timestamp: number;
}

export interface LogPayload {
  sessionId: string;
  /** Milliseconds since the epoch. */
  ts: number;
  msg: string;
  logLevel: string;
  /** A JSON-encoded object. */
  event: string;
  origin: string;
  tenantName?: string;
  operateTenantId?: string;
  operateTenantName?: string;
  /** The device's model. */
  environment?: string;
  statusCode?: number;
  requestUrl?: string;
}

/**
 * Posts logs and metrics, fire-and-forget and without retries. Reads the feature flags once, in the
 * constructor.
 */
export class TelemetryClient {
  static sessionId: string | undefined;
  static sessionStartTime: number | undefined;

  readonly env = parseEnvironment();
  readonly enableBatchTelemetry: boolean;
  readonly enableSendErrorToAnalytics: boolean;
  private batchPayload: MetricRecord[] = [];
  /** Settled once every metrics request so far has been answered or has failed. */
  metricsAnswered: Promise<void> = Promise.resolve();

  constructor() {
    const flags = store.getState().FeatureFlags;
    this.enableBatchTelemetry = isFlagOn(flags?.enableBatchTelemetry);
    this.enableSendErrorToAnalytics = isFlagOn(flags?.enableSendErrorToAnalytics);
  }

  /** The id that correlates one visit's telemetry. Using it doesn't extend its lifetime. */
  static async getSessionId(): Promise<string> {
    const { sessionId, sessionStartTime } = TelemetryClient;
    if (sessionId && sessionStartTime && Date.now() - sessionStartTime < SESSION_MAXLIFETIME_MILLISECONDS) {
      return sessionId;
    }
    TelemetryClient.sessionId = TelemetryClient.generateSessionId();
    return TelemetryClient.sessionId;
  }

  static generateSessionId(): string {
    TelemetryClient.sessionStartTime = Date.now();
    return `csid${crypto.randomUUID().slice(4).replaceAll('-', '')}`;
  }

  postLog(record: LogPayload): void {
    post(loggingEndPoint, [record], { 'x-console-telemetry-origin': xConsoleTelemetryOrigin });
  }

  postMetric(records: MetricRecord[] = []): void {
    this.batchPayload.push(...records);
    if (!this.enableBatchTelemetry || this.batchPayload.length >= METRICS_BATCH_SIZE) this.sendMetric();
  }

  /** Sends the whole queue. Keeps it for the next attempt if the request can't be started. */
  sendMetric(): void {
    const request = this.batchPayload.length ? post(metricsEndPoint, this.batchPayload) : undefined;
    if (!request) return;
    this.batchPayload = [];
    this.metricsAnswered = Promise.all([this.metricsAnswered, request]).then(() => {});
  }
}

/**
 * Gets a new fetch function each time, because the user may have changed. Returns undefined if the request can't be
 * started. The promise never rejects.
 */
function post(url: string, records: object[], headers?: Record<string, string>): Promise<void> | undefined {
  try {
    const sent = session.signedFetch()(url, {
      method: 'POST',
      headers: { 'Content-Type': 'application/json', 'hxr-request-id': crypto.randomUUID(), ...headers },
      body: JSON.stringify(records),
    });
    return sent.then(
      () => {},
      () => {},
    );
  } catch (error) {
    console.error(error);
    return undefined;
  }
}
