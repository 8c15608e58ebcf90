/*
 * Fills an inventory with a fixed cast of resources that the local cloud's services then list and
 * change. `seed` calls the inventory's `add` once per resource, passing a kind, a name and the
 * properties that should differ from the defaults. Small shared fragments place a resource in the
 * free tier, in the stopped state, in another compartment or in another region. The entries are
 * chosen for their edge cases, so a change to one of them can remove the only example of a state.
 */
import type { Inventory } from './inventory';

const KB = 1024;
const MB = 1024 * KB;

/**
 * Where this is spread into a literal, properties written after it win, and a second `systemTags`
 * there would replace the whole nested object instead of merging with it.
 */
const freeTier = { systemTags: { 'vlkr-cloud': { 'free-tier-retained': 'true' } } };
const stopped = { lifecycleState: 'STOPPED' };
/**
 * Used for one resource of each of the six kinds, so every kind also has something outside the
 * compartment where the customer lands.
 */
const production = { compartmentId: 'kyrid1.compartment.production' };

/**
 * Sizes grow with the position, so that objects in one bucket can be told apart: a base of 310 MB
 * gives 310, 620 and 930 MB for three names. Inserting a name in the middle shifts the sizes of
 * those after it.
 */
const objects = (size: number, ...names: string[]) =>
  names.map((name, index) => ({ name, size: size * (index + 1) }));

/** What every tenancy starts with: all six kinds where the customer lands, and a few resources elsewhere. */
export function seed(inventory: Inventory): void {
  // `add` is called below as a plain function, which would lose its `this` without the binding.
  const add = inventory.add.bind(inventory);
  const { homeRegion } = inventory;
  // Differs from the home region whichever that is: a home of us-iad-1 gives de-fra-1, and any
  // other home gives us-iad-1.
  const otherRegion = { region: homeRegion === 'us-iad-1' ? 'de-fra-1' : 'us-iad-1' };

  add('Compute', 'api-gateway', {
    // The primary interface is not the first one listed.
    vnics: [
      { id: `kyrid1.vnic.${homeRegion}.gateway-internal`, isPrimary: false, privateIp: '10.0.8.4' },
      {
        id: `kyrid1.vnic.${homeRegion}.gateway-public`,
        isPrimary: true,
        privateIp: '10.0.0.210',
        publicIp: '203.0.113.210',
      },
    ],
  });
  add('Compute', 'bastion', {
    ...freeTier,
    shape: 'micro-1x1',
    shapeConfig: { kcpus: 1, memoryInGBs: 1, networkingBandwidthInGbps: 0.5 },
  });
  add('Compute', 'build-runner', stopped);
  add('Compute', 'checkout-api', {
    shape: 'general-8x64',
    shapeConfig: { kcpus: 8, memoryInGBs: 64, networkingBandwidthInGbps: 8 },
  });
  // Like a company's, these names differ only at their end.
  add('Compute', 'eu-frankfurt-1-production-shop-worker-0001');
  add('Compute', 'eu-frankfurt-1-production-shop-worker-0002');
  add('Compute', 'image-resizer');
  // No instance action starts from TERMINATED, and with an empty `vnics` this instance adds
  // nothing to the listed VNIC attachments.
  add('Compute', 'legacy-crm', { lifecycleState: 'TERMINATED', launchMode: 'EMULATED', vnics: [] });
  add('Compute', 'mail-relay');
  add('Compute', 'nightly-reports', stopped);
  add('Compute', 'queue-worker', {
    vnics: [{ id: `kyrid1.vnic.${homeRegion}.worker`, isPrimary: true, privateIp: '10.0.8.21' }],
  });
  add('Compute', 'search-indexer');
  add('Compute', 'web-blue');
  // An instance without a name; the explicit `undefined` keeps the properties in third place.
  add('Compute', undefined, stopped);
  add('Compute', 'web-green', production);
  add('Compute', 'web-standby', otherRegion);

  add('BlockVolume', 'build-cache', { sizeInGBs: 250 });
  add('BlockVolume', 'log-archive', { sizeInGBs: 2048, vpusPerGB: 0, isHydrated: false });
  // The volume group is what makes `deleteVolume` answer 409 for this volume.
  add('BlockVolume', 'orders-journal', {
    sizeInGBs: 500,
    vpusPerGB: 20,
    volumeGroupId: `kyrid1.volumegroup.${homeRegion}.orders`,
  });
  add('BlockVolume', 'scratch', { ...freeTier, sizeInGBs: 50 });
  add('BlockVolume', 'web-content', production);

  add('ObjectStorage', 'backups', {
    versioning: 'Enabled',
    contents: {
      objects: objects(310 * MB, 'orders/monday.dump', 'orders/tuesday.dump', 'orders/wednesday.dump'),
      replicationPolicies: 1,
    },
  });
  // Shares its name with the bucket above but lies in the other region, so a name alone does not
  // identify a bucket.
  add('ObjectStorage', 'backups', {
    ...otherRegion,
    storageTier: 'Archive',
    contents: { objects: objects(290 * MB, 'orders/last-year.dump') },
  });
  add('ObjectStorage', 'exports');
  add('ObjectStorage', 'static-site', {
    publicAccessType: 'ObjectRead',
    contents: { objects: objects(14 * KB, 'index.html', 'styles.css', 'logo.png') },
  });
  add('ObjectStorage', 'uploads', {
    contents: {
      // More than two listings, with names that must be encoded in a URL.
      objects: objects(
        96 * KB,
        '100% cotton.jpg',
        'avatars/amira.png',
        'avatars/tom.png',
        'discount%20codes.csv',
        'drafts/',
        'invoice #1042.pdf',
        'invoices/2025/march.pdf',
        'menu.pdf',
        'price list.csv',
        'readme.txt',
        'terms+conditions.txt',
        'who are we?.md',
      ),
      preauthenticatedRequests: 2,
      multipartUploads: 1,
    },
  });
  add('ObjectStorage', 'receipts', production);

  add('LoadBalancer', 'internal-api', { isPrivate: true, ipAddresses: [{ ipAddress: '10.0.8.100' }] });
  add('LoadBalancer', 'preview', { ...freeTier, shapeName: '10Mbps' });
  add('LoadBalancer', 'storefront', { shapeName: '400Mbps' });
  add('LoadBalancer', 'web-front', production);

  add('VDW', 'analytics', { cpuCoreCount: 8, dataStorageSizeInTBs: 12 });
  // Its name also occurs inside the word "database" in the confirmation dialogs.
  add('VDW', 'data', freeTier);
  add('VDW', 'finance-reports', { ...stopped, licenseModel: 'BRING_YOUR_OWN_LICENSE' });
  add('VDW', 'sales-history', production);

  add('VTP', 'inventory', { licenseModel: 'BRING_YOUR_OWN_LICENSE' });
  add('VTP', 'orders-db', { cpuCoreCount: 4, dataStorageSizeInTBs: 2 });
  add('VTP', 'staging-db', { ...stopped, cpuCoreCount: 1 });
  add('VTP', 'payments', production);
}
