import { defineModels, type ModelRows } from '../common/define';

const rows = {
  Application: { holds: 'parameters:ApplicationParameter[]' },
  ApplicationLanguage: {},
  ApplicationLifecycleState: 'DELETED UNKNOWN_VALUE',
  ApplicationParameter: {},
  ApplicationSummary: {},
  ApplicationType: 'BATCH STREAMING UNKNOWN_VALUE',
  ChangeApplicationCompartmentDetails: {},
  ChangePrivateEndpointCompartmentDetails: {},
  ChangeRunCompartmentDetails: {},
  CreateApplicationDetails: { holds: 'parameters:ApplicationParameter[]' },
  CreatePrivateEndpointDetails: {},
  CreateRunDetails: { holds: 'parameters:ApplicationParameter[]' },
  PrivateEndpoint: {},
  PrivateEndpointCollection: { holds: 'items:PrivateEndpointSummary[]' },
  PrivateEndpointLifecycleState: 'DELETED UNKNOWN_VALUE',
  PrivateEndpointSummary: {},
  Run: { holds: 'parameters:ApplicationParameter[]' },
  RunLifecycleState: {},
  RunLogSummary: { Source: 'APPLICATION DRIVER EXECUTOR UNKNOWN_VALUE', Type: 'STDERR STDOUT UNKNOWN_VALUE' },
  RunSummary: {},
  UpdateApplicationDetails: { holds: 'parameters:ApplicationParameter[]' },
  UpdatePrivateEndpointDetails: {},
  UpdateRunDetails: {},
  WorkRequest: { holds: 'resources:WorkRequestResource[]' },
  WorkRequestCollection: { holds: 'items:WorkRequestSummary[]' },
  WorkRequestError: {},
  WorkRequestErrorCollection: { holds: 'items:WorkRequestError[]' },
  WorkRequestLog: {},
  WorkRequestLogCollection: { holds: 'items:WorkRequestLog[]' },
  WorkRequestOperation: {},
  WorkRequestResource: {},
  WorkRequestStatus: {},
  WorkRequestSummary: { holds: 'resources:WorkRequestResource[]' },
} as const satisfies ModelRows;
type Rows = typeof rows;
export interface DataFlowModels extends Rows {}

export const models = defineModels<DataFlowModels>(rows);
