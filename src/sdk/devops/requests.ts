import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  GetMirrorRecordRequest: { MirrorRecordType: 'current lastSuccessful' },
  GetRepositoryRequest: { Fields: 'branchCount commitCount sizeInBytes' },
  ListBuildPipelineStagesRequest: { SortBy: 'timeCreated displayName' },
  ListBuildPipelinesRequest: { SortBy: 'timeCreated displayName' },
  ListBuildRunsRequest: { SortBy: 'timeCreated displayName' },
  ListConnectionsRequest: { SortBy: 'timeCreated displayName' },
  ListDeployArtifactsRequest: { SortBy: 'timeCreated displayName' },
  ListDeployEnvironmentsRequest: { SortBy: 'timeCreated displayName' },
  ListDeployPipelinesRequest: { SortBy: 'timeCreated displayName' },
  ListDeployStagesRequest: { SortBy: 'timeCreated displayName' },
  ListDeploymentsRequest: { SortBy: 'timeCreated displayName' },
  ListPathsRequest: { SortBy: 'type sizeInBytes name' },
  ListProjectsRequest: { SortBy: 'timeCreated displayName' },
  ListRefsRequest: { RefType: 'BRANCH TAG', SortBy: 'refType refName' },
  ListRepositoriesRequest: { SortBy: 'timeCreated name' },
  ListTriggersRequest: { SortBy: 'timeCreated displayName' },
  ListWorkRequestErrorsRequest: { SortBy: 'timeAccepted' },
  ListWorkRequestLogsRequest: { SortBy: 'timeAccepted' },
  ListWorkRequestsRequest: { SortBy: 'timeAccepted' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface DevopsRequests extends Rows {}

export const requests = defineRequests<DevopsRequests>(rows);
