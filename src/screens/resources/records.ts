import { requireRecord } from 'src/data';
import { FreeTierRetained, VlkrCloud } from 'src/foundation/constants';

/** The kinds of resources, as the store's pending actions and the actions' telemetry name them. */
export const ResourceType = {
  Compute: 'Compute',
  LoadBalancer: 'LoadBalancer',
  VTP: 'VTP',
  VDW: 'VDW',
  ObjectStorage: 'ObjectStorage',
  BlockVolume: 'BlockVolume',
} as const;
export type ResourceType = keyof typeof ResourceType;

/** What the shared screens read of any resource. A bucket has a `name`, the other kinds a `displayName`. */
export interface Resource {
  id?: string;
  displayName?: string;
  name?: string;
  compartmentId?: string;
  lifecycleState?: string;
  timeCreated?: Date | string;
  systemTags?: Record<string, Record<string, unknown> | undefined>;
}

export interface Instance extends Resource {
  id: string;
  availabilityDomain?: string;
  faultDomain?: string;
  launchMode?: string;
  shape?: string;
  shapeConfig?: { memoryInGBs?: number; kcpus?: number; networkingBandwidthInGbps?: number };
}

export interface VnicAttachment {
  instanceId?: string;
  vnicId?: string;
}

export interface Vnic {
  isPrimary?: boolean;
  publicIp?: string;
  privateIp?: string;
}

export interface Volume extends Resource {
  id: string;
  availabilityDomain?: string;
  isHydrated?: boolean;
  sizeInGBs?: number;
  /** Null when the volume is in no group. */
  volumeGroupId?: string | null;
  vpusPerGB?: number;
}

export interface VantorDatabase extends Resource {
  id: string;
  cpuCoreCount?: number;
  dataStorageSizeInTBs?: number;
  dbVersion?: string;
  licenseModel?: string;
}

export interface LoadBalancer extends Resource {
  id: string;
  ipAddresses?: { ipAddress?: string }[];
  isPrivate?: boolean;
  shapeName?: string;
  subnetIds?: string[];
}

export interface BucketSummary {
  name: string;
  namespace: string;
  etag: string;
}

export interface Bucket extends Resource {
  name: string;
  namespace: string;
  approximateCount?: number;
  approximateSize?: number;
  etag?: string;
  publicAccessType?: string;
  storageTier?: string;
  versioning?: string;
}

/** Like `requireRecord`. The name and the state may be absent, but the screens rely on them being texts. */
export function requireResource<Item extends Resource>(
  ...[answer, ...textFields]: Parameters<typeof requireRecord<Item>>
): Item {
  requireRecord<Resource>(answer, 'displayName?', 'name?', 'lifecycleState?');
  return requireRecord<Item>(answer, ...textFields);
}

/** What a resource is called in its header, in confirmations, and where its name has to be typed. */
export const nameOf = ({ displayName, name, id }: Resource) => displayName || name || id || '';

export function isFreeTier({ systemTags }: Resource): boolean {
  try {
    return JSON.parse(String(systemTags?.[VlkrCloud]?.[FreeTierRetained])) === true;
  } catch {
    return false;
  }
}
