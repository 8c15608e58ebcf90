import { defineClient, type OperationRows } from '../common/define';
import { models } from './models';

const rows = {
  cloneSqlTuningTask: { at: 'POST /managedDatabases/{managedDatabaseId}/actions/cloneSqlTuningTask', sends: 'hxr-request-id hxr-retry-token', takes: 'CloneSqlTuningTaskDetails', gives: 'SqlTuningTaskReturn', reads: 'hxr-request-id' },
  dropSqlTuningTask: { at: 'POST /managedDatabases/{managedDatabaseId}/actions/dropSqlTuningTask', sends: 'hxr-request-id hxr-retry-token', takes: 'DropSqlTuningTaskDetails' },
  getExecutionPlanStatsComparision: { at: 'GET /managedDatabases/{managedDatabaseId}/sqlTuningAdvisorTasks/{sqlTuningAdvisorTaskId}/executionPlanStatsComparision', query: 'sqlObjectId executionId', sends: 'hxr-request-id', gives: 'ExecutionPlanStatsComparision', reads: 'hxr-request-id' },
  getSqlExecutionPlan: { at: 'GET /managedDatabases/{managedDatabaseId}/sqlTuningAdvisorTasks/{sqlTuningAdvisorTaskId}/sqlExecutionPlan', query: 'sqlObjectId attribute', sends: 'hxr-request-id', gives: 'SqlTuningAdvisorTaskSqlExecutionPlan', reads: 'hxr-request-id' },
  getSqlTuningAdvisorTaskSummaryReport: {
    at: 'GET /managedDatabases/{managedDatabaseId}/sqlTuningAdvisorTasks/{sqlTuningAdvisorTaskId}/summaryReport',
    query: 'searchPeriod timeGreaterThanOrEqualTo timeLessThanOrEqualTo beginExecIdGreaterThanOrEqualTo endExecIdLessThanOrEqualTo',
    sends: 'hxr-request-id',
    gives: 'SqlTuningAdvisorTaskSummaryReport',
    reads: 'hxr-request-id',
  },
  listSqlTuningAdvisorTaskFindings: {
    at: 'GET /managedDatabases/{managedDatabaseId}/sqlTuningAdvisorTasks/{sqlTuningAdvisorTaskId}/findings',
    query: 'beginExecId endExecId searchPeriod findingFilter statsHashFilter indexHashFilter sortBy sortOrder page limit',
    sends: 'hxr-request-id',
    gives: 'SqlTuningAdvisorTaskFindingCollection',
    reads: 'hxr-next-page hxr-request-id',
  },
  listSqlTuningAdvisorTaskRecommendations: {
    at: 'GET /managedDatabases/{managedDatabaseId}/sqlTuningAdvisorTasks/{sqlTuningAdvisorTaskId}/recommendations',
    query: 'sqlObjectId executionId sortBy sortOrder page limit',
    sends: 'hxr-request-id',
    gives: 'SqlTuningAdvisorTaskRecommendationCollection',
    reads: 'hxr-next-page hxr-request-id',
  },
  listSqlTuningAdvisorTasks: { at: 'GET /managedDatabases/{managedDatabaseId}/sqlTuningAdvisorTasks', query: 'name status timeGreaterThanOrEqualTo timeLessThanOrEqualTo page limit sortBy sortOrder', sends: 'hxr-request-id', gives: 'SqlTuningAdvisorTaskCollection', reads: 'hxr-next-page hxr-request-id' },
  startSqlTuningTask: { at: 'POST /managedDatabases/{managedDatabaseId}/actions/startSqlTuningTask', sends: 'hxr-request-id hxr-retry-token', takes: 'StartSqlTuningTaskDetails', gives: 'SqlTuningTaskReturn', reads: 'hxr-request-id' },
} as const satisfies OperationRows;
type Rows = typeof rows;
export interface SqlTuningOperations extends Rows {}
const operations: SqlTuningOperations = rows;

export const SqlTuningApiKeys = {};
export const SqlTuningClient = defineClient(operations, { name: 'SqlTuningClient', host: 'databasemanagement', version: '/20201101', models });
export type SqlTuningClient = InstanceType<typeof SqlTuningClient>;
