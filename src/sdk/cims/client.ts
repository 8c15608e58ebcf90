import { defineClient, type OperationRows } from '../common/define';
import { models } from './models';

const incidentRows = {
  createIncident: { at: 'POST /v2/incidents', sends: 'hxr-request-id kyrid homeregion', takes: 'createIncidentDetails:CreateIncident', gives: 'Incident', reads: 'hxr-request-id' },
  getIncident: { at: 'GET /v2/incidents/{incidentKey}', sends: 'hxr-request-id csi kyrid homeregion problem-type', gives: 'Incident', reads: 'hxr-request-id' },
  getStatus: { at: 'GET /v2/incidents/status/{source}', sends: 'hxr-request-id kyrid homeregion', gives: 'Status', reads: 'hxr-request-id' },
  listIncidentResourceTypes: { at: 'GET /v2/incidents/incidentResourceTypes', query: 'problemType limit page sortBy sortOrder compartmentId name', sends: 'hxr-request-id csi kyrid homeregion', gives: 'IncidentResourceType[]', reads: 'hxr-request-id hxr-next-page' },
  listIncidents: { at: 'GET /v2/incidents', query: 'limit compartmentId sortBy sortOrder lifecycleState page problemType', sends: 'csi hxr-request-id kyrid homeregion', gives: 'IncidentSummary[]', reads: 'hxr-request-id hxr-next-page' },
  updateIncident: { at: 'PUT /v2/incidents/{incidentKey}', sends: 'csi hxr-request-id if-match kyrid homeregion', takes: 'updateIncidentDetails:UpdateIncident', gives: 'Incident', reads: 'hxr-request-id' },
  validateUser: { at: 'GET /v2/incidents/user/validate', query: 'problemType', sends: 'csi hxr-request-id kyrid homeregion', gives: 'ValidationResponse', reads: 'hxr-request-id' },
} as const satisfies OperationRows;
type IncidentRows = typeof incidentRows;
export interface IncidentOperations extends IncidentRows {}
const incidentOperations: IncidentOperations = incidentRows;

export const IncidentClient = defineClient(incidentOperations, { name: 'IncidentClient', host: 'cims', version: '/20181231', models });
export type IncidentClient = InstanceType<typeof IncidentClient>;
export const IncidentApiKeys = {};

const userRows = {
  createUser: { at: 'POST /v2/users', sends: 'hxr-request-id kyrid homeregion', takes: 'CreateUserDetails', gives: 'User', reads: 'hxr-request-id' },
} as const satisfies OperationRows;
type UserRows = typeof userRows;
export interface UserOperations extends UserRows {}
const userOperations: UserOperations = userRows;

export const UserClient = defineClient(userOperations, { name: 'UserClient', host: 'cims', version: '/20181231', models });
export type UserClient = InstanceType<typeof UserClient>;
export const UserApiKeys = {};
