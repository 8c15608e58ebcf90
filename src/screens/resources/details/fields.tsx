import type { ReactElement } from 'react';
import { convertBytes } from 'src/foundation/appUtils';
import { NODATA, zeroBytes, zeroObjects } from 'src/foundation/constants';
import { type PlainTextKey, t } from 'src/foundation/i18n';
import {
  type Bucket,
  type Instance,
  type LoadBalancer,
  nameOf,
  type VantorDatabase,
  type Volume,
} from '../records';
import { InstanceAddress } from './InstanceAddress';

/** The field cards of each kind's details screen. A field without a value shows its label alone. */

export interface FieldContext {
  region: string;
  regionName?: string;
  compartmentName?: string;
  /** Formatted in the time zone of the settings. */
  timeCreated: string;
  /** When the resource was last fetched. */
  fetchedAt: number;
}

export type FieldValue = string | number | undefined | ReactElement;

export interface Section {
  title: PlainTextKey;
  fields: [label: PlainTextKey, value: FieldValue][];
}

export function instanceSections(instance: Instance, context: FieldContext): Section[] {
  const { memoryInGBs, kcpus, networkingBandwidthInGbps } = instance.shapeConfig ?? {};
  const address = (field: 'publicIp' | 'privateIp') => (
    <InstanceAddress
      field={field}
      instance={instance}
      region={context.region}
      fetchedAt={context.fetchedAt}
    />
  );
  return [
    {
      title: 'Compute.computeTitle',
      fields: [
        ['ResourceDetails.name', nameOf(instance)],
        ['ResourceDetails.compartment', context.compartmentName || NODATA],
        ['ResourceDetails.kyrid', instance.id],
        ['ResourceDetails.region', context.regionName || NODATA],
        ['ResourceDetails.availabilityDomain', instance.availabilityDomain],
        ['ResourceDetails.faultDomain', instance.faultDomain || NODATA],
        ['Compute.launchMode', instance.launchMode || NODATA],
        ['ResourceDetails.launchedAt', context.timeCreated],
        ['ResourceDetails.publicIpAddress', address('publicIp')],
        ['ResourceDetails.privateIpAddress', address('privateIp')],
      ],
    },
    {
      title: 'Compute.shapeTitle',
      fields: [
        ['Compute.shape', instance.shape],
        ['Compute.memoryGB', memoryInGBs || NODATA],
        ['Compute.kcpuCount', kcpus || NODATA],
        ['Compute.networkBandwidth', networkingBandwidthInGbps || NODATA],
      ],
    },
  ];
}

function licenseText(licenseModel?: string): string {
  if (licenseModel === 'BRING_YOUR_OWN_LICENSE') return t('VDB.byol');
  return licenseModel === 'LICENSE_INCLUDED' ? t('VDB.licenseIncluded') : NODATA;
}

export const databaseSections = (database: VantorDatabase, context: FieldContext): Section[] => [
  {
    title: 'VDB.vdwTitle',
    fields: [
      ['ResourceDetails.name', nameOf(database)],
      ['ResourceDetails.compartment', context.compartmentName || NODATA],
      ['ResourceDetails.kyrid', database.id],
      ['ResourceDetails.created', context.timeCreated],
      ['VDB.kcpuCount', database.cpuCoreCount],
      ['VDB.storageTB', database.dataStorageSizeInTBs],
      ['VDB.licenseType', licenseText(database.licenseModel)],
      ['VDB.databaseVersion', database.dbVersion || NODATA],
    ],
  },
];

export const volumeSections = (volume: Volume, context: FieldContext): Section[] => [
  {
    title: 'BlockStorage.blockStorageTitle',
    fields: [
      ['ResourceDetails.name', nameOf(volume)],
      ['ResourceDetails.compartment', context.compartmentName || NODATA],
      ['ResourceDetails.kyrid', volume.id],
      ['BlockStorage.sizeGBs', volume.sizeInGBs || NODATA],
      ['ResourceDetails.availabilityDomain', volume.availabilityDomain],
      ['BlockStorage.vpus', volume.vpusPerGB || NODATA],
      ['BlockStorage.hydrated', t(volume.isHydrated ? 'BlockStorage.yes' : 'BlockStorage.no')],
      ['ResourceDetails.launchedAt', context.timeCreated],
    ],
  },
];

export function loadBalancerSections(loadBalancer: LoadBalancer, context: FieldContext): Section[] {
  const { isPrivate, ipAddresses, subnetIds } = loadBalancer;
  return [
    {
      title: 'LoadBalancer.lbTitle',
      fields: [
        ['ResourceDetails.name', loadBalancer.displayName],
        ['ResourceDetails.compartment', context.compartmentName || NODATA],
        ['ResourceDetails.created', context.timeCreated],
        ['ResourceDetails.private', String(isPrivate ?? t('ResourceDetails.unknown'))],
        ['ResourceDetails.kyrid', loadBalancer.id],
        ['LoadBalancer.shape', loadBalancer.shapeName],
        ['LoadBalancer.ipAddress', Array.isArray(ipAddresses) ? ipAddresses[0]?.ipAddress : NODATA],
        ['LoadBalancer.subnet', Array.isArray(subnetIds) ? subnetIds[0] : NODATA],
      ],
    },
  ];
}

export const bucketSections = (bucket: Bucket, context: FieldContext): Section[] => [
  {
    title: 'ObjectStorage.objectTitle',
    fields: [
      ['ResourceDetails.name', bucket.name],
      ['ResourceDetails.compartment', context.compartmentName || NODATA],
      ['ResourceDetails.namespace', bucket.namespace],
      ['ObjectStorage.storageTier', bucket.storageTier || NODATA],
      ['ObjectStorage.approximateCount', bucket.approximateCount || zeroObjects],
      [
        'ObjectStorage.approximateSize',
        bucket.approximateSize ? convertBytes(bucket.approximateSize) : zeroBytes,
      ],
      ['ResourceDetails.kyrid', bucket.id || NODATA],
      ['ObjectStorage.eTag', bucket.etag],
      ['ObjectStorage.objectVersioning', bucket.versioning || NODATA],
      ['ResourceDetails.created', context.timeCreated],
    ],
  },
];
