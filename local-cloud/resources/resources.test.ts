/*
 * Tests the resource services through the SDK's clients and the app's search API, while `own`
 * changes the same inventory directly to set up each case. Every test gets a new cloud with tom
 * signed on, so resources, page sizes and clock offsets that one test changes don't reach the
 * next.
 */
import { ResourceSearchApi, type ResourceSummaryCollection, searchEndpoint } from 'src/api';
import { SDKHttpClient } from 'src/auth';
import { kyrSdkIndex } from 'src/sdk';
import type { Cloud } from '../cloud';
import { people } from '../people';
import { newCloud } from '../services';
import { signOnAs } from '../signOnAs';
import { allKinds, type Inventory, resourcesOf } from '.';

const { core, database, loadbalancer, monitoring, objectstorage } = kyrSdkIndex;
/**
 * Has to be the home region of tom's tenancy: `own.get` and `own.add` default to that one, while
 * the clients ask for this one.
 */
const HOME = 'de-fra-1';
/**
 * The tenancy's id also serves as its root compartment, where `own.add` puts a resource unless
 * told otherwise.
 */
const compartmentId = 'kyrid1.tenancy.harbour';

let cloud: Cloud;
let own: Inventory;
beforeEach(async () => {
  cloud = newCloud();
  own = resourcesOf(cloud, 'tom');
  await signOnAs(cloud, 'tom');
});

function client<Client extends { regionId: string | undefined }>(
  Class: new (params: { httpClient: SDKHttpClient }) => Client,
  region = HOME,
): Client {
  return Object.assign(new Class({ httpClient: SDKHttpClient.getInstance() }), { regionId: region });
}
/**
 * Turns a rejection into its status code, so that successes and failures can be compared in one
 * list.
 */
const status = (call: Promise<unknown>) =>
  call.then(
    () => 'ok',
    (error) => error.statusCode,
  );

test('every customer lands on all six kinds, with a running instance on the first page', () => {
  for (const person of people(cloud)) {
    // `list` without a location looks in the home region and the root compartment, which is where
    // a customer lands.
    const inventory = resourcesOf(cloud, person);
    expect(allKinds.filter((kind) => inventory.list(kind).length === 0)).toEqual([]);
    const firstPage = inventory.list('Compute').slice(0, inventory.pageSize);
    expect(firstPage.map(({ record }) => record.lifecycleState)).toContain('RUNNING');
  }
});

test('lists are sorted, paged, and limited to one region, compartment and workload', async () => {
  // Removes the seeded rows, which would otherwise mix with the three names below.
  own.clear('VDW');
  own.pageSize = 2;
  // Sorting ignores case. By character code, 'B' would come before 'a'.
  for (const name of ['c', 'a', 'B']) own.add('VDW', name);
  own.add('VDW', 'other region', { region: 'us-iad-1' });
  own.add('VDW', 'other compartment', { compartmentId: 'kyrid1.compartment.sandbox' });
  const pages: string[][] = [];
  const request = { compartmentId, dbWorkload: 'DW', sortBy: 'DISPLAYNAME' };
  // With three rows and a page size of 2, the first answer names 2 as the next page and the second
  // names none, which ends the loop.
  for await (const { items } of client(database.DatabaseClient).listAllVantorDatabasesResponses(request)) {
    pages.push(items.map(({ displayName }) => displayName));
  }
  expect(pages).toEqual([['a', 'B'], ['c']]);
});

test('resources of another region or tenancy are not found', async () => {
  const instanceId = own.get('Compute', 'bastion').record.id;
  // Both tenancies have a `bastion`, so this id does exist, and the 404 shows that the lookup
  // stays within the signer's tenancy.
  const foreignId = resourcesOf(cloud, 'amira').get('Compute', 'bastion').record.id;
  const compute = client(core.ComputeClient);
  expect([
    await status(compute.getInstance({ instanceId })),
    await status(client(core.ComputeClient, 'us-iad-1').getInstance({ instanceId })),
    await status(compute.terminateInstance({ instanceId: foreignId })),
    await status(compute.listInstances({ compartmentId: 'kyrid1.tenancy.meadow' })),
  ]).toEqual(['ok', 404, 404, 404]);
});

test('a transitional state lasts two reads or 15 seconds, and refuses other actions', async () => {
  const compute = client(core.ComputeClient);
  const instanceId = own.get('Compute', 'bastion').record.id;
  const read = async () => (await compute.getInstance({ instanceId })).instance.lifecycleState;

  // The action's own answer is the first STOPPING. Reads one and two still return STOPPING, and
  // the second ends it; reads three and four return STARTING, and the fifth RUNNING.
  const states = [(await compute.instanceAction({ instanceId, action: 'RESET' })).instance.lifecycleState];
  // A refused action doesn't count as a read, so it leaves the sequence below unchanged.
  expect(await status(compute.instanceAction({ instanceId, action: 'STOP' }))).toBe(409);
  for (let reads = 0; reads < 5; reads++) states.push(await read());
  expect(states).toEqual(['STOPPING', 'STOPPING', 'STOPPING', 'STARTING', 'STARTING', 'RUNNING']);

  await compute.instanceAction({ instanceId, action: 'RESET' });
  // Enough for both states at once: STARTING is timed from the moment STOPPING expired, not from
  // the read that notices it, so the two end 15 and 30 seconds after the action.
  cloud.clockOffsetMs = 30_000;
  expect(await read()).toBe('RUNNING');
});

