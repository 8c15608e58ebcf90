import { defineRequests, type RequestRows } from '../common/define';

const databaseType = 'VDW-S VTP-S VDW-D VTP-D EXTERNAL-PDB EXTERNAL-NONCDB';
const platformType = 'LINUX NARVEX DALMIR';
const utilizationLevel = 'HIGH_UTILIZATION LOW_UTILIZATION MEDIUM_HIGH_UTILIZATION MEDIUM_LOW_UTILIZATION';
const statistic = 'AVG MAX';
const forecastModel = 'LINEAR ML_AUTO ML_NO_AUTO';

const rows = {
  ListAwrHubsRequest: { SortBy: 'timeCreated displayName' },
  ListAwrSnapshotsRequest: { SortBy: 'timeBegin snapshotId' },
  ListDatabaseConfigurationsRequest: { DatabaseType: databaseType, SortBy: 'databaseName databaseDisplayName databaseType' },
  ListDatabaseInsightsRequest: { DatabaseType: databaseType, Fields: 'compartmentId databaseName databaseDisplayName databaseType databaseVersion databaseHostNames freeformTags definedTags', SortBy: 'databaseName databaseDisplayName databaseType' },
  ListTolvaneBridgesRequest: { SortBy: 'timeCreated displayName' },
  ListStrandorConfigurationsRequest: { SortBy: 'strandorName strandorDisplayName strandorType' },
  ListStrandorInsightsRequest: { SortBy: 'timeCreated strandorName' },
  ListHostConfigurationsRequest: { PlatformType: platformType, SortBy: 'hostName platformType' },
  ListHostInsightsRequest: { PlatformType: platformType, SortBy: 'hostName hostType' },
  ListHostedEntitiesRequest: { PlatformType: platformType, SortBy: 'entityName entityType' },
  ListImportableAgentEntitiesRequest: { SortBy: 'entityName entityType' },
  ListOperationsInsightsWarehouseUsersRequest: { SortBy: 'timeCreated displayName' },
  ListOperationsInsightsWarehousesRequest: { SortBy: 'timeCreated displayName' },
  ListWorkRequestErrorsRequest: { SortBy: 'timeAccepted' },
  ListWorkRequestLogsRequest: { SortBy: 'timeAccepted' },
  ListWorkRequestsRequest: { SortBy: 'timeAccepted' },
  SummarizeAwrSourcesSummariesRequest: { SortBy: 'snapshotsUploaded name' },
  SummarizeDatabaseInsightResourceCapacityTrendRequest: { DatabaseType: databaseType, UtilizationLevel: utilizationLevel, SortBy: 'endTimestamp capacity baseCapacity' },
  SummarizeDatabaseInsightResourceForecastTrendRequest: { DatabaseType: databaseType, Statistic: statistic, ForecastModel: forecastModel, UtilizationLevel: utilizationLevel },
  SummarizeDatabaseInsightResourceStatisticsRequest: { DatabaseType: databaseType, SortBy: 'utilizationPercent usage usageChangePercent databaseName databaseType' },
  SummarizeDatabaseInsightResourceUsageRequest: { DatabaseType: databaseType },
  SummarizeDatabaseInsightResourceUsageTrendRequest: { DatabaseType: databaseType, SortBy: 'endTimestamp usage capacity' },
  SummarizeDatabaseInsightResourceUtilizationInsightRequest: { DatabaseType: databaseType },
  SummarizeStrandorInsightResourceCapacityTrendRequest: { SortBy: 'id name' },
  SummarizeStrandorInsightResourceCapacityTrendAggregatedRequest: { SortBy: 'endTimestamp capacity' },
  SummarizeStrandorInsightResourceForecastTrendRequest: { Statistic: statistic, ForecastModel: forecastModel, SortBy: 'id name daysToReachCapacity' },
  SummarizeStrandorInsightResourceForecastTrendAggregatedRequest: { Statistic: statistic, ForecastModel: forecastModel },
  SummarizeStrandorInsightResourceStatisticsRequest: { SortBy: 'utilizationPercent usage usageChangePercent' },
  SummarizeStrandorInsightResourceUsageRequest: { SortBy: 'utilizationPercent usage capacity usageChangePercent' },
  SummarizeStrandorMembersRequest: { SortBy: 'name displayName entityType' },
  SummarizeHostInsightResourceCapacityTrendRequest: { PlatformType: platformType, UtilizationLevel: utilizationLevel, SortBy: 'endTimestamp capacity' },
  SummarizeHostInsightResourceForecastTrendRequest: { PlatformType: platformType, Statistic: statistic, ForecastModel: forecastModel, UtilizationLevel: utilizationLevel },
  SummarizeHostInsightResourceStatisticsRequest: { PlatformType: platformType, SortBy: 'utilizationPercent usage usageChangePercent hostName platformType' },
  SummarizeHostInsightResourceUsageRequest: { PlatformType: platformType },
  SummarizeHostInsightResourceUsageTrendRequest: { PlatformType: platformType, SortBy: 'endTimestamp usage capacity' },
  SummarizeHostInsightResourceUtilizationInsightRequest: { PlatformType: platformType },
  SummarizeSqlInsightsRequest: { DatabaseType: databaseType },
  SummarizeSqlStatisticsRequest: {
    DatabaseType: databaseType,
    SortBy:
      'databaseTimeInSec executionsPerHour executionsCount cpuTimeInSec ioTimeInSec inefficientWaitTimeInSec responseTimeInSec planCount variability averageActiveSessions databaseTimePct inefficiencyInPct changeInCpuTimeInPct changeInIoTimeInPct changeInInefficientWaitTimeInPct changeInResponseTimeInPct changeInAverageActiveSessionsInPct changeInExecutionsPerHourInPct changeInInefficiencyInPct',
    Category:
      'DEGRADING VARIANT INEFFICIENT CHANGING_PLANS IMPROVING DEGRADING_VARIANT DEGRADING_INEFFICIENT DEGRADING_CHANGING_PLANS DEGRADING_INCREASING_IO DEGRADING_INCREASING_CPU DEGRADING_INCREASING_INEFFICIENT_WAIT DEGRADING_CHANGING_PLANS_AND_INCREASING_IO DEGRADING_CHANGING_PLANS_AND_INCREASING_CPU DEGRADING_CHANGING_PLANS_AND_INCREASING_INEFFICIENT_WAIT VARIANT_INEFFICIENT VARIANT_CHANGING_PLANS VARIANT_INCREASING_IO VARIANT_INCREASING_CPU VARIANT_INCREASING_INEFFICIENT_WAIT VARIANT_CHANGING_PLANS_AND_INCREASING_IO VARIANT_CHANGING_PLANS_AND_INCREASING_CPU VARIANT_CHANGING_PLANS_AND_INCREASING_INEFFICIENT_WAIT INEFFICIENT_CHANGING_PLANS INEFFICIENT_INCREASING_INEFFICIENT_WAIT INEFFICIENT_CHANGING_PLANS_AND_INCREASING_INEFFICIENT_WAIT',
  },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface OperationsInsightsRequests extends Rows {}

export const requests = defineRequests<OperationsInsightsRequests>(rows);
