import { defineClient, defineWaiter, type OperationRows } from '../common/define';
import { models } from './models';

const rows = {
  changeApplicationCompartment: { at: 'POST /applications/{applicationId}/actions/changeCompartment', sends: 'hxr-request-id if-match hxr-retry-token', takes: 'ChangeApplicationCompartmentDetails' },
  changePrivateEndpointCompartment: { at: 'POST /privateEndpoints/{privateEndpointId}/actions/changeCompartment', sends: 'hxr-request-id if-match', takes: 'ChangePrivateEndpointCompartmentDetails', reads: 'hxr-request-id hxr-work-request-id' },
  changeRunCompartment: { at: 'POST /runs/{runId}/actions/changeCompartment', sends: 'hxr-request-id if-match hxr-retry-token', takes: 'ChangeRunCompartmentDetails' },
  createApplication: { at: 'POST /applications', sends: 'hxr-retry-token hxr-request-id', takes: 'CreateApplicationDetails', gives: 'Application' },
  createPrivateEndpoint: { at: 'POST /privateEndpoints', sends: 'hxr-retry-token hxr-request-id', takes: 'CreatePrivateEndpointDetails', gives: 'PrivateEndpoint', reads: 'etag hxr-request-id hxr-work-request-id Location' },
  createRun: { at: 'POST /runs', sends: 'hxr-retry-token hxr-request-id', takes: 'CreateRunDetails', gives: 'Run' },
  deleteApplication: { at: 'DELETE /applications/{applicationId}', sends: 'hxr-request-id if-match' },
  deletePrivateEndpoint: { at: 'DELETE /privateEndpoints/{privateEndpointId}', sends: 'hxr-request-id if-match', reads: 'hxr-request-id hxr-work-request-id' },
  deleteRun: { at: 'DELETE /runs/{runId}', sends: 'hxr-request-id if-match' },
  getApplication: { at: 'GET /applications/{applicationId}', sends: 'hxr-request-id', gives: 'Application' },
  getPrivateEndpoint: { at: 'GET /privateEndpoints/{privateEndpointId}', sends: 'hxr-request-id', gives: 'PrivateEndpoint' },
  getRun: { at: 'GET /runs/{runId}', sends: 'hxr-request-id', gives: 'Run' },
  getRunLog: { at: 'GET /runs/{runId}/logs/{name}', sends: 'hxr-request-id', gives: 'stream', reads: 'hxr-request-id etag content-length:number content-type content-encoding hxr-meta-*' },
  getWorkRequest: { at: 'GET /workRequests/{workRequestId}', sends: 'hxr-request-id', gives: 'WorkRequest', reads: 'hxr-request-id' },
  listApplications: { at: 'GET /applications', query: 'compartmentId limit page sortBy sortOrder displayName ownerPrincipalId displayNameStartsWith sparkVersion', sends: 'hxr-request-id', gives: 'ApplicationSummary[]', reads: 'hxr-prev-page hxr-next-page hxr-request-id' },
  listPrivateEndpoints: { at: 'GET /privateEndpoints', query: 'compartmentId limit page lifecycleState sortBy sortOrder displayName ownerPrincipalId displayNameStartsWith', sends: 'hxr-request-id', gives: 'PrivateEndpointCollection', reads: 'hxr-prev-page hxr-next-page hxr-request-id' },
  listRunLogs: { at: 'GET /runs/{runId}/logs', query: 'limit page', sends: 'hxr-request-id', gives: 'RunLogSummary[]', reads: 'hxr-request-id hxr-prev-page hxr-next-page' },
  listRuns: { at: 'GET /runs', query: 'compartmentId applicationId ownerPrincipalId displayNameStartsWith lifecycleState timeCreatedGreaterThan limit page sortBy sortOrder displayName', sends: 'hxr-request-id', gives: 'RunSummary[]', reads: 'hxr-prev-page hxr-next-page hxr-request-id' },
  listWorkRequestErrors: { at: 'GET /workRequests/{workRequestId}/errors', query: 'limit page', sends: 'hxr-request-id', gives: 'WorkRequestErrorCollection', reads: 'hxr-prev-page hxr-next-page hxr-request-id' },
  listWorkRequestLogs: { at: 'GET /workRequests/{workRequestId}/logs', query: 'limit page', sends: 'hxr-request-id', gives: 'WorkRequestLogCollection', reads: 'hxr-prev-page hxr-next-page hxr-request-id' },
  listWorkRequests: { at: 'GET /workRequests', query: 'compartmentId limit page', sends: 'hxr-request-id', gives: 'WorkRequestCollection', reads: 'hxr-prev-page hxr-next-page hxr-request-id' },
  updateApplication: { at: 'PUT /applications/{applicationId}', sends: 'hxr-request-id if-match', takes: 'UpdateApplicationDetails', gives: 'Application' },
  updatePrivateEndpoint: { at: 'PUT /privateEndpoints/{privateEndpointId}', sends: 'hxr-request-id if-match', takes: 'UpdatePrivateEndpointDetails', reads: 'hxr-request-id hxr-work-request-id' },
  updateRun: { at: 'PUT /runs/{runId}', sends: 'hxr-request-id if-match', takes: 'UpdateRunDetails', gives: 'Run' },
} as const satisfies OperationRows;
type Rows = typeof rows;
export interface DataFlowOperations extends Rows {}
const operations: DataFlowOperations = rows;

export const DataFlowWaiter = defineWaiter(operations, {
  states: {
    getApplication: 'DELETED',
    getPrivateEndpoint: 'DELETED',
    getRun: null,
    getWorkRequest: null,
  },
});

export const DataFlowClient = defineClient(operations, { name: 'DataFlowClient', host: 'dataflow', version: '/20200129', models, waiter: DataFlowWaiter });
export type DataFlowClient = InstanceType<typeof DataFlowClient>;
export const DataFlowApiKeys = {};
