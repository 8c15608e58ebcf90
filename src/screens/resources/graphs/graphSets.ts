import { GRAPHNAMESPACES } from 'src/foundation/constants';
import type { PlainTextKey } from 'src/foundation/i18n';
import type { Resource } from '../records';

interface Graph {
  title: PlainTextKey;
  metric: string;
  statistic: 'mean' | 'sum' | 'rate';
  /** The title of the value axis. Bytes are also scaled as bytes. */
  unit: 'percent' | 'count' | 'operations' | 'bytes';
}

export interface GraphSet {
  namespace: string;
  /** The interval and the dimension filter of the metric query. */
  select(resource: Resource): string;
  graphs: Graph[];
}

const byId = ({ id }: Resource) => `[1m]{resourceId = ${id}}`;

const byName = ({ name = '' }: Resource) =>
  `[60m]{resourceDisplayName = "${name.replace(/["\\]/g, '\\$&')}"}`;

export const metricQuery = ({ select }: GraphSet, { metric, statistic }: Graph, resource: Resource) =>
  `${metric}${select(resource)}.${statistic}()`;

export const graphSets = {
  VantorDatabase: {
    namespace: GRAPHNAMESPACES.VantorDatabase,
    select: byId,
    graphs: [
      { title: 'VDB.cpuUtilization', metric: 'CpuUtilization', statistic: 'mean', unit: 'percent' },
      { title: 'VDB.storageUtilization', metric: 'StorageUtilization', statistic: 'mean', unit: 'percent' },
      { title: 'VDB.session', metric: 'Sessions', statistic: 'sum', unit: 'count' },
      { title: 'VDB.executeCount', metric: 'ExecuteCount', statistic: 'sum', unit: 'count' },
      { title: 'VDB.runningStatements', metric: 'RunningStatements', statistic: 'mean', unit: 'count' },
      { title: 'VDB.queuedStatements', metric: 'QueuedStatements', statistic: 'sum', unit: 'count' },
    ],
  },
  BlockStorage: {
    namespace: GRAPHNAMESPACES.BlockStorage,
    select: byId,
    graphs: [
      {
        title: 'BlockStorage.volumeReadThroughput',
        metric: 'VolumeReadThroughput',
        statistic: 'mean',
        unit: 'bytes',
      },
      {
        title: 'BlockStorage.volumeWriteThroughput',
        metric: 'VolumeWriteThroughput',
        statistic: 'mean',
        unit: 'bytes',
      },
      { title: 'BlockStorage.volumeReadOps', metric: 'VolumeReadOps', statistic: 'mean', unit: 'operations' },
      {
        title: 'BlockStorage.volumeWriteOps',
        metric: 'VolumeWriteOps',
        statistic: 'mean',
        unit: 'operations',
      },
    ],
  },
  Compute: {
    namespace: GRAPHNAMESPACES.Compute,
    select: byId,
    graphs: [
      { title: 'Compute.cpuUtilization', metric: 'CPUUtilization', statistic: 'mean', unit: 'percent' },
      { title: 'Compute.memoryUtilization', metric: 'MemoryUtilization', statistic: 'mean', unit: 'percent' },
      { title: 'Compute.diskWriteIops', metric: 'DiskIopsWritten', statistic: 'rate', unit: 'operations' },
      { title: 'Compute.diskReadIops', metric: 'DiskIopsRead', statistic: 'rate', unit: 'operations' },
      { title: 'Compute.diskBytesRead', metric: 'DiskBytesRead', statistic: 'rate', unit: 'bytes' },
      { title: 'Compute.diskBytesWrite', metric: 'DiskBytesWritten', statistic: 'rate', unit: 'bytes' },
      { title: 'Compute.networkBytesIn', metric: 'NetworksBytesIn', statistic: 'rate', unit: 'bytes' },
      { title: 'Compute.networkBytesOut', metric: 'NetworksBytesOut', statistic: 'rate', unit: 'bytes' },
    ],
  },
  LoadBalancer: {
    namespace: GRAPHNAMESPACES.LoadBalancer,
    select: byId,
    graphs: [
      {
        title: 'LoadBalancer.activeConnections',
        metric: 'ActiveConnections',
        statistic: 'mean',
        unit: 'count',
      },
      { title: 'LoadBalancer.inboundRequests', metric: 'HttpRequests', statistic: 'mean', unit: 'count' },
      { title: 'LoadBalancer.activeSSL', metric: 'ActiveSSLConnections', statistic: 'mean', unit: 'count' },
      { title: 'LoadBalancer.bytesReceived', metric: 'BytesReceived', statistic: 'mean', unit: 'bytes' },
      { title: 'LoadBalancer.bytesSent', metric: 'BytesSent', statistic: 'mean', unit: 'bytes' },
      {
        title: 'LoadBalancer.acceptedConnections',
        metric: 'AcceptedConnections',
        statistic: 'mean',
        unit: 'count',
      },
      {
        title: 'LoadBalancer.handledConnections',
        metric: 'HandledConnections',
        statistic: 'mean',
        unit: 'count',
      },
      { title: 'LoadBalancer.failedSSL', metric: 'FailedSSLHandshake', statistic: 'mean', unit: 'count' },
      { title: 'LoadBalancer.acceptedSSL', metric: 'AcceptedSSLHandshake', statistic: 'mean', unit: 'count' },
      {
        title: 'LoadBalancer.failedSSLVerify',
        metric: 'FailedSSLClientCertVerify',
        statistic: 'sum',
        unit: 'count',
      },
    ],
  },
  ObjectStorage: {
    namespace: GRAPHNAMESPACES.ObjectStorage,
    select: byName,
    graphs: [
      { title: 'ObjectStorage.objectCount', metric: 'ObjectCount', statistic: 'sum', unit: 'count' },
      { title: 'ObjectStorage.storedBytes', metric: 'StoredBytes', statistic: 'sum', unit: 'bytes' },
    ],
  },
} satisfies Record<keyof typeof GRAPHNAMESPACES, GraphSet>;
