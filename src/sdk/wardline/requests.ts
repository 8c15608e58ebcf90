/*
 * Builds the request table of one service from three shared fragments plus a few rows with their
 * own words. A row either uses a fragment as it is or spreads it next to other parameters, and the
 * finished table goes to defineRequests.
 */
import { defineRequests, type RequestRows } from '../common/define';

/**
 * The fragments need their own `as const`: the one on the table does not reach into variables it
 * refers to, so without it these strings would widen to `string`.
 */
const access = { AccessLevel: 'RESTRICTED ACCESSIBLE' } as const;
const byName = { SortBy: 'timeCreated displayName' } as const;
const byRisk = { SortBy: 'displayName riskLevel' } as const;

/**
 * Spreading merges parameters: ListTargetsRequest gets AccessLevel 'RESTRICTED ACCESSIBLE' and
 * SortBy 'timeCreated displayName'. Rows naming a bare fragment share one object, so editing a
 * fragment changes all its rows.
 */
const rows = {
  ListConditionMetadataTypesRequest: byName,
  ListDataMaskRulesRequest: { ...access, ...byName },
  ListDetectorRecipeDetectorRulesRequest: byRisk,
  ListDetectorRecipesRequest: { ...access, ...byName },
  ListDetectorRulesRequest: byName,
  ListDetectorsRequest: byName,
  ListImpactedResourcesRequest: { SortBy: 'timeCreated' },
  ListManagedListTypesRequest: byRisk,
  ListManagedListsRequest: byName,
  ListPoliciesRequest: byName,
  ListProblemHistoriesRequest: { SortBy: 'timeCreated' },
  ListProblemsRequest: { ...access, SortBy: 'riskLevel timeLastDetected resourceName' },
  ListRecommendationsRequest: { SortBy: 'riskLevel timeCreated', ...access },
  ListResourceTypesRequest: byRisk,
  ListResponderActivitiesRequest: { SortBy: 'timeCreated responderRuleName' },
  ListResponderExecutionsRequest: { ...access, ResponderType: 'REMEDIATION NOTIFICATION', SortBy: 'timeCreated responderRuleName resourceName timeCompleted' },
  ListResponderRecipeResponderRulesRequest: byRisk,
  ListResponderRecipesRequest: { ...access, ...byName },
  ListResponderRulesRequest: byName,
  ListTargetDetectorRecipeDetectorRulesRequest: byRisk,
  ListTargetDetectorRecipesRequest: byName,
  ListTargetResponderRecipeResponderRulesRequest: byRisk,
  ListTargetResponderRecipesRequest: byName,
  ListTargetsRequest: { ...access, ...byName },
  RequestSummarizedActivityProblemsRequest: access,
  RequestSummarizedProblemsRequest: access,
  RequestSummarizedResponderExecutionsRequest: access,
  RequestSummarizedTrendProblemsRequest: access,
  RequestSummarizedTrendResponderExecutionsRequest: access,
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface WardlineRequests extends Rows {}

export const requests = defineRequests<WardlineRequests>(rows);
