/*
 * Answers metric queries with invented but repeatable series. The handler parses the query,
 * selects resources by id or name within the region, compartment and metric namespace, and takes
 * each one's values from those set on the resource or else from `generate`. It then dates them
 * backwards from the end of the window and leaves out resources without points.
 */
import { createHash } from 'node:crypto';
import type { Handler } from '../cloud';
import { errorResponse } from '../response';
import { inventoryOf, requestedCompartment } from './handlers';
import { type Kind, kinds, nameOf, type Resource, storedBytes } from './kinds';

const MINUTE_MS = 60_000;
const KB = 1024;
const MB = 1024 * KB;

/** The lowest and the highest value of a metric, or how it follows from the resource. */
type Source = [low: number, high: number] | ((resource: Resource) => number);

const databaseMetrics: Record<string, Source> = {
  CpuUtilization: [12, 68],
  StorageUtilization: [78, 82],
  Sessions: [60, 140],
  ExecuteCount: [14_000, 52_000],
  RunningStatements: [1, 14],
  QueuedStatements: [0, 4],
};

/** Several ranges cross 100 or a unit of bytes on purpose: a graph has to put such values on one scale. */
const sources: Record<Kind, Record<string, Source>> = {
  Compute: {
    CPUUtilization: [14, 86],
    MemoryUtilization: [48, 66],
    DiskIopsWritten: [60, 140],
    DiskIopsRead: [10, 70],
    DiskBytesRead: [200 * KB, 3 * MB],
    DiskBytesWritten: [2 * MB, 24 * MB],
    NetworksBytesIn: [90 * KB, 700 * KB],
    NetworksBytesOut: [4 * MB, 38 * MB],
  },
  BlockVolume: {
    VolumeReadThroughput: [6 * MB, 48 * MB],
    VolumeWriteThroughput: [300 * KB, 9 * MB],
    VolumeReadOps: [60, 140],
    VolumeWriteOps: [20, 90],
  },
  LoadBalancer: {
    ActiveConnections: [60, 140],
    HttpRequests: [2_000, 19_000],
    ActiveSSLConnections: [40, 95],
    BytesReceived: [3 * MB, 21 * MB],
    BytesSent: [40 * MB, 310 * MB],
    AcceptedConnections: [300, 1_800],
    HandledConnections: [300, 1_800],
    FailedSSLHandshake: [0, 6],
    AcceptedSSLHandshake: [250, 1_500],
    FailedSSLClientCertVerify: [0, 2],
  },
  ObjectStorage: {
    // Computed at query time from the current contents, so past points show today's figure too.
    ObjectCount: ({ contents }) => contents.objects.length,
    StoredBytes: ({ contents }) => storedBytes(contents),
  },
  VDW: databaseMetrics,
  VTP: databaseMetrics,
};

/** Values that look like a real load, and are the same on every run for one resource and metric. */
function generate(resource: Resource, metric: string, count: number): number[] {
  // An unknown metric gives no values, which ends as a missing series and not as an error.
  const source = new Map(Object.entries(sources[resource.kind])).get(metric);
  if (!source) return [];
  if (typeof source === 'function') return Array(count).fill(source(resource));
  const [low, high] = source;
  // One byte of the hash, 0 to 255, shifts the curve, so that resources and metrics differ from
  // each other but not between runs.
  const phase = createHash('md5').update(`${resource.record.id} ${metric}`).digest().readUInt8();
  return Array.from({ length: count }, (_, index) => {
    // The three weights add up to 1, which keeps the wave between -1 and 1 and the result within
    // the range. For [14, 86], a wave of 0 gives 50 and one of 0.5 gives 68.
    const wave =
      0.6 * Math.sin(phase + index / 7) +
      0.28 * Math.sin(2 * phase + index / 2.3) +
      0.12 * Math.sin(index * 1.3);
    return Math.round(low + ((high - low) * (wave + 1)) / 2);
  });
}

/** `Metric[1m]{resourceId = ID}.mean()` or `Metric[60m]{resourceDisplayName = "NAME"}.sum()` */
const QUERY =
  /^(?<metric>\w+)\[(?<minutes>[1-9]\d*)m\]\{(?:resourceId = (?<id>[\w.-]+)|resourceDisplayName = "(?<name>(?:[^"\\]|\\.)*)")\}\.(?:mean|sum|rate|min|max)\(\)$/;

/** One series for each resource that the query selects, with a point for each interval of the time window. */
export const summarizeMetricsData: Handler = (request, cloud) => {
  const compartmentId = requestedCompartment(request, cloud);
  const { namespace, query, startTime, endTime } = JSON.parse(request.text);
  const { metric, minutes, id, name } = QUERY.exec(query)?.groups ?? {};
  if (!metric) throw errorResponse(400, 'InvalidParameter', 'The query is malformed');
  const end = Date.parse(endTime);
  const interval = Number(minutes) * MINUTE_MS;
  // An hour at `[1m]` makes 60 points, at `[60m]` one.
  const count = Math.round((end - Date.parse(startTime)) / interval);
  // Written as a negation so that NaN, from a missing or unreadable date, is refused along with a
  // negative count.
  if (!(count >= 0)) throw errorResponse(400, 'InvalidParameter', 'The time window is malformed');
  const unescapedName = name?.replace(/\\(.)/g, '$1');

  return inventoryOf(request, cloud)
    .inRegion(request.params.region)
    .filter(
      (resource) =>
        (id ? resource.record.id === id : nameOf(resource) === unescapedName) &&
        resource.record.compartmentId === compartmentId &&
        kinds[resource.kind].metricNamespace === namespace,
    )
    .flatMap((resource) => {
      // An empty list set on purpose is kept, since `??` falls back to generated values only when
      // nothing was set.
      const given = resource.metrics[metric];
      const values = given ?? generate(resource, metric, count);
      // Set values are shown up to the end even if the resource is stopped. `stoppedAt` is 0 for a
      // resource added as stopped, and `??` keeps that 0, so none of its generated points remain.
      const reportsUntil = given ? end : (resource.stoppedAt ?? end);
      // The last value falls on the end itself: two values at one minute are dated a minute before
      // the end and at the end.
      const aggregatedDatapoints = values
        .map((value, index) => ({ timestamp: new Date(end - (values.length - 1 - index) * interval), value }))
        .filter(({ timestamp }) => timestamp.getTime() <= reportsUntil);
      const dimensions = { resourceId: resource.record.id, resourceDisplayName: nameOf(resource) };
      return aggregatedDatapoints.length
        ? [{ namespace, compartmentId, name: metric, dimensions, aggregatedDatapoints }]
        : [];
    });
};
