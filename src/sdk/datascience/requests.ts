import { defineRequests, type RequestRows } from '../common/define';

const sorted = { SortOrder: 'ASC DESC', SortBy: 'timeCreated displayName' } as const;

const rows = {
  ListJobRunsRequest: sorted,
  ListJobsRequest: sorted,
  ListModelDeploymentsRequest: sorted,
  ListModelsRequest: { SortOrder: 'ASC DESC', SortBy: 'timeCreated displayName lifecycleState' },
  ListNotebookSessionsRequest: sorted,
  ListProjectsRequest: sorted,
  ListWorkRequestsRequest: {
    OperationType: 'NOTEBOOK_SESSION_CREATE NOTEBOOK_SESSION_DELETE NOTEBOOK_SESSION_ACTIVATE NOTEBOOK_SESSION_DEACTIVATE MODEL_DEPLOYMENT_CREATE MODEL_DEPLOYMENT_DELETE MODEL_DEPLOYMENT_ACTIVATE MODEL_DEPLOYMENT_DEACTIVATE MODEL_DEPLOYMENT_UPDATE PROJECT_DELETE WORKREQUEST_CANCEL JOB_DELETE',
    Status: 'ACCEPTED IN_PROGRESS FAILED SUCCEEDED CANCELING CANCELED',
    SortOrder: 'ASC DESC',
    SortBy: 'operationType status timeAccepted',
  },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface DataScienceRequests extends Rows {}

export const requests = defineRequests<DataScienceRequests>(rows);
