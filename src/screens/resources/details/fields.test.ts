import { t } from 'src/foundation/i18n';
import { resourceKinds } from '../kinds';
import type { ResourceType } from '../records';
import type { FieldValue } from './fields';

const context = {
  region: 'de-fra-1',
  regionName: 'Frankfurt',
  compartmentName: 'shop',
  timeCreated: 'noon',
  fetchedAt: 0,
};

/** An instance's addresses are components, which load them. */
const textOf = (value: FieldValue) =>
  typeof value === 'object' ? (value.props as { field: string }).field : value;

test.each<[ResourceType, resource: object, expected: string]>([
  [
    'Compute',
    {
      availabilityDomain: 'AD-1',
      faultDomain: 'FD-2',
      launchMode: 'NATIVE',
      shape: 'micro',
      shapeConfig: { memoryInGBs: 16, kcpus: 2, networkingBandwidthInGbps: 4 },
    },
    'Name: web, Compartment: shop, KYRID: id, Region: Frankfurt, Availability Domain: AD-1, Fault Domain: FD-2, Launch Mode: NATIVE, Launched At: noon, Public IP Address: publicIp, Private IP Address: privateIp, Shape: micro, Memory (GB): 16, KCPU Count: 2, Network Bandwidth (Gbps): 4',
  ],
  [
    'VDW',
    { cpuCoreCount: 8, dataStorageSizeInTBs: 12, licenseModel: 'LICENSE_INCLUDED', dbVersion: '14.2' },
    'Name: web, Compartment: shop, KYRID: id, Created: noon, KCPU Count: 8, Storage (TB): 12, License Type: License Included, Database Version: 14.2',
  ],
  [
    'BlockVolume',
    { sizeInGBs: 50, availabilityDomain: 'AD-1', vpusPerGB: 10, isHydrated: true },
    'Name: web, Compartment: shop, KYRID: id, Size (GB): 50, Availability Domain: AD-1, VPUs: 10, Hydrated: Yes, Launched At: noon',
  ],
  [
    'LoadBalancer',
    { isPrivate: true, shapeName: '10Mbps', ipAddresses: [{ ipAddress: '10.0.0.1' }], subnetIds: ['subnet'] },
    'Name: web, Compartment: shop, Created: noon, Private: true, KYRID: id, Shape: 10Mbps, IP Address: 10.0.0.1, Subnet: subnet',
  ],
  [
    'ObjectStorage',
    {
      name: 'uploads',
      namespace: 'acme',
      storageTier: 'Archive',
      approximateCount: 3,
      approximateSize: 2048,
      etag: 'tag',
      versioning: 'Enabled',
    },
    'Name: uploads, Compartment: shop, Namespace: acme, Storage Tier: Archive, Approximate Count: 3, Approximate Size: 2.0 KB, KYRID: id, ETag: tag, Object Versioning: Enabled, Created: noon',
  ],
])("a %s's page shows each value under its own label", (type, resource, expected) => {
  const { sections } = resourceKinds[type].details;
  const fields = sections({ id: 'id', displayName: 'web', ...resource }, context).flatMap((it) => it.fields);
  const texts = fields.map(([label, value]) => `${t(label)}: ${textOf(value)}`);
  expect(texts.join(', ')).toBe(expected);
});
