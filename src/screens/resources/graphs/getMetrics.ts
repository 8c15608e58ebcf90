import { type CreateClient, requireList } from 'src/data';
import { byteUnits, retryRequestUpdate } from 'src/foundation/appUtils';
import { LoadTime } from 'src/foundation/constants';
import { kyrSdkIndex } from 'src/sdk';
import { mark, measureAndEmit } from 'src/telemetry';

interface Datapoint {
  timestamp: string | Date;
  value: number;
}

/** A point of a graph. */
export interface GraphPoint {
  x: Date;
  y: number;
}

export const TIME_RANGE_S = 3600;

/**
 * One metric of the last hour, as points in the order of their time, with what the axis's title says of their scale.
 * Fails with the service's error.
 */
export async function getMetrics(
  createClient: CreateClient,
  namespace: string,
  query: string,
  compartmentId: string,
  regionId: string,
  bytes = false,
): Promise<[series: GraphPoint[], unitLabel: string]> {
  const { client } = createClient(kyrSdkIndex.monitoring.MonitoringClient, regionId);
  const metric = `GRAPH_API_${namespace}_${query.split('[')[0]}`;
  const endTime = new Date();
  const startTime = new Date(endTime.getTime() - TIME_RANGE_S * 1000);

  mark(metric);
  const { items } = await client.summarizeMetricsData({
    compartmentId,
    summarizeMetricsDataDetails: { namespace, query, startTime, endTime },
    retryConfiguration: retryRequestUpdate(),
  });
  if (items.length) measureAndEmit(metric, LoadTime);

  const datapoints = requireList<{ aggregatedDatapoints?: unknown }>(items).flatMap((stream) =>
    requireList<Datapoint>(stream.aggregatedDatapoints ?? []),
  );
  const { scale, label } = commonScale(
    datapoints.map(({ value }) => value),
    bytes ? byteScales : numberScales,
  );
  const sums = new Map<number, number>();
  for (const { timestamp, value } of datapoints) {
    const time = new Date(timestamp).getTime();
    sums.set(time, (sums.get(time) ?? 0) + scale(value));
  }
  const inOrder = [...sums].sort(([first], [second]) => first - second);
  return [formatMonitorData(inOrder.map(([time, value]) => ({ timestamp: new Date(time), value }))), label];
}

interface Scale {
  /** The smallest magnitude for which this scale is meant. */
  from: number;
  divisor: number;
  label: string;
  /** How a value is written when all values have this scale. */
  round(scaled: number): number;
}

const unchanged = (value: number) => value;
const toWhole = (value: number) => Math.sign(value) * Math.round(Math.abs(value));

/** From the smallest to the largest, like `byteScales`. */
const numberScales: Scale[] = [
  { from: 0, divisor: 1, label: '', round: unchanged },
  { from: 100, divisor: 100, label: ' (Hundreds)', round: toWhole },
  { from: 1000, divisor: 1000, label: ' (Thousands)', round: toWhole },
  { from: 100_000, divisor: 100_000, label: ' (100K)', round: toWhole },
  { from: 1_000_000, divisor: 1_000_000, label: ' (Millions)', round: toWhole },
];

const byteScales: Scale[] = byteUnits.map((unit, power) => ({
  from: power && 1024 ** power,
  divisor: 1024 ** power,
  label: power ? ` (${unit})` : '',
  round: power ? (scaled) => Number(scaled.toFixed(1)) : unchanged,
}));

const indexFor = (value: number, scales: Scale[]) =>
  scales.findLastIndex(({ from }) => Math.abs(value) >= from);

/**
 * One scale for a whole graph. Values of different sizes share that of the largest, or the next smaller one where the
 * largest would be below 10 and the others would all look the same.
 */
function commonScale(values: number[], scales: Scale[]): { scale(value: number): number; label: string } {
  const used = new Set(values.map((value) => indexFor(value, scales)));
  const largest = Math.max(0, ...used);
  const { divisor, label, round } = scales[largest] as Scale;
  if (used.size < 2) return { scale: (value) => round(value / divisor), label };
  const highest = Math.max(...values.map(Math.abs));
  const shared = (highest / divisor < 10 ? scales[largest - 1] : scales[largest]) as Scale;
  return { scale: (value) => value / shared.divisor, label: shared.label };
}

/** A number in the scale that suits it, with the scale's label: 1500 gives 2 and " (Thousands)". */
export function graphNumberFormatter(value: number): [scaled: number, label: string] {
  const { scale, label } = commonScale([value], numberScales);
  return [scale(value), label];
}

/** The points of a graph: whole numbers, and only those of the last hour. */
export function formatMonitorData(datapoints: Datapoint[]): GraphPoint[] {
  const now = Math.round(Date.now() / 1000);
  return datapoints
    .map(({ timestamp, value }) => ({ x: new Date(timestamp), y: Math.round(value) || 0 }))
    .filter(({ x }) => now - Math.round(x.getTime() / 1000) < TIME_RANGE_S);
}
