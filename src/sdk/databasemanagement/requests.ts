import { defineRequests, type RequestRows } from '../common/define';

const byName = { SortBy: 'NAME' } as const;
const byTimeOrName = { SortBy: 'TIMECREATED NAME' } as const;
const sessionTypes = 'FOREGROUND BACKGROUND ALL';
const searchPeriods = 'LAST_24HR LAST_7DAY LAST_31DAY SINCE_LAST ALL';

const rows = {
  GetAwrDbReportRequest: { ReportType: 'AWR ASH', ReportFormat: 'HTML TEXT' },
  GetAwrDbSqlReportRequest: { ReportFormat: 'HTML TEXT' },
  ListAsmPropertiesRequest: byTimeOrName,
  ListAssociatedDatabasesRequest: { SortBy: 'timeRegistered' },
  ListAwrDbSnapshotsRequest: { SortBy: 'TIME_BEGIN SNAPSHOT_ID' },
  ListAwrDbsRequest: { SortBy: 'END_INTERVAL_TIME NAME' },
  ListConsumerGroupPrivilegesRequest: byName,
  ListDataAccessContainersRequest: byName,
  ListDatabaseParametersRequest: { Source: 'CURRENT SPFILE', ...byName },
  ListDbManagementPrivateEndpointsRequest: byTimeOrName,
  ListJobExecutionsRequest: byTimeOrName,
  ListJobRunsRequest: byTimeOrName,
  ListJobsRequest: byTimeOrName,
  ListManagedDatabaseGroupsRequest: byTimeOrName,
  ListManagedDatabasesRequest: byTimeOrName,
  ListObjectPrivilegesRequest: byName,
  ListProxiedForUsersRequest: byName,
  ListProxyUsersRequest: byName,
  ListRolesRequest: byName,
  ListSystemPrivilegesRequest: byName,
  ListTablespacesRequest: byTimeOrName,
  ListUsersRequest: byTimeOrName,
  ListWorkRequestErrorsRequest: { SortBy: 'timeAccepted' },
  ListWorkRequestLogsRequest: { SortBy: 'timeAccepted' },
  ListWorkRequestsRequest: { SortBy: 'timeAccepted' },
  SummarizeAwrDbCpuUsagesRequest: { SessionType: sessionTypes, SortBy: 'TIME_SAMPLED AVG_VALUE' },
  SummarizeAwrDbMetricsRequest: { SortBy: 'TIMESTAMP NAME' },
  SummarizeAwrDbParameterChangesRequest: { SortBy: 'IS_CHANGED NAME' },
  SummarizeAwrDbParametersRequest: { ValueChanged: 'Y N', ValueDefault: 'TRUE FALSE', ValueModified: 'MODIFIED SYSTEM_MOD FALSE', SortBy: 'IS_CHANGED NAME' },
  SummarizeAwrDbSnapshotRangesRequest: { SortBy: 'END_INTERVAL_TIME NAME' },
  SummarizeAwrDbSysstatsRequest: { SortBy: 'TIME_BEGIN NAME' },
  SummarizeAwrDbTopWaitEventsRequest: { SessionType: sessionTypes, SortBy: 'WAITS_PERSEC AVG_WAIT_TIME_PERSEC' },
  SummarizeAwrDbWaitEventBucketsRequest: { SortBy: 'CATEGORY PERCENTAGE' },
  SummarizeAwrDbWaitEventsRequest: { SessionType: sessionTypes, SortBy: 'TIME_BEGIN NAME' },
  SummarizeJobExecutionsStatusesRequest: byTimeOrName,
  GetSqlExecutionPlanRequest: { Attribute: 'ORIGINAL ORIGINAL_WITH_ADJUSTED_COST USING_SQL_PROFILE USING_NEW_INDICES' },
  GetSqlTuningAdvisorTaskSummaryReportRequest: { SearchPeriod: searchPeriods },
  ListSqlTuningAdvisorTaskFindingsRequest: {
    SearchPeriod: searchPeriods,
    FindingFilter: 'none FINDINGS NOFINDINGS ERRORS PROFILES INDICES STATS RESTRUCTURE ALTERNATIVE AUTO_PROFILES OTHER_PROFILES',
    SortBy: 'DBTIME_BENEFIT PARSING_SCHEMA SQL_ID STATS PROFILES SQL_BENEFIT DATE INDICES RESTRUCTURE ALTERNATIVE MISC ERROR TIMEOUTS',
  },
  ListSqlTuningAdvisorTaskRecommendationsRequest: { SortBy: 'RECOMMENDATION_TYPE BENEFIT' },
  ListSqlTuningAdvisorTasksRequest: { Status: 'INITIAL EXECUTING INTERRUPTED COMPLETED ERROR', SortBy: 'NAME START_TIME' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface DatabaseManagementRequests extends Rows {}

export const requests = defineRequests<DatabaseManagementRequests>(rows);
