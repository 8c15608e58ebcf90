import { defineRequests, type RequestRows } from '../common/define';

const sorted = { SortOrder: 'ASC DESC', SortBy: 'TIMECREATED DISPLAYNAME' } as const;

const rows = {
  ListEventsRequest: sorted,
  ListRelatedEventsRequest: { SortOrder: 'ASC DESC', SortBy: 'instanceId id eventFingerprint' },
  ListAvailablePackagesForManagedInstanceRequest: sorted,
  ListAvailableSoftwareSourcesForManagedInstanceRequest: sorted,
  ListAvailableUpdatesForManagedInstanceRequest: sorted,
  ListAvailableWindowsUpdatesForManagedInstanceRequest: sorted,
  ListErrataRequest: { SortOrder: 'ASC DESC', SortBy: 'ISSUEDATE ADVISORYNAME' },
  ListManagedInstanceErrataRequest: sorted,
  ListManagedInstanceGroupsRequest: sorted,
  ListManagedInstancesRequest: sorted,
  ListPackagesInstalledOnManagedInstanceRequest: sorted,
  ListScheduledJobsRequest: sorted,
  ListSoftwareSourcePackagesRequest: sorted,
  ListSoftwareSourcesRequest: sorted,
  ListUpcomingScheduledJobsRequest: sorted,
  ListWindowsUpdatesRequest: sorted,
  ListWindowsUpdatesInstalledOnManagedInstanceRequest: sorted,
  ListWorkRequestErrorsRequest: sorted,
  ListWorkRequestLogsRequest: sorted,
  ListWorkRequestsRequest: sorted,
  SearchSoftwarePackagesRequest: sorted,
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface OsManagementRequests extends Rows {}

export const requests = defineRequests<OsManagementRequests>(rows);
