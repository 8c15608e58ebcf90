/**
 * Checks every operation that a screen calls against its literal method and URL. The local cloud takes many
 * of its routes from the SDK's own rows, so end-to-end tests would not notice a wrong row.
 */
import { kyrSdkIndex as sdk } from 'src/sdk';
import type { ClientParams } from 'src/sdk/common';
import { CommercialApi, ConsoleVUMAApi, IdentityApi, ResourceSearchApi, searchEndpoint, UsageApi } from '.';

/**
 * The SDK clients and the search endpoint must both use this region, because `record` strips
 * exactly this one from the host.
 */
const REGION = 'de-fra-1';

/** Each request as "METHOD HOST/PATH?QUERY", with the region and the domain left out of the host. */
const sent: string[] = [];
/**
 * Stands in for the network: both kinds of client end up here. The empty JSON array comes with
 * status 200, which passes the console client's status check and can be parsed.
 */
async function record(method: string, url: string) {
  sent.push(`${method} ${url.replace('https://', '').replace(`.${REGION}.kyr.example`, '')}`);
  return Response.json([]);
}
/**
 * The transport for the console's APIs, which hand over a finished `Request`. Its `url` is the
 * encoded form, so the comparison covers escaping too.
 */
const send = ({ method, url }: Request) => record(method, url);

/**
 * Creates an SDK client whose HTTP layer is `record`. The type parameter keeps the concrete client
 * class, so the calls in the table below are checked against its real methods.
 */
function client<Client extends object>(Class: new (params: ClientParams) => Client): Client {
  // The region is assigned after construction, on the same instance that is returned. The expected
  // hosts depend on it, since `record` removes the region from them.
  return Object.assign(new Class({ httpClient: { send: ({ method, uri }) => record(method, uri) } }), {
    regionId: REGION,
  });
}

/**
 * The clients are created once, when the module loads, and shared by all the cases. What changes
 * between cases is the content of `sent`.
 */
const identity = client(sdk.identity.IdentityClient);
const monitoring = client(sdk.monitoring.MonitoringClient);
const limits = client(sdk.limits.LimitsClient);
const usage = client(sdk.usageapi.UsageapiClient);
const organizations = client(sdk.zeltorganizationsubscription.OrganizationSubscriptionClient);
const subscriptions = client(sdk.zeltsubscription.SubscriptionClient);
/**
 * This client and the next two come from the same SDK module, and their expected requests all
 * start with "core/20160918".
 */
const compute = client(sdk.core.ComputeClient);
const network = client(sdk.core.VirtualNetworkClient);
const volumes = client(sdk.core.BlockstorageClient);
const databases = client(sdk.database.DatabaseClient);
const balancers = client(sdk.loadbalancer.LoadBalancerClient);
const storage = client(sdk.objectstorage.ObjectStorageClient);

// The console's APIs get their base path from the caller.
const BASE = 'https://base';
/**
 * Two arguments select the base path form of the constructor, with the default config. `BASE` has
 * no version segment, so these expectations go straight from "base" to the operation's path.
 */
const commercialApi = new CommercialApi(send, BASE);
const identityApi = new IdentityApi(send, BASE);
const usageApi = new UsageApi(send, BASE);
const domainApi = new ConsoleVUMAApi(send, BASE);
/**
 * Uses the real endpoint instead of `BASE`, so its case also covers the host and version. The
 * expected host is "query", although `searchEndpoint` asks for 'search'.
 */
const searchApi = new ResourceSearchApi(send, searchEndpoint(REGION));

const inCompartment = { compartmentId: 'c' };
/**
 * One object serves several list calls because the order of its keys has no effect on the URL. The
 * expected order differs by service: `page` comes before `sortBy` for instances, but after it for
 * load balancers.
 */
const sortedPage = { ...inCompartment, sortBy: 'DISPLAYNAME', page: '2' };
const database = { vantorDatabaseId: 'd' };
/**
 * The values differ from the fixed segments "n" and "b" of the path, so "n/ns/b/b1" shows that
 * each one landed in its own place.
 */
const bucket = { namespaceName: 'ns', bucketName: 'b1' };

