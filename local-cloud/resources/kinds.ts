/** The six kinds of resource, and the record that each one's service returns. */

interface CommonFields {
  id: string;
  compartmentId: string;
  timeCreated: string;
  /** A bucket has neither a display name nor a lifecycle state. */
  displayName?: string;
  lifecycleState?: string;
  systemTags?: Record<string, Record<string, string>>;
}

interface Database {
  dbWorkload: 'DW' | 'OLTP';
  cpuCoreCount?: number;
  dataStorageSizeInTBs?: number;
  licenseModel?: string;
  dbVersion?: string;
}

interface OwnFields {
  Compute: {
    availabilityDomain: string;
    faultDomain?: string;
    launchMode?: string;
    shape?: string;
    shapeConfig?: { memoryInGBs: number; kcpus: number; networkingBandwidthInGbps: number };
  };
  BlockVolume: {
    availabilityDomain: string;
    sizeInGBs?: number;
    vpusPerGB?: number;
    isHydrated?: boolean;
    volumeGroupId?: string | null;
  };
  ObjectStorage: {
    name: string;
    namespace: string;
    etag: string;
    publicAccessType?: string;
    storageTier?: string;
    versioning?: string;
  };
  LoadBalancer: {
    isPrivate?: boolean;
    shapeName?: string;
    ipAddresses?: { ipAddress: string }[];
    subnetIds?: string[];
  };
  VDW: Database;
  VTP: Database;
}

export type Kind = keyof OwnFields;
export type RecordOf<K extends Kind> = CommonFields & OwnFields[K];

export interface Vnic {
  id: string;
  isPrimary: boolean;
  privateIp?: string;
  publicIp?: string;
}

export interface BucketContents {
  objects: { name: string; size: number }[];
  /** What the service still counts, if its count is late. */
  lateCount?: number;
  preauthenticatedRequests: number;
  multipartUploads: number;
  replicationPolicies: number;
}

export const storedBytes = ({ objects }: BucketContents) => objects.reduce((sum, { size }) => sum + size, 0);

export interface Resource<K extends Kind = Kind> {
  readonly kind: K;
  readonly region: string;
  /** What the service returns. */
  readonly record: RecordOf<K>;
  /** Only instances have any. */
  vnics: Vnic[];
  /** Only buckets have any. */
  contents: BucketContents;
  /** By metric name, oldest value first. These replace the generated values. */
  metrics: Record<string, number[]>;
  /** A resource reports no metrics from the time it stopped. */
  stoppedAt?: number;
}

export const nameOf = ({ record }: Resource) => ('name' in record ? record.name : record.displayName);

/** What a new resource's default fields are made from. */
interface Origin {
  name?: string;
  namespace: string;
  region: string;
  /** Unique within the tenancy. */
  serial: number;
}

interface KindRow<Fields> {
  /** The kind's name in search results; in lower case it is part of every id. */
  searchType: string;
  metricNamespace: string;
  defaults(origin: Origin): Fields & Partial<CommonFields>;
}

const availabilityDomain = ({ region, serial }: Origin) =>
  `Abcd:${region.split('-')[1]?.toUpperCase()}-AD-${(serial % 3) + 1}`;

/** From a range that is reserved for documentation. */
export const publicIp = (serial: number) => `203.0.113.${(serial % 250) + 2}`;
export const privateIp = (serial: number) => `10.0.${Math.floor(serial / 250)}.${(serial % 250) + 2}`;

const database = (dbWorkload: Database['dbWorkload']): KindRow<Database> => ({
  searchType: 'VantorDatabase',
  metricNamespace: 'kyr_vantor_database',
  defaults: ({ name }) => ({
    displayName: name,
    lifecycleState: 'AVAILABLE',
    dbWorkload,
    cpuCoreCount: 2,
    dataStorageSizeInTBs: 1,
    licenseModel: 'LICENSE_INCLUDED',
    dbVersion: '14.2',
  }),
});

export const kinds: { [K in Kind]: KindRow<OwnFields[K]> } = {
  Compute: {
    searchType: 'Instance',
    metricNamespace: 'kyr_computeagent',
    defaults: (origin) => ({
      displayName: origin.name,
      lifecycleState: 'RUNNING',
      availabilityDomain: availabilityDomain(origin),
      faultDomain: `FAULT-DOMAIN-${(origin.serial % 2) + 1}`,
      launchMode: 'PARAVIRTUALIZED',
      shape: 'general-2x16',
      shapeConfig: { kcpus: 2, memoryInGBs: 16, networkingBandwidthInGbps: 2 },
    }),
  },
  BlockVolume: {
    searchType: 'Volume',
    metricNamespace: 'kyr_blockstore',
    defaults: (origin) => ({
      displayName: origin.name,
      lifecycleState: 'AVAILABLE',
      availabilityDomain: availabilityDomain(origin),
      sizeInGBs: 100,
      vpusPerGB: 10,
      isHydrated: true,
      volumeGroupId: null,
    }),
  },
  ObjectStorage: {
    searchType: 'Bucket',
    metricNamespace: 'kyr_objectstorage',
    defaults: ({ name, namespace, serial }) => ({
      name: name ?? `bucket-${serial}`,
      namespace,
      etag: `5d1c7e0a-93b4-4f6e-8a27-${serial.toString(16).padStart(12, '0')}`,
      publicAccessType: 'NoPublicAccess',
      storageTier: 'Standard',
      versioning: 'Disabled',
    }),
  },
  LoadBalancer: {
    searchType: 'LoadBalancer',
    metricNamespace: 'kyr_lbaas',
    defaults: ({ name, region, serial }) => ({
      displayName: name,
      lifecycleState: 'ACTIVE',
      isPrivate: false,
      shapeName: '100Mbps',
      ipAddresses: [{ ipAddress: publicIp(serial) }],
      subnetIds: [`kyrid1.subnet.${region}.b41f09c27d6e`],
    }),
  },
  VDW: database('DW'),
  VTP: database('OLTP'),
};

export const allKinds = Object.keys(kinds) as Kind[];
