import { defineRequests, type RequestRows } from '../common/define';

const attributeFields = 'key displayName description entityKey lifecycleState timeCreated externalDataType externalKey length precision scale isNullable uri path minCollectionCount maxCollectionCount datatypeEntityKey externalDatatypeEntityKey parentAttributeKey externalParentAttributeKey position typeKey';
const attributeTagFields = 'key name termKey termPath termDescription lifecycleState timeCreated uri glossaryKey attributeKey';
const connectionFields = 'key displayName description dataAssetKey typeKey timeCreated externalKey lifecycleState isDefault uri';
const customPropertyFields = 'key displayName description dataType namespaceName lifecycleState timeCreated';
const dataAssetFields = 'key displayName description catalogId externalKey typeKey lifecycleState timeCreated uri';
const dataAssetTagFields = 'key name termKey termPath termDescription lifecycleState timeCreated uri glossaryKey dataAssetKey';
const entityFields = 'key displayName description dataAssetKey timeCreated timeUpdated updatedById lifecycleState folderKey folderName externalKey path uri';
const entityTagFields = 'key name termKey termPath termDescription lifecycleState timeCreated uri glossaryKey entityKey';
const folderFields = 'key displayName description parentFolderKey path dataAssetKey externalKey timeExternal timeCreated lifecycleState uri';
const folderTagFields = 'key name termKey termPath termDescription lifecycleState timeCreated uri glossaryKey folderKey';
const jobLogFields = 'key jobExecutionKey severity timeCreated logMessage uri';
const jobMetricsFields = 'key description displayName timeInserted category subCategory unit value batchKey jobExecutionKey timeCreated uri';
const namespaceFields = 'key displayName description lifecycleState timeCreated';
const patternFields = 'key displayName description catalogId expression lifecycleState timeCreated';
const termRelationshipFields = 'key displayName description relatedTermKey relatedTermDisplayName parentTermKey parentTermDisplayName lifecycleState timeCreated uri';
const termFields = 'key displayName description glossaryKey parentTermKey isAllowedToHaveChildTerms path lifecycleState timeCreated workflowStatus associatedObjectCount uri';
const sorted = { SortBy: 'TIMECREATED DISPLAYNAME', SortOrder: 'ASC DESC' } as const;

