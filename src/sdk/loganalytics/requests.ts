import { defineRequests, type RequestRows } from '../common/define';

const order = { SortOrder: 'ASC DESC' } as const;
const byName = { SortBy: 'name', SortOrder: 'ASC DESC' } as const;

const rows = {
  BatchGetBasicInfoRequest: { ...order, BasicLabelSortBy: 'name priority' },
  ExtractStructuredLogFieldPathsRequest: { ParserType: 'XML JSON DELIMITED' },
  ExtractStructuredLogHeaderPathsRequest: { ParserType: 'XML JSON DELIMITED' },
  GetPreferencesRequest: { ...order, SortBy: 'name' },
  GetQueryResultRequest: { OutputMode: 'JSON_ROWS' },
  ListAssociableEntitiesRequest: { Type: 'ELIGIBLE INELIGIBLE', SortBy: 'entityName entityTypeName host agentId', ...order },
  ListAssociatedEntitiesRequest: { ...order, SortBy: 'entityName entityTypeDisplayName associationCount' },
  ListAutoAssociationsRequest: { SortBy: 'isEnabled', ...order },
  ListCategoriesRequest: { ...order, SortBy: 'displayName type' },
  ListConfigWorkRequestsRequest: { ...order, SortBy: 'timeAccepted' },
  ListEntityAssociationsRequest: { DirectOrAllAssociations: 'DIRECT ALL', ...order, SortBy: 'timeCreated timeUpdated name' },
  ListEntitySourceAssociationsRequest: { LifeCycleState: 'ALL ACCEPTED IN_PROGRESS SUCCEEDED FAILED', ...order, SortBy: 'sourceDisplayName timeLastAttempted status' },
  ListFieldsRequest: { ParserType: 'ALL REGEX XML JSON VDL DELIMITED', ...order, SortBy: 'name dataType' },
  ListLabelSourceDetailsRequest: { ...order, LabelSourceSortBy: 'sourceDisplayName labelFieldDisplayName' },
  ListLabelsRequest: { IsSystem: 'ALL CUSTOM BUILT_IN', LabelPriority: 'NONE LOW MEDIUM HIGH', ...order, LabelSortBy: 'name priority sourceUsing' },
  ListLogAnalyticsTolvBridgesRequest: { ...order, SortBy: 'timeCreated timeUpdated displayName' },
  ListLogAnalyticsEntitiesRequest: { IsManagementAgentIdNull: 'true false', ...order, SortBy: 'timeCreated timeUpdated name' },
  ListLogAnalyticsEntityTopologyRequest: { ...order, SortBy: 'timeCreated timeUpdated name' },
  ListLogAnalyticsEntityTypesRequest: { ...order, SortBy: 'timeCreated timeUpdated name' },
  ListLogAnalyticsLogGroupsRequest: { ...order, SortBy: 'timeCreated timeUpdated displayName' },
  ListLogAnalyticsObjectCollectionRulesRequest: { ...order, SortBy: 'timeUpdated timeCreated name' },
  ListLogSetsRequest: order,
  ListLookupsRequest: { Type: 'Lookup Dictionary', IsSystem: 'ALL CUSTOM BUILT_IN', SortBy: 'displayName status type updatedTime creationType', Status: 'ALL SUCCESSFUL FAILED INPROGRESS', ...order },
  ListMetaSourceTypesRequest: byName,
  ListParserFunctionsRequest: byName,
  ListParserMetaPluginsRequest: byName,
  ListParsersRequest: { SourceType: 'OS_FILE SYSLOG VDL OS_WINDOWS_SYS', ParserType: 'ALL REGEX XML JSON VDL DELIMITED', IsSystem: 'ALL CUSTOM BUILT_IN', ...order, SortBy: 'name type sourcesCount timeUpdated' },
  ListQueryWorkRequestsRequest: { ...order, SortBy: 'timeStarted timeExpires' },
  ListRecalledDataRequest: { SortBy: 'timeStarted timeDataStarted', ...order },
  ListResourceCategoriesRequest: { ...order, SortBy: 'resourceType categoryName resourceId' },
  ListScheduledTasksRequest: { ...order, SortBy: 'timeCreated timeUpdated displayName' },
  ListSourceAssociationsRequest: { LifeCycleState: 'ALL ACCEPTED IN_PROGRESS SUCCEEDED FAILED', ...order, SortBy: 'entityName timeLastAttempted status' },
  ListSourceEventTypesRequest: { IsSystem: 'ALL CUSTOM BUILT_IN', SortBy: 'eventType timeUpdated', ...order },
  ListSourceExtendedFieldDefinitionsRequest: { SortBy: 'baseFieldName regularExpression', ...order },
  ListSourceLabelOperatorsRequest: byName,
  ListSourceMetaFunctionsRequest: byName,
  ListSourcePatternsRequest: { SortBy: 'patternText', ...order },
  ListSourcesRequest: { IsSystem: 'ALL CUSTOM BUILT_IN', ...order, SortBy: 'name timeUpdated associationCount sourceType' },
  ListStorageWorkRequestErrorsRequest: { ...order, SortBy: 'timeCreated' },
  ListStorageWorkRequestsRequest: { ...order, SortBy: 'timeAccepted timeExpires timeFinished' },
  ListUploadFilesRequest: { ...order, SortBy: 'timeStarted name logGroupName sourceName status timeCreated fileName logGroup', Status: 'IN_PROGRESS SUCCESSFUL FAILED' },
  ListUploadsRequest: { ...order, SortBy: 'timeUpdated timeCreated name', WarningsFilter: 'WITH_WARNINGS WITHOUT_WARNINGS ALL' },
  ListWarningsRequest: { WarningState: 'ALL SUPPRESSED UNSUPPRESSED', ...order, SortBy: 'EntityType SourceName PatternText FirstReported WarningMessage Host EntityName InitialWarningDate' },
  RegisterLookupRequest: { Type: 'Lookup Dictionary' },
  TestParserRequest: { Scope: 'LOG_LINES LOG_ENTRIES LOG_LINES_LOG_ENTRIES' },
  ValidateAssociationParametersRequest: order,
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface LogAnalyticsRequests extends Rows {}

export const requests = defineRequests<LogAnalyticsRequests>(rows);
