/*
 * Lists the values that fields of the database requests can take, and builds the exported
 * `requests` from them. Each row maps a field name to its wire values, written as one string with
 * spaces between them. Rows with the same values share one of the constants below, so changing a
 * constant changes each request that uses it.
 */
import { defineRequests, type RequestRows } from '../common/define';

/**
 * Without `as const` the fields would have the type `string`, and the separate words would be lost
 * to the type system.
 */
const sorted = { SortBy: 'TIMECREATED DISPLAYNAME', SortOrder: 'ASC DESC' } as const;
/**
 * The same words as `sorted` in another order. A union type such as `Words` ignores the order, but
 * a list split at run time keeps it.
 */
const sortedByName = { SortBy: 'DISPLAYNAME TIMECREATED', SortOrder: 'ASC DESC' } as const;
const updates = { UpdateType: 'GI_UPGRADE GI_PATCH OS_UPDATE' } as const;

/**
 * A space separates values, while an underscore belongs to one: "TIME_SCHEDULED TIME_ENDED
 * DISPLAYNAME" holds three. Spelling also affects names, as `memberName` turns "TIME_SCHEDULED"
 * into "TimeScheduled" but "TIMECREATED" into "Timecreated".
 */
const rows = {
  DbNodeActionRequest: { Action: 'STOP START SOFTRESET RESET' },
  ListCloudStrandorInfrastructuresRequest: sorted,
  ListCloudVantorVmClustersRequest: sorted,
  ListCloudVmClusterUpdateHistoryEntriesRequest: updates,
  ListCloudVmClusterUpdatesRequest: updates,
  ListCloudVmClustersRequest: sorted,
  ListDatabaseSoftwareImagesRequest: sorted,
  ListDatabaseUpgradeHistoryEntriesRequest: { SortBy: 'TIMESTARTED', SortOrder: 'ASC DESC' },
  ListDatabasesRequest: { SortBy: 'DBNAME TIMECREATED', SortOrder: 'ASC DESC' },
  ListDbHomesRequest: sorted,
  ListDbNodesRequest: { SortBy: 'TIMECREATED', SortOrder: 'ASC DESC' },
  ListDbServersRequest: { SortOrder: 'ASC DESC', SortBy: 'TIMECREATED' },
  ListDbSystemsRequest: sorted,
  ListExternalContainerDatabasesRequest: sortedByName,
  ListExternalDatabaseConnectorsRequest: sortedByName,
  ListExternalNonContainerDatabasesRequest: sortedByName,
  ListExternalPluggableDatabasesRequest: sortedByName,
  ListFlexComponentsRequest: { SortOrder: 'ASC DESC', SortBy: 'NAME' },
  ListGiVersionsRequest: { SortOrder: 'ASC DESC' },
  ListMaintenanceRunsRequest: { SortBy: 'TIME_SCHEDULED TIME_ENDED DISPLAYNAME', SortOrder: 'ASC DESC' },
  ListPdbConversionHistoryEntriesRequest: { SortBy: 'TIMESTARTED', SortOrder: 'ASC DESC' },
  ListPluggableDatabasesRequest: { SortBy: 'PDBNAME TIMECREATED', SortOrder: 'ASC DESC' },
  ListStrandorInfrastructuresRequest: sorted,
  ListVantorContainerDatabasesRequest: sorted,
  ListVantorDatabaseBackupsRequest: sorted,
  ListVantorDatabaseClonesRequest: { SortOrder: 'ASC DESC', SortBy: 'NONE TIMECREATED DISPLAYNAME', CloneType: 'REFRESHABLE_CLONE' },
  ListVantorDatabasesRequest: sorted,
  ListVantorDbPreviewVersionsRequest: { SortBy: 'DBWORKLOAD', SortOrder: 'ASC DESC' },
  ListVantorDbVersionsRequest: { SortOrder: 'ASC DESC' },
  ListVantorStrandorInfrastructuresRequest: sorted,
  ListVantorVmClustersRequest: sorted,
  ListVmClusterNetworksRequest: sorted,
  ListVmClusterUpdateHistoryEntriesRequest: updates,
  ListVmClusterUpdatesRequest: updates,
  ListVmClustersRequest: sorted,
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface DatabaseRequests extends Rows {}

/**
 * The explicit type argument ties the result to the named interface instead of the inferred type
 * of `rows`.
 */
export const requests = defineRequests<DatabaseRequests>(rows);
