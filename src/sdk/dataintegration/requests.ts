import { defineRequests, type RequestRows } from '../common/define';

const projection = { Projection: 'CHILD_COUNT_STATISTICS' } as const;
const orderThenBy = { SortOrder: 'ASC DESC', SortBy: 'TIME_CREATED DISPLAY_NAME' } as const;
const byThenOrder = { SortBy: 'TIME_CREATED DISPLAY_NAME', SortOrder: 'ASC DESC' } as const;

const rows = {
  GetFolderRequest: projection,
  GetFunctionLibraryRequest: projection,
  GetProjectRequest: projection,
  ListApplicationsRequest: orderThenBy,
  ListConnectionValidationsRequest: byThenOrder,
  ListConnectionsRequest: byThenOrder,
  ListDataAssetsRequest: byThenOrder,
  ListDataEntitiesRequest: byThenOrder,
  ListDataFlowValidationsRequest: byThenOrder,
  ListDataFlowsRequest: orderThenBy,
  ListDependentObjectsRequest: orderThenBy,
  ListExternalPublicationValidationsRequest: orderThenBy,
  ListExternalPublicationsRequest: orderThenBy,
  ListFoldersRequest: orderThenBy,
  ListFunctionLibrariesRequest: orderThenBy,
  ListPatchChangesRequest: orderThenBy,
  ListPatchesRequest: orderThenBy,
  ListPipelineValidationsRequest: byThenOrder,
  ListPipelinesRequest: orderThenBy,
  ListProjectsRequest: orderThenBy,
  ListPublishedObjectsRequest: orderThenBy,
  ListReferencesRequest: orderThenBy,
  ListSchedulesRequest: byThenOrder,
  ListSchemasRequest: byThenOrder,
  ListTaskRunLogsRequest: orderThenBy,
  ListTaskRunsRequest: orderThenBy,
  ListTaskSchedulesRequest: byThenOrder,
  ListTaskValidationsRequest: byThenOrder,
  ListTasksRequest: orderThenBy,
  ListUserDefinedFunctionValidationsRequest: byThenOrder,
  ListUserDefinedFunctionsRequest: orderThenBy,
  ListWorkRequestErrorsRequest: orderThenBy,
  ListWorkRequestLogsRequest: orderThenBy,
  ListWorkRequestsRequest: { WorkRequestStatus: 'ACCEPTED IN_PROGRESS FAILED SUCCEEDED CANCELING CANCELED', ...orderThenBy },
  ListWorkspacesRequest: orderThenBy,
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface DataIntegrationRequests extends Rows {}

export const requests = defineRequests<DataIntegrationRequests>(rows);