test('a deleted load balancer is DELETING and then gone', async () => {
  const balancers = client(loadbalancer.LoadBalancerClient);
  const request = { loadBalancerId: own.get('LoadBalancer', 'preview').record.id };
  expect((await balancers.deleteLoadBalancer(request)).hxrRequestId).toBeTruthy();
  expect((await balancers.getLoadBalancer(request)).loadBalancer.lifecycleState).toBe('DELETING');
  // The second read still succeeds but uses up the DELETING state, after which the balancer is
  // removed.
  await balancers.getLoadBalancer(request);
  expect(await status(balancers.getLoadBalancer(request))).toBe(404);
});

test("an instance's addresses are found by its id", async () => {
  const instanceId = own.get('Compute', 'api-gateway').record.id;
  const { items } = await client(core.ComputeClient).listVnicAttachments({ compartmentId, instanceId });
  const answers = await Promise.all(
    items.map(({ vnicId }) => client(core.VirtualNetworkClient).getVnic({ vnicId })),
  );
  // The primary address comes second, so a caller can't simply take the first attachment.
  expect(answers.map(({ vnic }) => vnic.isPrimary)).toEqual([false, true]);
});

test('a bucket reports only the requested figure, and can be deleted once it is empty', async () => {
  const storage = client(objectstorage.ObjectStorageClient);
  const namespaceName = (await storage.getNamespace({ compartmentId })).value;
  const request = { namespaceName, bucketName: 'uploads' };
  const { bucket } = await storage.getBucket({ ...request, fields: ['approximateCount'] });
  // The size wasn't among the requested fields, so it is null and not 0.
  expect(bucket).toMatchObject({ approximateCount: 12, approximateSize: null });

  const attempts = [];
  // A listing holds five objects and each one starts from the beginning. Of the 12 objects, 7, 2
  // and then 0 remain, so only the third attempt to delete the bucket succeeds.
  for (let listing = 0; listing < 3; listing++) {
    for (const { name } of (await storage.listObjects(request)).listObjects.objects) {
      await storage.deleteObject({ ...request, objectName: name });
    }
    attempts.push(await status(storage.deleteBucket(request)));
  }
  expect([...attempts, await status(storage.getBucket(request))]).toEqual([409, 409, 'ok', 404]);
});

test('search finds every kind and compartment of the region, with tags', async () => {
  own.add('BlockVolume', 'Web-logs', { systemTags: { team: { owner: 'tom' } } });
  const api = new ResourceSearchApi(SDKHttpClient.getInstance().getFetchApi(), searchEndpoint(HOME));
  const { data } = await api.searchResources<ResourceSummaryCollection>({
    searchDetails: { type: 'FreeText', text: 'WEB' },
  });
  // Hits come in the order in which the resources were added, so the new volume is last, which the
  // tag check below relies on. The capitals in 'WEB' and 'Web-logs' make no difference.
  expect(data.items?.map((hit) => `${hit.resourceType} ${hit.displayName} ${hit.lifecycleState}`)).toEqual([
    'Instance web-blue Running',
    'Instance web-green Running',
    'Volume web-content Available',
    'LoadBalancer web-front Active',
    'Volume Web-logs Available',
  ]);
  expect(data.items?.at(-1)?.systemTags).toEqual({ team: { owner: 'tom' } });
});

test('metrics follow the query', async () => {
  const values = async (namespace: string, query: string) => {
    const endTime = new Date();
    const startTime = new Date(endTime.getTime() - 3_600_000);
    const { items } = await client(monitoring.MonitoringClient).summarizeMetricsData({
      compartmentId,
      summarizeMetricsDataDetails: { namespace, query, startTime, endTime },
    });
    return items.flatMap((series) =>
      series.aggregatedDatapoints.map(({ value }: { value: number }) => value),
    );
  };
  const writes = (name: string) =>
    `DiskIopsWritten[1m]{resourceId = ${own.get('Compute', name).record.id}}.rate()`;

  const generated = await values('kyr_computeagent', writes('bastion'));
  // One point for each minute of the hour.
  expect(generated).toHaveLength(60);
  // The metric's range is 60 to 140, and the series has to fall on both sides of 100.
  expect([Math.min(...generated) < 99, Math.max(...generated) > 100]).toEqual([true, true]);
  // The id is right but the namespace belongs to volumes, so nothing is selected.
  expect(await values('kyr_blockstore', writes('bastion'))).toEqual([]);
  expect(await values('kyr_computeagent', writes('build-runner'))).toEqual([]);
  own.setMetric(own.get('Compute', 'bastion'), 'DiskIopsWritten', [1, 2]);
  // Set values replace the generated ones and aren't filled up to 60 points.
  expect(await values('kyr_computeagent', writes('bastion'))).toEqual([1, 2]);

  own.add('ObjectStorage', 'a"b', { contents: { objects: [{ name: 'one', size: 7 }] } });
  const size = (name: string) =>
    values('kyr_objectstorage', `StoredBytes[60m]{resourceDisplayName = "${name}"}.sum()`);
  // The query carries a backslash before the quote, which the handler removes before it compares
  // names.
  expect(await size('a\\"b')).toEqual([7]);
  // Unescaped, the quote ends the name early and the rest no longer fits the query's syntax.
  expect(await status(size('a"b'))).toBe(400);
});
