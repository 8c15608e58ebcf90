import { isFlagOn, withTimeout } from 'src/foundation/appUtils';
import { ErrorMetric, PageVisit } from 'src/foundation/constants';
import { store } from 'src/foundation/store';
import { TelemetryClient } from './telemetryClient';

interface MetricMarker {
  timestamp: number;
  /** 1 when the first measure is to be posted as a first paint. Lowered by one at every measure. */
  postDataAtZero: number;
}

/** Times pages and service calls, and counts errors and visits. */
export class MetricsClient {
  private static instance: MetricsClient | undefined;

  private readonly markers = new Map<string, MetricMarker>();
  private readonly telemetryClient = new TelemetryClient();
  private readonly flags = store.getState().FeatureFlags ?? {};

  /** Created on first use, with the feature flags of that moment. */
  static getInstance(): MetricsClient {
    MetricsClient.instance ??= new MetricsClient();
    return MetricsClient.instance;
  }

  /** A resource's details page paints once before its data has arrived. */
  getNumberOfRenders(name: string): number {
    return name.includes('DETAILS') && !name.includes('ALARMS') && !name.includes('API') ? 1 : 0;
  }

  mark(name: string): void {
    this.markers.set(name, { timestamp: Date.now(), postDataAtZero: this.getNumberOfRenders(name) });
  }

  clearMark(name: string): void {
    this.markers.delete(name);
  }

  /** The milliseconds since `mark` and the number of paints still expected. Undefined without a mark. */
  measure(name: string): [milliseconds: number, count: number] | undefined {
    const marker = this.markers.get(name);
    if (!marker) return undefined;
    marker.postDataAtZero -= 1;
    return [Date.now() - marker.timestamp, marker.postDataAtZero];
  }

  /** Posts only the first paint and the complete paint, since a screen may measure again without a new mark. */
  emitOnce(name: string, milliseconds: number, count: number): void {
    if (count === 0) this.sendMetric(`${name}_FirstPaint`, milliseconds);
    if (count === -1) this.sendMetric(name, milliseconds);
  }

  emitError(name: string, status?: number, message?: string): void {
    this.sendMetric(this.errorPrefix(name, status, message) + name, 1);
  }

  emitPageVisit(name: string): void {
    this.sendMetric(name, 1);
  }

  purgeMetricsQueue(): Promise<void> {
    if (this.telemetryClient.enableBatchTelemetry) this.telemetryClient.sendMetric();
    return this.telemetryClient.metricsAnswered;
  }

  private errorPrefix(name: string, status?: number, message?: string): string {
    if (!status) return '';
    const rerouted = message && this.flags.rerouteErrorsBasedOnMsg?.[message];
    if (Array.isArray(rerouted) && rerouted.includes(name)) return 'NO_OP_';
    if (status === 429) return '429_';
    if (status >= 500) return '5XX_';
    return status >= 400 ? '4XX_' : '';
  }

  sendMetric(name: string, value: number, timestamp = Date.now()): void {
    const environment = this.telemetryClient.env.enableMetrics?.toLowerCase();
    const names = {
      prod: [name],
      dev: [`${name}_dev`],
      all: isFlagOn(this.flags.enableDevBrowserstackTelemetry) ? [name, `${name}_dev`] : [name],
    }[environment as string];
    for (const taggedName of names ?? []) {
      this.telemetryClient.postMetric([{ name: taggedName, value, timestamp }]);
    }
  }
}

/** Starts or restarts the timer with this name. */
export function mark(name: string): void {
  MetricsClient.getInstance().mark(name);
}

/**
 * Emits an error or page visit as a count of 1 and returns -1. Otherwise emits and returns the milliseconds
 * since `mark`, or returns undefined without a mark.
 */
export function measureAndEmit(
  name: string,
  kind?: string,
  status?: number,
  message?: string,
): number | undefined {
  const metrics = MetricsClient.getInstance();
  if (kind === ErrorMetric) metrics.emitError(name, status, message);
  else if (kind === PageVisit) metrics.emitPageVisit(name);
  else {
    const measured = metrics.measure(name);
    if (measured) metrics.emitOnce(name, ...measured);
    return measured?.[0];
  }
  return -1;
}

/** Sends queued metrics at once. */
export function purgeMetrics(): void {
  MetricsClient.getInstance().purgeMetricsQueue();
}

const LAST_METRICS_TIMEOUT_MS = 2000;

/** Sends queued metrics and waits until they have arrived. Await it before the credentials that sign them are deleted. */
export async function sendLastMetrics(): Promise<void> {
  await withTimeout(LAST_METRICS_TIMEOUT_MS, MetricsClient.getInstance().purgeMetricsQueue());
}
