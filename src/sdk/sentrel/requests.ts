import { defineRequests, type RequestRows } from '../common/define';

const accessLevels = 'RESTRICTED ACCESSIBLE';
const objectTypes = 'ALL TABLE EDITIONING_VIEW';
const timeOrName = 'TIMECREATED DISPLAYNAME';
const nameOrTime = 'displayName timeCreated';
const userSortKeys = 'userName userCategory accountStatus timeLastLogin targetId timeUserCreated authenticationType timePasswordChanged';
const scopedAndSorted = { AccessLevel: accessLevels, SortOrder: 'ASC DESC' } as const;
const assessmentFilters = { Type: 'LATEST SAVED SAVE_SCHEDULE COMPARTMENT', TriggeredBy: 'USER SYSTEM' } as const;

const rows = {
  GetCompatibleFormatsForSensitiveTypesRequest: { AccessLevel: accessLevels },
  ListAlertAnalyticsRequest: { ...scopedAndSorted, SortBy: nameOrTime, SummaryField: 'alertType targetIds targetNames alertSeverity alertStatus timeCreated policyId open closed critical high medium low alertcount', GroupBy: 'alertType targetIds targetNames alertSeverity alertStatus timeCreated policyId' },
  ListAlertPoliciesRequest: { ...scopedAndSorted, SortBy: nameOrTime },
  ListAlertsRequest: { ...scopedAndSorted, SortBy: nameOrTime, Field: 'id displayName alertType targetIds targetNames severity status operationTime operation operationStatus timeCreated timeUpdated policyId lifecycleState' },
  ListAuditArchiveRetrievalsRequest: { ...scopedAndSorted, SortBy: timeOrName },
  ListAuditEventAnalyticsRequest: {
    ...scopedAndSorted,
    SortBy: 'targetId targetClass targetName objectType dbUserName eventName auditEventTime clientHostname clientProgram clientId auditType',
    SummaryField:
      'auditEventTime dbUserName targetId targetName targetClass objectType clientHostname clientProgram clientId auditType eventName allRecord auditSettingsChange dbSchemaChange entitlementChange loginFailure loginSuccess allViolations realmViolations ruleViolations ddls dmls privilegeChanges auditSettingsEnables auditSettingsDisables selects creates alters drops grants revokes',
    GroupBy: 'auditEventTime dbUserName targetId targetName targetClass objectType clientHostname clientProgram clientId auditType eventName',
  },
  ListAuditEventsRequest: {
    ...scopedAndSorted,
    SortBy:
      'dbUserName targetName databaseType targetClass auditEventTime timeCollected osUserName operation operationStatus eventName errorCode errorMessage objectType objectName objectOwner clientHostname clientIp isAlerted actionTaken clientProgram commandText commandParam extendedEventAttributes auditLocation osTerminal clientId auditPolicies auditType',
  },
  ListAuditPoliciesRequest: { ...scopedAndSorted, SortBy: timeOrName },
  ListAuditProfileAnalyticsRequest: { AccessLevel: accessLevels, GroupBy: 'isPaidUsageEnabled' },
  ListAuditProfilesRequest: { ...scopedAndSorted, SortBy: timeOrName },
  ListAuditTrailAnalyticsRequest: { AccessLevel: accessLevels, GroupBy: 'location lifecycleState status targetId' },
  ListAuditTrailsRequest: { ...scopedAndSorted, SortBy: timeOrName },
  ListAvailableAuditVolumesRequest: { SortOrder: 'ASC DESC', SortBy: 'monthInConsideration volume trailLocation' },
  ListCollectedAuditVolumesRequest: { SortOrder: 'ASC DESC', SortBy: 'monthInConsideration onlineVolume archivedVolume' },
  ListColumnsRequest: { SortOrder: 'ASC DESC', SortBy: 'SCHEMANAME TABLENAME COLUMNNAME DATATYPE' },
  ListDiscoveryAnalyticsRequest: { GroupBy: 'targetId sensitiveDataModelId' },
  ListDiscoveryJobResultsRequest: { SortOrder: 'ASC DESC', SortBy: 'discoveryType timeFinished schemaName objectName columnName plannedAction' },
  ListDiscoveryJobsRequest: { ...scopedAndSorted, SortBy: 'timeStarted displayName' },
  ListFindingsRequest: { AccessLevel: accessLevels, Severity: 'HIGH MEDIUM LOW EVALUATE ADVISORY PASS' },
  ListGrantsRequest: { SortOrder: 'ASC DESC', SortBy: 'grantName grantType privilegeCategory depthLevel key' },
  ListLibraryMaskingFormatsRequest: { ...scopedAndSorted, SortBy: nameOrTime },
  ListMaskedColumnsRequest: { SortOrder: 'ASC DESC', SortBy: 'schemaName objectName', ObjectType: objectTypes },
  ListMaskingAnalyticsRequest: { GroupBy: 'targetId policyId' },
  ListMaskingColumnsRequest: { SortOrder: 'ASC DESC', SortBy: 'timeCreated schemaName objectName', DataType: 'CHARACTER DATE LOB NUMERIC', ObjectType: objectTypes },
  ListMaskingPoliciesRequest: { ...scopedAndSorted, SortBy: nameOrTime },
  ListMaskingReportsRequest: { ...scopedAndSorted, SortBy: 'timeMaskingFinished' },
  ListOnPremConnectorsRequest: { ...scopedAndSorted, SortBy: timeOrName },
  ListReportDefinitionsRequest: { ...scopedAndSorted, SortBy: 'TIMECREATED DISPLAYNAME DISPLAYORDER', Category: 'CUSTOM_REPORTS SUMMARY ACTIVITY_AUDITING' },
  ListReportsRequest: { ...scopedAndSorted, SortBy: 'timeGenerated displayName' },
  ListRolesRequest: { SortOrder: 'ASC DESC', SortBy: 'ROLENAME' },
  ListSchemasRequest: { SortOrder: 'ASC DESC', SortBy: 'SCHEMANAME' },
  ListSecurityAssessmentsRequest: { ...scopedAndSorted, SortBy: nameOrTime, ...assessmentFilters },
  ListSensitiveColumnsRequest: { SortOrder: 'ASC DESC', SortBy: 'timeCreated schemaName objectName columnName', ObjectType: objectTypes, Status: 'VALID INVALID', RelationType: 'NONE APP_DEFINED DB_DEFINED' },
  ListSensitiveDataModelsRequest: scopedAndSorted,
  ListSensitiveTypesRequest: scopedAndSorted,
  ListSentrelPrivateEndpointsRequest: { ...scopedAndSorted, SortBy: timeOrName },
  ListTablesRequest: { SortOrder: 'ASC DESC', SortBy: 'SCHEMANAME TABLENAME' },
  ListTargetAlertPolicyAssociationsRequest: scopedAndSorted,
  ListTargetDatabasesRequest: scopedAndSorted,
  ListUserAnalyticsRequest: { ...scopedAndSorted, SortBy: userSortKeys },
  ListUserAssessmentsRequest: { ...scopedAndSorted, SortBy: nameOrTime, ...assessmentFilters },
  ListUsersRequest: { ...scopedAndSorted, SortBy: userSortKeys },
  ListWorkRequestsRequest: { SortOrder: 'ASC DESC', SortBy: 'STARTTIME FINISHTIME' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface SentrelRequests extends Rows {}

export const requests = defineRequests<SentrelRequests>(rows);
