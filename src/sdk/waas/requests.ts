/*
 * Holds, for the list requests of one service, the words that belong to each enumerated parameter,
 * written as one string with spaces between them. The table is checked against RequestRows, and
 * both its values and its type are then handed to defineRequests, whose result is the only value
 * exported.
 */
import { defineRequests, type RequestRows } from '../common/define';

/**
 * `as const` keeps each string as a literal type, so the words stay visible to the type system.
 * `satisfies` checks the shape without replacing that narrower type, as an annotation would.
 */
const rows = {
  ListHttpRedirectsRequest: { SortOrder: 'ASC DESC', SortBy: 'id domain target displayName' },
  ListAddressListsRequest: { SortBy: 'id name timeCreated', SortOrder: 'ASC DESC' },
  ListCertificatesRequest: { SortBy: 'id compartmentId displayName notValidAfter timeCreated', SortOrder: 'ASC DESC' },
  ListCustomProtectionRulesRequest: { SortBy: 'id compartmentId displayName modSecurityRuleId timeCreated', SortOrder: 'ASC DESC' },
  ListEdgeSubnetsRequest: { SortBy: 'cidr region timeModified', SortOrder: 'ASC DESC' },
  ListProtectionRulesRequest: { Action: 'OFF DETECT BLOCK' },
  ListRecommendationsRequest: { RecommendedAction: 'DETECT BLOCK' },
  ListWaasPoliciesRequest: { SortBy: 'id displayName timeCreated', SortOrder: 'ASC DESC' },
  ListWaasPolicyCustomProtectionRulesRequest: { Action: 'DETECT BLOCK' },
  ListWafBlockedRequestsRequest: { WafFeature: 'PROTECTION_RULES JS_CHALLENGE ACCESS_RULES THREAT_FEEDS HUMAN_INTERACTION_CHALLENGE DEVICE_FINGERPRINT_CHALLENGE CAPTCHA ADDRESS_RATE_LIMITING' },
  ListWafLogsRequest: { Action: 'BLOCK DETECT BYPASS LOG REDIRECTED', HttpMethod: 'OPTIONS GET HEAD POST PUT DELETE TRACE CONNECT', LogType: 'ACCESS PROTECTION_RULES JS_CHALLENGE CAPTCHA ACCESS_RULES THREAT_FEEDS HUMAN_INTERACTION_CHALLENGE DEVICE_FINGERPRINT_CHALLENGE ADDRESS_RATE_LIMITING' },
  ListWorkRequestsRequest: { SortBy: 'id status timeAccepted timeStarted timeFinished operationType', SortOrder: 'ASC DESC' },
} as const satisfies RequestRows;
type Rows = typeof rows;
/**
 * An interface cannot extend a `typeof` expression directly, so the alias above is needed.
 */
export interface WaasRequests extends Rows {}

export const requests = defineRequests<WaasRequests>(rows);
