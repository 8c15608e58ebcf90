import { defineClient, defineWaiter, type OperationRows } from '../common/define';
import { models } from './models';

const rows = {
  changeResolverCompartment: { at: 'POST /resolvers/{resolverId}/actions/changeCompartment', query: 'scope', sends: 'If-Match hxr-retry-token hxr-request-id', takes: 'ChangeResolverCompartmentDetails', reads: 'hxr-request-id hxr-work-request-id' },
  changeSteeringPolicyCompartment: { at: 'POST /steeringPolicies/{steeringPolicyId}/actions/changeCompartment', query: 'scope', sends: 'If-Match hxr-retry-token hxr-request-id', takes: 'ChangeSteeringPolicyCompartmentDetails' },
  changeTsigKeyCompartment: { at: 'POST /tsigKeys/{tsigKeyId}/actions/changeCompartment', query: 'scope', sends: 'If-Match hxr-retry-token hxr-request-id', takes: 'ChangeTsigKeyCompartmentDetails' },
  changeViewCompartment: { at: 'POST /views/{viewId}/actions/changeCompartment', query: 'scope', sends: 'If-Match hxr-retry-token hxr-request-id', takes: 'ChangeViewCompartmentDetails', reads: 'hxr-request-id hxr-work-request-id' },
  changeZoneCompartment: { at: 'POST /zones/{zoneId}/actions/changeCompartment', query: 'scope', sends: 'If-Match hxr-retry-token hxr-request-id', takes: 'ChangeZoneCompartmentDetails', reads: 'hxr-request-id hxr-work-request-id' },
  createResolverEndpoint: { at: 'POST /resolvers/{resolverId}/endpoints', query: 'scope', sends: 'hxr-retry-token hxr-request-id', takes: 'CreateResolverEndpointDetails', gives: 'ResolverEndpoint', reads: 'etag Location hxr-request-id hxr-work-request-id' },
  createSteeringPolicy: { at: 'POST /steeringPolicies', query: 'scope', sends: 'hxr-retry-token hxr-request-id', takes: 'CreateSteeringPolicyDetails', gives: 'SteeringPolicy', reads: 'ETag Location hxr-request-id' },
  createSteeringPolicyAttachment: { at: 'POST /steeringPolicyAttachments', query: 'scope', sends: 'hxr-retry-token hxr-request-id', takes: 'CreateSteeringPolicyAttachmentDetails', gives: 'SteeringPolicyAttachment', reads: 'ETag Location hxr-request-id' },
  createTsigKey: { at: 'POST /tsigKeys', query: 'scope', sends: 'hxr-request-id', takes: 'CreateTsigKeyDetails', gives: 'TsigKey', reads: 'ETag Location hxr-request-id hxr-work-request-id' },
  createView: { at: 'POST /views', query: 'scope', sends: 'hxr-retry-token hxr-request-id', takes: 'CreateViewDetails', gives: 'View', reads: 'etag Location hxr-request-id hxr-work-request-id' },
  createZone: { at: 'POST /zones', query: 'compartmentId scope viewId', sends: 'hxr-request-id', takes: 'createZoneDetails:CreateZoneBaseDetails', gives: 'Zone', reads: 'ETag Location hxr-request-id hxr-work-request-id' },
  deleteDomainRecords: { at: 'DELETE /zones/{zoneNameOrId}/records/{domain}', query: 'scope viewId compartmentId', sends: 'If-Match If-Unmodified-Since hxr-request-id' },
  deleteRRSet: { at: 'DELETE /zones/{zoneNameOrId}/records/{domain}/{rtype}', query: 'compartmentId scope viewId', sends: 'If-Match If-Unmodified-Since hxr-request-id' },
  deleteResolverEndpoint: { at: 'DELETE /resolvers/{resolverId}/endpoints/{resolverEndpointName}', query: 'scope', sends: 'If-Match If-Unmodified-Since hxr-request-id', reads: 'hxr-request-id hxr-work-request-id' },
  deleteSteeringPolicy: { at: 'DELETE /steeringPolicies/{steeringPolicyId}', query: 'scope', sends: 'If-Match If-Unmodified-Since hxr-request-id' },
  deleteSteeringPolicyAttachment: { at: 'DELETE /steeringPolicyAttachments/{steeringPolicyAttachmentId}', query: 'scope', sends: 'If-Match If-Unmodified-Since hxr-request-id' },
  deleteTsigKey: { at: 'DELETE /tsigKeys/{tsigKeyId}', query: 'scope', sends: 'If-Match If-Unmodified-Since hxr-request-id', reads: 'hxr-request-id hxr-work-request-id' },
  deleteView: { at: 'DELETE /views/{viewId}', query: 'scope', sends: 'If-Match If-Unmodified-Since hxr-request-id', reads: 'hxr-request-id hxr-work-request-id' },
  deleteZone: { at: 'DELETE /zones/{zoneNameOrId}', query: 'scope viewId compartmentId', sends: 'If-Match If-Unmodified-Since hxr-request-id', reads: 'hxr-request-id hxr-work-request-id' },
  getDomainRecords: {
    at: 'GET /zones/{zoneNameOrId}/records/{domain}',
    query: 'limit page zoneVersion rtype scope viewId sortBy sortOrder compartmentId',
    sends: 'If-None-Match If-Modified-Since hxr-request-id',
    gives: 'RecordCollection',
    records: 'items',
    reads: 'hxr-next-page hxr-total-items:number hxr-request-id ETag',
  },
  getRRSet: { at: 'GET /zones/{zoneNameOrId}/records/{domain}/{rtype}', query: 'limit page zoneVersion compartmentId scope viewId', sends: 'If-None-Match If-Modified-Since hxr-request-id', gives: 'RRSet', records: 'items', reads: 'hxr-next-page hxr-total-items:number hxr-request-id ETag' },
  getResolver: { at: 'GET /resolvers/{resolverId}', query: 'scope', sends: 'If-Modified-Since If-None-Match hxr-request-id', gives: 'Resolver' },
  getResolverEndpoint: { at: 'GET /resolvers/{resolverId}/endpoints/{resolverEndpointName}', query: 'scope', sends: 'If-Modified-Since If-None-Match hxr-request-id', gives: 'ResolverEndpoint' },
  getSteeringPolicy: { at: 'GET /steeringPolicies/{steeringPolicyId}', query: 'scope', sends: 'If-None-Match If-Modified-Since hxr-request-id', gives: 'SteeringPolicy', reads: 'hxr-request-id ETag' },
  getSteeringPolicyAttachment: { at: 'GET /steeringPolicyAttachments/{steeringPolicyAttachmentId}', query: 'scope', sends: 'If-None-Match If-Modified-Since hxr-request-id', gives: 'SteeringPolicyAttachment', reads: 'hxr-request-id ETag' },
  getTsigKey: { at: 'GET /tsigKeys/{tsigKeyId}', query: 'scope', sends: 'If-None-Match If-Modified-Since hxr-request-id', gives: 'TsigKey', reads: 'ETag hxr-request-id' },
  getView: { at: 'GET /views/{viewId}', query: 'scope', sends: 'If-Modified-Since If-None-Match hxr-request-id', gives: 'View' },
  getZone: { at: 'GET /zones/{zoneNameOrId}', query: 'scope viewId compartmentId', sends: 'If-None-Match If-Modified-Since hxr-request-id', gives: 'Zone', reads: 'hxr-request-id ETag' },
  getZoneContent: { at: 'GET /zones/{zoneNameOrId}/content', query: 'scope viewId', sends: 'If-None-Match If-Modified-Since hxr-request-id', gives: 'stream' },
  getZoneRecords: {
    at: 'GET /zones/{zoneNameOrId}/records',
    query: 'limit page zoneVersion domain domainContains rtype sortBy sortOrder compartmentId scope viewId',
    sends: 'If-None-Match If-Modified-Since hxr-request-id',
    gives: 'RecordCollection',
    records: 'items',
    reads: 'hxr-next-page hxr-total-items:number hxr-request-id ETag',
  },
  listResolverEndpoints: { at: 'GET /resolvers/{resolverId}/endpoints', query: 'name page limit sortOrder sortBy lifecycleState scope', sends: 'hxr-request-id', gives: 'ResolverEndpointSummary[]', reads: 'hxr-request-id hxr-next-page' },
  listResolvers: { at: 'GET /resolvers', query: 'compartmentId displayName id page limit sortOrder sortBy lifecycleState scope', sends: 'hxr-request-id', gives: 'ResolverSummary[]', reads: 'hxr-request-id hxr-next-page' },
  listSteeringPolicies: {
    at: 'GET /steeringPolicies',
    query: 'limit page compartmentId id displayName displayNameContains healthCheckMonitorId timeCreatedGreaterThanOrEqualTo timeCreatedLessThan template lifecycleState sortBy sortOrder scope',
    sends: 'hxr-request-id',
    gives: 'SteeringPolicySummary[]',
    reads: 'hxr-next-page hxr-total-items:number hxr-request-id',
  },
  listSteeringPolicyAttachments: {
    at: 'GET /steeringPolicyAttachments',
    query: 'limit page compartmentId id displayName steeringPolicyId zoneId domain domainContains timeCreatedGreaterThanOrEqualTo timeCreatedLessThan lifecycleState sortBy sortOrder scope',
    sends: 'hxr-request-id',
    gives: 'SteeringPolicyAttachmentSummary[]',
    reads: 'hxr-next-page hxr-total-items:number hxr-request-id',
  },
  listTsigKeys: { at: 'GET /tsigKeys', query: 'limit page compartmentId id name lifecycleState sortBy sortOrder scope', sends: 'hxr-request-id', gives: 'TsigKeySummary[]' },
  listViews: { at: 'GET /views', query: 'compartmentId displayName id page limit sortOrder sortBy lifecycleState scope', sends: 'hxr-request-id', gives: 'ViewSummary[]', reads: 'hxr-request-id hxr-next-page' },
  listZoneTransferServers: { at: 'GET /zoneTransferServers', query: 'compartmentId scope page', sends: 'hxr-request-id', gives: 'ZoneTransferServer[]', reads: 'hxr-request-id hxr-next-page' },
  listZones: { at: 'GET /zones', query: 'limit page compartmentId name nameContains zoneType timeCreatedGreaterThanOrEqualTo timeCreatedLessThan lifecycleState sortBy sortOrder scope viewId tsigKeyId', sends: 'hxr-request-id', gives: 'ZoneSummary[]', reads: 'hxr-next-page hxr-total-items:number hxr-request-id' },
  patchDomainRecords: { at: 'PATCH /zones/{zoneNameOrId}/records/{domain}', query: 'scope viewId compartmentId', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'PatchDomainRecordsDetails', gives: 'RecordCollection', reads: 'hxr-next-page hxr-total-items:number hxr-request-id ETag' },
  patchRRSet: { at: 'PATCH /zones/{zoneNameOrId}/records/{domain}/{rtype}', query: 'scope viewId compartmentId', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'PatchRRSetDetails', gives: 'RecordCollection', reads: 'hxr-next-page hxr-total-items:number hxr-request-id ETag' },
  patchZoneRecords: { at: 'PATCH /zones/{zoneNameOrId}/records', query: 'scope viewId compartmentId', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'PatchZoneRecordsDetails', gives: 'RecordCollection', reads: 'hxr-next-page hxr-total-items:number hxr-request-id ETag' },
  updateDomainRecords: { at: 'PUT /zones/{zoneNameOrId}/records/{domain}', query: 'scope viewId compartmentId', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'UpdateDomainRecordsDetails', gives: 'RecordCollection', reads: 'hxr-next-page hxr-total-items:number hxr-request-id ETag' },
  updateRRSet: { at: 'PUT /zones/{zoneNameOrId}/records/{domain}/{rtype}', query: 'scope viewId compartmentId', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'UpdateRRSetDetails', gives: 'RecordCollection', reads: 'hxr-next-page hxr-total-items:number hxr-request-id ETag' },
  updateResolver: { at: 'PUT /resolvers/{resolverId}', query: 'scope', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'UpdateResolverDetails', gives: 'Resolver', reads: 'etag hxr-request-id hxr-work-request-id' },
  updateResolverEndpoint: { at: 'PUT /resolvers/{resolverId}/endpoints/{resolverEndpointName}', query: 'scope', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'UpdateResolverEndpointDetails', gives: 'ResolverEndpoint', reads: 'etag hxr-request-id hxr-work-request-id' },
  updateSteeringPolicy: { at: 'PUT /steeringPolicies/{steeringPolicyId}', query: 'scope', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'UpdateSteeringPolicyDetails', gives: 'SteeringPolicy', reads: 'hxr-request-id ETag' },
  updateSteeringPolicyAttachment: { at: 'PUT /steeringPolicyAttachments/{steeringPolicyAttachmentId}', query: 'scope', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'UpdateSteeringPolicyAttachmentDetails', gives: 'SteeringPolicyAttachment', reads: 'hxr-request-id ETag' },
  updateTsigKey: { at: 'PUT /tsigKeys/{tsigKeyId}', query: 'scope', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'UpdateTsigKeyDetails', gives: 'TsigKey', reads: 'ETag hxr-request-id hxr-work-request-id' },
  updateView: { at: 'PUT /views/{viewId}', query: 'scope', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'UpdateViewDetails', gives: 'View', reads: 'etag hxr-request-id hxr-work-request-id' },
  updateZone: { at: 'PUT /zones/{zoneNameOrId}', query: 'scope viewId compartmentId', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'UpdateZoneDetails', gives: 'Zone', reads: 'ETag hxr-request-id hxr-work-request-id' },
  updateZoneRecords: { at: 'PUT /zones/{zoneNameOrId}/records', query: 'scope viewId compartmentId', sends: 'If-Match If-Unmodified-Since hxr-request-id', takes: 'UpdateZoneRecordsDetails', gives: 'RecordCollection', reads: 'hxr-next-page hxr-total-items:number hxr-request-id ETag' },
} as const satisfies OperationRows;
type Rows = typeof rows;
export interface DnsOperations extends Rows {}
const operations: DnsOperations = rows;

export const DnsWaiter = defineWaiter(operations, {
  states: {
    getResolver: 'DELETED',
    getResolverEndpoint: 'DELETED',
    getSteeringPolicy: 'DELETED',
    getSteeringPolicyAttachment: null,
    getTsigKey: 'DELETED',
    getView: 'DELETED',
    getZone: 'DELETED',
  },
});

export const DnsClient = defineClient(operations, { name: 'DnsClient', host: 'dns', version: '/20180115', models, waiter: DnsWaiter });
export type DnsClient = InstanceType<typeof DnsClient>;
export const DnsApiKeys = {};