// biome-ignore format: one operation on each line
const operations: [request: string, call: () => Promise<unknown>][] = [
  // Session
  ['GET identity/20160918/tenancies/t/regionSubscriptions', () => identity.listRegionSubscriptions({ tenancyId: 't' })],
  ['GET identity/20160918/compartments?compartmentId=c&accessLevel=ACCESSIBLE&compartmentIdInSubtree=true&sortBy=TIMECREATED&sortOrder=ASC&limit=500&page=2', () => identity.listCompartments({ ...inCompartment, accessLevel: 'ACCESSIBLE', compartmentIdInSubtree: true, sortBy: 'TIMECREATED', sortOrder: 'ASC', limit: 500, page: '2' })],
  ['GET identity/20160918/users/u/apiKeys', () => identity.listApiKeys({ userId: 'u' })],
  ['POST identity/20160918/users/u/apiKeys', () => identity.uploadApiKey({ userId: 'u', createApiKeyDetails: {} })],
  ['DELETE identity/20160918/users/u/apiKeys/a%3Ab', () => identity.deleteApiKey({ userId: 'u', fingerprint: 'a:b' })],
  ['GET base/vuma/instanceinfo', () => domainApi.vUMAInstanceInfo({})],

  // Dashboard
  ['GET monitoring/20180401/alarmsStatus?compartmentId=c&page=2', () => monitoring.listAlarmsStatus({ ...inCompartment, page: '2' })],
  ['GET monitoring/20180401/alarms/a', () => monitoring.getAlarm({ alarmId: 'a' })],
  ['GET monitoring/20180401/alarms/a/history', () => monitoring.getAlarmHistory({ alarmId: 'a' })],
  ['GET limits/20190401/services?compartmentId=c', () => limits.listServices(inCompartment)],
  ['GET limits/20190401/limitValues?compartmentId=c&serviceName=s&limit=10&page=2', () => limits.listLimitValues({ ...inCompartment, serviceName: 's', limit: 10, page: '2' })],
  ['GET limits/20190401/limitDefinitions?compartmentId=c&serviceName=s&name=l', () => limits.listLimitDefinitions({ ...inCompartment, serviceName: 's', name: 'l' })],
  ['GET limits/20190401/services/s/limits/l/resourceAvailability?compartmentId=c&availabilityDomain=ad', () => limits.getResourceAvailability({ ...inCompartment, serviceName: 's', limitName: 'l', availabilityDomain: 'ad' })],
  ['GET base/purchaseEntitlements?compartmentId=c', () => commercialApi.listPurchaseEntitlements(inCompartment)],
  ['GET base/compartments/c/capabilities', () => identityApi.getCompartmentCapabilities(inCompartment)],
  ['GET base/subscriptionInfo?tenancyId=t', () => usageApi.getMultipleSubscriptionInfo({ tenancyId: 't' })],
  ['GET base/usageRecords?tenancyId=t&startTime=1&endTime=2&granularity=DAILY', () => usageApi.listUsageRecords({ tenancyId: 't', startTime: '1', endTime: '2', granularity: 'DAILY' })],
  ['POST usageapi/20200107/usage', () => usage.requestSummarizedUsages({ requestSummarizedUsagesDetails: {} })],
  ['GET zeltorganizationsubscription/20190111/organizationSubscriptions?compartmentId=c', () => organizations.listOrganizationSubscriptions({ ...inCompartment, subscriptionIds: '' })],
  ['GET zeltsubscription/20190111/subscriptions?compartmentId=c&subscriptionId=s&isCommitInfoRequired=true', () => subscriptions.listSubscriptions({ ...inCompartment, subscriptionId: 's', isCommitInfoRequired: true })],

  // Resources
  ['GET core/20160918/instances?compartmentId=c&page=2&sortBy=DISPLAYNAME', () => compute.listInstances(sortedPage)],
  ['GET core/20160918/instances/i', () => compute.getInstance({ instanceId: 'i' })],
  ['POST core/20160918/instances/i?action=STOP', () => compute.instanceAction({ instanceId: 'i', action: 'STOP' })],
  ['DELETE core/20160918/instances/i', () => compute.terminateInstance({ instanceId: 'i' })],
  ['GET core/20160918/vnicAttachments?compartmentId=c&instanceId=i', () => compute.listVnicAttachments({ ...inCompartment, instanceId: 'i' })],
  ['GET core/20160918/vnics/n', () => network.getVnic({ vnicId: 'n' })],
  ['GET core/20160918/volumes?compartmentId=c&page=2&sortBy=DISPLAYNAME', () => volumes.listVolumes(sortedPage)],
  ['GET core/20160918/volumes/v', () => volumes.getVolume({ volumeId: 'v' })],
  ['DELETE core/20160918/volumes/v', () => volumes.deleteVolume({ volumeId: 'v' })],
  ['GET database/20160918/vantorDatabases?compartmentId=c&page=2&sortBy=DISPLAYNAME&dbWorkload=DW', () => databases.listVantorDatabases({ ...sortedPage, dbWorkload: 'DW' })],
  ['GET database/20160918/vantorDatabases/d', () => databases.getVantorDatabase(database)],
  ['POST database/20160918/vantorDatabases/d/actions/start', () => databases.startVantorDatabase(database)],
  ['POST database/20160918/vantorDatabases/d/actions/stop', () => databases.stopVantorDatabase(database)],
  ['POST database/20160918/vantorDatabases/d/actions/restart', () => databases.restartVantorDatabase(database)],
  ['DELETE database/20160918/vantorDatabases/d', () => databases.deleteVantorDatabase(database)],
  ['GET loadbalancer/20170115/loadBalancers?compartmentId=c&sortBy=DISPLAYNAME&page=2', () => balancers.listLoadBalancers(sortedPage)],
  ['GET loadbalancer/20170115/loadBalancers/l', () => balancers.getLoadBalancer({ loadBalancerId: 'l' })],
  ['DELETE loadbalancer/20170115/loadBalancers/l', () => balancers.deleteLoadBalancer({ loadBalancerId: 'l' })],
  ['GET objectstorage/n?compartmentId=c', () => storage.getNamespace(inCompartment)],
  ['GET objectstorage/n/ns/b?compartmentId=c&page=2', () => storage.listBuckets({ ...inCompartment, namespaceName: 'ns', page: '2' })],
  ['GET objectstorage/n/ns/b/b1?fields=approximateSize', () => storage.getBucket({ ...bucket, fields: ['approximateSize'] })],
  ['GET objectstorage/n/ns/b/b1/o', () => storage.listObjects(bucket)],
  ['GET objectstorage/n/ns/b/b1/p', () => storage.listPreauthenticatedRequests(bucket)],
  ['GET objectstorage/n/ns/b/b1/u', () => storage.listMultipartUploads(bucket)],
  ['GET objectstorage/n/ns/b/b1/replicationPolicies', () => storage.listReplicationPolicies(bucket)],
  ['DELETE objectstorage/n/ns/b/b1/o/a%2Fb%3F%23%25%20c', () => storage.deleteObject({ ...bucket, objectName: 'a/b?#% c' })],
  ['DELETE objectstorage/n/ns/b/b1', () => storage.deleteBucket(bucket)],
  ['POST monitoring/20180401/metrics/actions/summarizeMetricsData?compartmentId=c', () => monitoring.summarizeMetricsData({ ...inCompartment, summarizeMetricsDataDetails: {} })],
  ['POST query/20180409/resources?page=2', () => searchApi.searchResources({ searchDetails: {}, page: '2' })],
];

// Runs one test for each row, with the expected request as its title. Escaping is part of the
// check: the object name "a/b?#% c" must arrive as "a%2Fb%3F%23%25%20c", a single segment.
test.each(operations)('%s', async (request, call) => {
  // Empties the array in place, because `record` pushes to this same one. Requests left from the
  // previous case would make the comparison fail.
  sent.length = 0;
  // Waiting matters because a client may do asynchronous work before it sends. A rejected call
  // fails the test here.
  await call();
  // Comparing the whole list means that a call that sends nothing, or sends a second request,
  // fails as well.
  expect(sent).toEqual([request]);
});
