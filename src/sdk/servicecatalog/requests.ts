import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  ListApplicationsRequest: { SortOrder: 'ASC DESC' },
  ListPrivateApplicationPackagesRequest: { SortBy: 'TIMECREATED VERSION', SortOrder: 'ASC DESC' },
  ListPrivateApplicationsRequest: { SortBy: 'TIMECREATED LIFECYCLESTATE', SortOrder: 'ASC DESC' },
  ListServiceCatalogAssociationsRequest: { SortOrder: 'ASC DESC', SortBy: 'TIMECREATED' },
  ListServiceCatalogsRequest: { SortBy: 'TIMECREATED', SortOrder: 'ASC DESC' },
  ListWorkRequestErrorsRequest: { SortBy: 'timeAccepted', SortOrder: 'ASC DESC' },
  ListWorkRequestLogsRequest: { SortBy: 'timeAccepted', SortOrder: 'ASC DESC' },
  ListWorkRequestsRequest: { SortOrder: 'ASC DESC', SortBy: 'timeAccepted' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface ServiceCatalogRequests extends Rows {}

export const requests = defineRequests<ServiceCatalogRequests>(rows);