const rows = {
  GetAttributeRequest: { Fields: attributeFields },
  GetAttributeTagRequest: { Fields: attributeTagFields },
  GetConnectionRequest: { Fields: connectionFields },
  GetCustomPropertyRequest: { Fields: customPropertyFields },
  GetDataAssetRequest: { Fields: dataAssetFields },
  GetDataAssetTagRequest: { Fields: dataAssetTagFields },
  GetEntityRequest: { Fields: entityFields },
  GetEntityTagRequest: { Fields: entityTagFields },
  GetFolderRequest: { Fields: folderFields },
  GetFolderTagRequest: { Fields: folderTagFields },
  GetGlossaryRequest: { Fields: 'key displayName description catalogId lifecycleState timeCreated timeUpdated createdById updatedById owner workflowStatus uri' },
  GetJobRequest: {
    Fields:
      'key displayName description catalogId lifecycleState timeCreated timeUpdated jobType scheduleCronExpression timeScheduleBegin timeScheduleEnd scheduleType connectionKey jobDefinitionKey internalVersion executionCount timeOfLatestExecution executions createdById updatedById uri jobDefinitionName errorCode errorMessage',
  },
  GetJobDefinitionRequest: {
    Fields: 'key displayName description catalogId jobType isIncremental dataAssetKey connectionKey internalVersion lifecycleState timeCreated timeUpdated createdById updatedById uri isSampleDataExtracted sampleDataSizeInMBs timeLatestExecutionStarted timeLatestExecutionEnded jobExecutionState scheduleType properties',
  },
  GetJobExecutionRequest: { Fields: 'key jobKey jobType subType parentKey scheduleInstanceKey lifecycleState timeCreated timeStarted timeEnded errorCode errorMessage processKey externalUrl eventKey dataEntityKey createdById updatedById properties uri' },
  GetJobLogRequest: { Fields: jobLogFields },
  GetJobMetricsRequest: { Fields: jobMetricsFields },
  GetNamespaceRequest: { Fields: namespaceFields },
  GetPatternRequest: { Fields: patternFields },
  GetTermRequest: { Fields: 'key displayName description glossaryKey parentTermKey isAllowedToHaveChildTerms path lifecycleState timeCreated timeUpdated createdById updatedById owner workflowStatus uri relatedTerms associatedObjectCount associatedObjects' },
  GetTermRelationshipRequest: { Fields: termRelationshipFields },
  GetTypeRequest: { Fields: 'key description name catalogId properties isInternal isTag isApproved typeCategory externalTypeName lifecycleState uri' },
  ListAggregatedPhysicalEntitiesRequest: { Fields: 'key displayName description dataAssetKey timeCreated timeUpdated createdById updatedById lifecycleState externalKey timeExternal timeStatusUpdated isLogical isPartition folderKey folderName typeKey path harvestStatus lastJobKey uri properties', ...sorted },
  ListAttributeTagsRequest: { Fields: attributeTagFields, ...sorted },
  ListAttributesRequest: { Fields: attributeFields, SortBy: 'TIMECREATED DISPLAYNAME POSITION', SortOrder: 'ASC DESC' },
  ListCatalogPrivateEndpointsRequest: { SortOrder: 'ASC DESC', SortBy: 'TIMECREATED DISPLAYNAME' },
  ListCatalogsRequest: { SortOrder: 'ASC DESC', SortBy: 'TIMECREATED DISPLAYNAME' },
  ListConnectionsRequest: { Fields: connectionFields, ...sorted },
  ListCustomPropertiesRequest: {
    TypeName:
      'DATA_ASSET VANTOR_DATA_WAREHOUSE HIVE KAFKA KYR_OPEN_DATABASE KYR_OBJECT_STORAGE VANTOR_TRANSACTION_PROCESSING KYR_DATABASE POSTGRESQL MICROSOFT_AZURE_SQL_DATABASE MICROSOFT_SQL_SERVER IBM_DB2 DATA_ENTITY LOGICAL_ENTITY TABLE VIEW ATTRIBUTE FOLDER KYR_ANALYTICS_SUBJECT_AREA_COLUMN KYR_ANALYTICS_LOGICAL_COLUMN KYR_ANALYTICS_PHYSICAL_COLUMN KYR_ANALYTICS_ANALYSIS_COLUMN KYR_ANALYTICS_SERVER KYR_ANALYTICS_CLOUD_SERVICE KYR_ANALYTICS_SUBJECT_AREA KYR_ANALYTICS_DASHBOARD KYR_ANALYTICS_BUSINESS_MODEL KYR_ANALYTICS_PHYSICAL_DATABASE KYR_ANALYTICS_PHYSICAL_SCHEMA KYR_ANALYTICS_PRESENTATION_TABLE KYR_ANALYTICS_LOGICAL_TABLE KYR_ANALYTICS_PHYSICAL_TABLE KYR_ANALYTICS_ANALYSIS DATABASE_SCHEMA TOPIC CONNECTION GLOSSARY TERM CATEGORY FILE BUCKET MESSAGE UNRECOGNIZED_FILE',
    Fields: customPropertyFields,
    SortOrder: 'ASC DESC',
    SortBy: 'DISPLAYNAME USAGECOUNT',
  },
  ListDataAssetTagsRequest: { Fields: dataAssetTagFields, ...sorted },
  ListDataAssetsRequest: { Fields: dataAssetFields, ...sorted },
  ListDerivedLogicalEntitiesRequest: sorted,
  ListEntitiesRequest: { Fields: entityFields, ...sorted },
  ListEntityTagsRequest: { Fields: entityTagFields, ...sorted },
  ListFolderTagsRequest: { Fields: folderTagFields, ...sorted },
  ListFoldersRequest: { Fields: folderFields, ...sorted },
  ListGlossariesRequest: { Fields: 'key displayName description catalogId lifecycleState timeCreated uri workflowStatus', ...sorted },
  ListJobDefinitionsRequest: {
    Fields: 'key displayName description catalogId jobType connectionKey lifecycleState timeCreated isSampleDataExtracted uri timeLatestExecutionStarted timeLatestExecutionEnded jobExecutionState scheduleType',
    SortBy: 'TIMECREATED DISPLAYNAME TIMELATESTEXECUTIONSTARTED',
    SortOrder: 'ASC DESC',
  },
  ListJobExecutionsRequest: { Fields: 'key jobKey jobType parentKey scheduleInstanceKey lifecycleState timeCreated timeStarted timeEnded uri', SortBy: 'TIMECREATED', SortOrder: 'ASC DESC' },
  ListJobLogsRequest: { Fields: jobLogFields, ...sorted },
  ListJobMetricsRequest: { Fields: jobMetricsFields, ...sorted },
  ListJobsRequest: { Fields: 'key displayName description catalogId jobDefinitionKey lifecycleState timeCreated timeUpdated createdById updatedById jobType scheduleCronExpression timeScheduleBegin scheduleType executionCount timeOfLatestExecution executions uri jobDefinitionName errorCode errorMessage', ...sorted },
  ListMetastoresRequest: { SortOrder: 'ASC DESC', SortBy: 'TIMECREATED DISPLAYNAME' },
  ListNamespacesRequest: { ...sorted, Fields: namespaceFields },
  ListPatternsRequest: { Fields: patternFields, ...sorted },
  ListRulesRequest: { Fields: 'key displayName ruleType externalKey referencedFolderKey referencedFolderName referencedEntityKey referencedEntityName referencedRuleKey referencedRuleName originType lifecycleState timeCreated uri', ...sorted },
  ListTagsRequest: { Fields: termFields, ...sorted },
  ListTermRelationshipsRequest: { Fields: termRelationshipFields, ...sorted },
  ListTermsRequest: { Fields: termFields, ...sorted },
  ListTypesRequest: { Fields: 'key description name catalogId lifecycleState typeCategory uri', ...sorted },
  ListWorkRequestErrorsRequest: { SortBy: 'CODE TIMESTAMP', SortOrder: 'ASC DESC' },
  ListWorkRequestLogsRequest: { SortBy: 'MESSAGE TIMESTAMP', SortOrder: 'ASC DESC' },
  ObjectStatsRequest: sorted,
  SearchCriteriaRequest: sorted,
  UsersRequest: sorted,
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface DataCatalogRequests extends Rows {}

export const requests = defineRequests<DataCatalogRequests>(rows);
