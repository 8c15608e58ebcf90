/*
 * Describes the compute management operations as a table and derives a waiter class and a client
 * class from it. The table is first given a named interface type, then passed to `defineWaiter`
 * and `defineClient`, so both work from the same operation names. The waiter class is itself an
 * option of the client and has to exist first. Since method names come from the row keys and from
 * `gives`, renaming either changes what callers can call.
 */
import { defineClient, defineWaiter, type OperationRows } from '../common/define';
import { models } from './models';

/**
 * `as const` keeps every string as a literal type, which the waiter's types need to compute method
 * names, and `satisfies` checks the rows without widening them. Naming `hxr-work-request-id` in
 * `reads` is enough to give an operation a waiting method: `terminateClusterNetwork` gets
 * `forTerminateClusterNetwork`. The POST rows list `hxr-retry-token` in `sends`, and that header
 * matters for retries: under the default configuration a failed POST without it is repeated only
 * after a 429.
 */
const rows = {
  attachInstancePoolInstance: { at: 'POST /instancePools/{instancePoolId}/instances', sends: 'hxr-retry-token', takes: 'AttachInstancePoolInstanceDetails', gives: 'InstancePoolInstance', reads: 'hxr-request-id etag hxr-work-request-id location' },
  attachLoadBalancer: { at: 'POST /instancePools/{instancePoolId}/actions/attachLoadBalancer', sends: 'hxr-retry-token if-match', takes: 'AttachLoadBalancerDetails', gives: 'InstancePool' },
  changeClusterNetworkCompartment: { at: 'POST /clusterNetworks/{clusterNetworkId}/actions/changeCompartment', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ChangeClusterNetworkCompartmentDetails', reads: 'etag hxr-request-id' },
  changeInstanceConfigurationCompartment: { at: 'POST /instanceConfigurations/{instanceConfigurationId}/actions/changeCompartment', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ChangeInstanceConfigurationCompartmentDetails', reads: 'etag hxr-request-id' },
  changeInstancePoolCompartment: { at: 'POST /instancePools/{instancePoolId}/actions/changeCompartment', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ChangeInstancePoolCompartmentDetails', reads: 'etag hxr-request-id' },
  createClusterNetwork: { at: 'POST /clusterNetworks', sends: 'hxr-retry-token', takes: 'CreateClusterNetworkDetails', gives: 'ClusterNetwork', reads: 'etag hxr-request-id hxr-work-request-id' },
  createInstanceConfiguration: { at: 'POST /instanceConfigurations', sends: 'hxr-retry-token', takes: 'createInstanceConfiguration:CreateInstanceConfigurationBase', gives: 'InstanceConfiguration' },
  createInstancePool: { at: 'POST /instancePools', sends: 'hxr-retry-token', takes: 'CreateInstancePoolDetails', gives: 'InstancePool' },
  deleteInstanceConfiguration: { at: 'DELETE /instanceConfigurations/{instanceConfigurationId}', sends: 'if-match' },
  detachInstancePoolInstance: { at: 'POST /instancePools/{instancePoolId}/actions/detachInstance', sends: 'hxr-retry-token', takes: 'DetachInstancePoolInstanceDetails', reads: 'hxr-request-id hxr-work-request-id' },
  detachLoadBalancer: { at: 'POST /instancePools/{instancePoolId}/actions/detachLoadBalancer', sends: 'hxr-retry-token if-match', takes: 'DetachLoadBalancerDetails', gives: 'InstancePool' },
  getClusterNetwork: { at: 'GET /clusterNetworks/{clusterNetworkId}', gives: 'ClusterNetwork' },
  getInstanceConfiguration: { at: 'GET /instanceConfigurations/{instanceConfigurationId}', gives: 'InstanceConfiguration' },
  getInstancePool: { at: 'GET /instancePools/{instancePoolId}', gives: 'InstancePool' },
  getInstancePoolInstance: { at: 'GET /instancePools/{instancePoolId}/instances/{instanceId}', gives: 'InstancePoolInstance' },
  getInstancePoolLoadBalancerAttachment: { at: 'GET /instancePools/{instancePoolId}/loadBalancerAttachments/{instancePoolLoadBalancerAttachmentId}', gives: 'InstancePoolLoadBalancerAttachment', reads: 'hxr-request-id' },
  launchInstanceConfiguration: { at: 'POST /instanceConfigurations/{instanceConfigurationId}/actions/launch', sends: 'hxr-retry-token', takes: 'instanceConfiguration:InstanceConfigurationInstanceDetails', gives: 'Instance', reads: 'etag hxr-request-id hxr-work-request-id' },
  listClusterNetworkInstances: { at: 'GET /clusterNetworks/{clusterNetworkId}/instances', query: 'compartmentId displayName limit page sortBy sortOrder', gives: 'InstanceSummary[]' },
  listClusterNetworks: { at: 'GET /clusterNetworks', query: 'compartmentId displayName limit page sortBy sortOrder lifecycleState', gives: 'ClusterNetworkSummary[]' },
  listInstanceConfigurations: { at: 'GET /instanceConfigurations', query: 'compartmentId limit page sortBy sortOrder', gives: 'InstanceConfigurationSummary[]' },
  listInstancePoolInstances: { at: 'GET /instancePools/{instancePoolId}/instances', query: 'compartmentId displayName limit page sortBy sortOrder', gives: 'InstanceSummary[]' },
  listInstancePools: { at: 'GET /instancePools', query: 'compartmentId displayName limit page sortBy sortOrder lifecycleState', gives: 'InstancePoolSummary[]' },
  resetInstancePool: { at: 'POST /instancePools/{instancePoolId}/actions/reset', sends: 'hxr-retry-token if-match', gives: 'InstancePool' },
  softresetInstancePool: { at: 'POST /instancePools/{instancePoolId}/actions/softreset', sends: 'hxr-retry-token if-match', gives: 'InstancePool' },
  startInstancePool: { at: 'POST /instancePools/{instancePoolId}/actions/start', sends: 'hxr-retry-token if-match', gives: 'InstancePool' },
  stopInstancePool: { at: 'POST /instancePools/{instancePoolId}/actions/stop', sends: 'hxr-retry-token if-match', gives: 'InstancePool' },
  terminateClusterNetwork: { at: 'DELETE /clusterNetworks/{clusterNetworkId}', sends: 'if-match', reads: 'hxr-request-id hxr-work-request-id' },
  terminateInstancePool: { at: 'DELETE /instancePools/{instancePoolId}', sends: 'if-match' },
  updateClusterNetwork: { at: 'PUT /clusterNetworks/{clusterNetworkId}', sends: 'hxr-retry-token if-match', takes: 'UpdateClusterNetworkDetails', gives: 'ClusterNetwork' },
  updateInstanceConfiguration: { at: 'PUT /instanceConfigurations/{instanceConfigurationId}', sends: 'hxr-retry-token if-match', takes: 'UpdateInstanceConfigurationDetails', gives: 'InstanceConfiguration' },
  updateInstancePool: { at: 'PUT /instancePools/{instancePoolId}', sends: 'hxr-retry-token if-match', takes: 'UpdateInstancePoolDetails', gives: 'InstancePool' },
} as const satisfies OperationRows;
type Rows = typeof rows;
/**
 * The body is empty because the members come from `Rows`. An interface gives the table a name that
 * the compiler can refer to in derived types, instead of writing out every row.
 */
export interface ComputeManagementOperations extends Rows {}
/**
 * The annotation makes the generic functions below infer the named interface. The literal types
 * survive, because the interface extends the exact type of `rows`.
 */
const operations: ComputeManagementOperations = rows;

/**
 * Each key must be a row name above, since the waiter looks up states by operation.
 * `getInstancePool` yields `forInstancePool`, which polls until `instancePool.lifecycleState` is
 * one of the targets. If "TERMINATED" is a target, a 404 resolves with undefined, because a
 * deleted pool may no longer be found. With null there is no such state and a 404 is thrown.
 * `workRequests` makes the second constructor argument the work-request client and moves the
 * configuration to third place.
 */
export const ComputeManagementWaiter = defineWaiter(operations, {
  workRequests: true,
  states: {
    getClusterNetwork: 'TERMINATED',
    getInstancePool: 'TERMINATED',
    getInstancePoolInstance: null,
    getInstancePoolLoadBalancerAttachment: null,
  },
});

export const ComputeManagementApiKeys = {};
/**
 * Evaluated after `ComputeManagementWaiter`, because a `const` can't be read before its
 * initialisation. The waiter calls the client's methods by operation name, so both must be built
 * from the same table.
 */
export const ComputeManagementClient = defineClient(operations, { name: 'ComputeManagementClient', host: 'core', version: '/20160918', models, waiter: ComputeManagementWaiter });
/**
 * A class held in a `const` is only a value. This type of the same name lets callers also write
 * `ComputeManagementClient` as the type of an instance, and one export carries both.
 */
export type ComputeManagementClient = InstanceType<typeof ComputeManagementClient>;
