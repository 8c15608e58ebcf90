import { defineClient, defineWaiter, type OperationRows } from '../common/define';
import { models } from './models';

const redirectRows = {
  changeHttpRedirectCompartment: { at: 'POST /httpRedirects/{httpRedirectId}/actions/changeCompartment', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ChangeHttpRedirectCompartmentDetails' },
  createHttpRedirect: { at: 'POST /httpRedirects', sends: 'hxr-request-id hxr-retry-token', takes: 'CreateHttpRedirectDetails', reads: 'hxr-request-id hxr-work-request-id' },
  deleteHttpRedirect: { at: 'DELETE /httpRedirects/{httpRedirectId}', sends: 'hxr-request-id hxr-retry-token if-match', reads: 'hxr-request-id hxr-work-request-id' },
  getHttpRedirect: { at: 'GET /httpRedirects/{httpRedirectId}', sends: 'hxr-request-id', gives: 'HttpRedirect' },
  listHttpRedirects: { at: 'GET /httpRedirects', query: 'compartmentId limit page sortOrder sortBy id displayName lifecycleState timeCreatedGreaterThanOrEqualTo timeCreatedLessThan', sends: 'hxr-request-id', gives: 'HttpRedirectSummary[]' },
  updateHttpRedirect: { at: 'PUT /httpRedirects/{httpRedirectId}', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'UpdateHttpRedirectDetails', reads: 'hxr-request-id hxr-work-request-id' },
} as const satisfies OperationRows;
type RedirectRows = typeof redirectRows;
export interface RedirectOperations extends RedirectRows {}
const redirectOperations: RedirectOperations = redirectRows;

export const RedirectWaiter = defineWaiter(redirectOperations, { states: { getHttpRedirect: 'DELETED' } });
export const RedirectClient = defineClient(redirectOperations, { name: 'RedirectClient', host: 'waas', version: '/20181116', models, waiter: RedirectWaiter });
export type RedirectClient = InstanceType<typeof RedirectClient>;
export const RedirectApiKeys = { ApiKey: 0, 0: 'ApiKey' } as const;

const waasRows = {
  acceptRecommendations: { at: 'POST /waasPolicies/{waasPolicyId}/actions/acceptWafConfigRecommendations', sends: 'hxr-request-id if-match', takes: 'protectionRuleKeys:text[]', reads: 'hxr-request-id hxr-work-request-id' },
  cancelWorkRequest: { at: 'DELETE /workRequests/{workRequestId}', sends: 'hxr-request-id hxr-retry-token if-match' },
  changeAddressListCompartment: { at: 'POST /addressLists/{addressListId}/actions/changeCompartment', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ChangeAddressListCompartmentDetails' },
  changeCertificateCompartment: { at: 'POST /certificates/{certificateId}/actions/changeCompartment', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ChangeCertificateCompartmentDetails' },
  changeCustomProtectionRuleCompartment: { at: 'POST /customProtectionRules/{customProtectionRuleId}/actions/changeCompartment', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ChangeCustomProtectionRuleCompartmentDetails' },
  changeWaasPolicyCompartment: { at: 'POST /waasPolicies/{waasPolicyId}/actions/changeCompartment', sends: 'if-match hxr-request-id hxr-retry-token', takes: 'ChangeWaasPolicyCompartmentDetails' },
  createAddressList: { at: 'POST /addressLists', sends: 'hxr-request-id hxr-retry-token', takes: 'CreateAddressListDetails', gives: 'AddressList', reads: 'hxr-request-id etag' },
  createCertificate: { at: 'POST /certificates', sends: 'hxr-request-id hxr-retry-token', takes: 'CreateCertificateDetails', gives: 'Certificate', reads: 'hxr-request-id etag' },
  createCustomProtectionRule: { at: 'POST /customProtectionRules', sends: 'hxr-request-id hxr-retry-token', takes: 'CreateCustomProtectionRuleDetails', gives: 'CustomProtectionRule', reads: 'hxr-request-id etag' },
  createWaasPolicy: { at: 'POST /waasPolicies', sends: 'hxr-request-id hxr-retry-token', takes: 'CreateWaasPolicyDetails', reads: 'hxr-request-id etag hxr-work-request-id' },
  deleteAddressList: { at: 'DELETE /addressLists/{addressListId}', sends: 'hxr-request-id hxr-retry-token if-match' },
  deleteCertificate: { at: 'DELETE /certificates/{certificateId}', sends: 'hxr-request-id hxr-retry-token if-match' },
  deleteCustomProtectionRule: { at: 'DELETE /customProtectionRules/{customProtectionRuleId}', sends: 'hxr-request-id hxr-retry-token if-match' },
  deleteWaasPolicy: { at: 'DELETE /waasPolicies/{waasPolicyId}', sends: 'hxr-request-id hxr-retry-token if-match', reads: 'hxr-request-id hxr-work-request-id' },
  getAddressList: { at: 'GET /addressLists/{addressListId}', sends: 'hxr-request-id', gives: 'AddressList' },
  getCertificate: { at: 'GET /certificates/{certificateId}', sends: 'hxr-request-id', gives: 'Certificate' },
  getCustomProtectionRule: { at: 'GET /customProtectionRules/{customProtectionRuleId}', sends: 'hxr-request-id', gives: 'CustomProtectionRule' },
  getDeviceFingerprintChallenge: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/deviceFingerprintChallenge', sends: 'hxr-request-id', gives: 'DeviceFingerprintChallenge' },
  getHumanInteractionChallenge: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/humanInteractionChallenge', sends: 'hxr-request-id', gives: 'HumanInteractionChallenge' },
  getJsChallenge: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/jsChallenge', sends: 'hxr-request-id', gives: 'JsChallenge' },
  getPolicyConfig: { at: 'GET /waasPolicies/{waasPolicyId}/policyConfig', sends: 'hxr-request-id', gives: 'PolicyConfig' },
  getProtectionRule: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/protectionRules/{protectionRuleKey}', sends: 'hxr-request-id', gives: 'ProtectionRule' },
  getProtectionSettings: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/protectionSettings', sends: 'hxr-request-id', gives: 'ProtectionSettings' },
  getWaasPolicy: { at: 'GET /waasPolicies/{waasPolicyId}', sends: 'hxr-request-id', gives: 'WaasPolicy' },
  getWafAddressRateLimiting: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/addressRateLimiting', sends: 'hxr-request-id', gives: 'AddressRateLimiting' },
  getWafConfig: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig', sends: 'hxr-request-id', gives: 'WafConfig' },
  getWorkRequest: { at: 'GET /workRequests/{workRequestId}', sends: 'hxr-request-id', gives: 'WorkRequest', reads: 'etag Retry-After:number hxr-request-id' },
  listAccessRules: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/accessRules', query: 'limit page', sends: 'hxr-request-id', gives: 'AccessRule[]', reads: 'etag hxr-next-page hxr-request-id' },
  listAddressLists: { at: 'GET /addressLists', query: 'limit page sortBy sortOrder compartmentId id name lifecycleState timeCreatedGreaterThanOrEqualTo timeCreatedLessThan', sends: 'hxr-request-id', gives: 'AddressListSummary[]' },
  listCachingRules: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/cachingRules', query: 'limit page', sends: 'hxr-request-id', gives: 'CachingRuleSummary[]', reads: 'etag hxr-next-page hxr-request-id' },
  listCaptchas: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/captchas', query: 'limit page', sends: 'hxr-request-id', gives: 'Captcha[]', reads: 'etag hxr-next-page hxr-request-id' },
  listCertificates: { at: 'GET /certificates', query: 'limit page sortBy sortOrder compartmentId id displayName lifecycleState timeCreatedGreaterThanOrEqualTo timeCreatedLessThan', sends: 'hxr-request-id', gives: 'CertificateSummary[]' },
  listCustomProtectionRules: { at: 'GET /customProtectionRules', query: 'compartmentId limit page sortBy sortOrder id displayName lifecycleState timeCreatedGreaterThanOrEqualTo timeCreatedLessThan', sends: 'hxr-request-id', gives: 'CustomProtectionRuleSummary[]' },
  listEdgeSubnets: { at: 'GET /edgeSubnets', query: 'limit page sortBy sortOrder', sends: 'hxr-request-id', gives: 'EdgeSubnet[]' },
  listGoodBots: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/goodBots', query: 'limit page', sends: 'hxr-request-id', gives: 'GoodBot[]', reads: 'etag hxr-request-id hxr-next-page' },
  listProtectionRules: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/protectionRules', query: 'limit page modSecurityRuleId action', sends: 'hxr-request-id', gives: 'ProtectionRule[]', reads: 'etag hxr-next-page hxr-request-id' },
  listRecommendations: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/recommendations', query: 'recommendedAction limit page', sends: 'hxr-request-id', gives: 'Recommendation[]', reads: 'etag hxr-next-page hxr-request-id' },
  listThreatFeeds: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/threatFeeds', query: 'limit page', sends: 'hxr-request-id', gives: 'ThreatFeed[]', reads: 'etag hxr-request-id hxr-next-page' },
  listWaasPolicies: { at: 'GET /waasPolicies', query: 'compartmentId limit page sortBy sortOrder id displayName lifecycleState timeCreatedGreaterThanOrEqualTo timeCreatedLessThan', sends: 'hxr-request-id', gives: 'WaasPolicySummary[]' },
  listWaasPolicyCustomProtectionRules: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/customProtectionRules', query: 'limit page modSecurityRuleId action', sends: 'hxr-request-id', gives: 'WaasPolicyCustomProtectionRuleSummary[]', reads: 'etag hxr-next-page hxr-request-id' },
  listWafBlockedRequests: { at: 'GET /waasPolicies/{waasPolicyId}/reports/waf/blocked', query: 'timeObservedGreaterThanOrEqualTo timeObservedLessThan limit page wafFeature', sends: 'hxr-request-id', gives: 'WafBlockedRequest[]', reads: 'hxr-request-id hxr-next-page' },
  listWafLogs: {
    at: 'GET /waasPolicies/{waasPolicyId}/wafLogs',
    query: 'limit page timeObservedGreaterThanOrEqualTo timeObservedLessThan textContains accessRuleKey action clientAddress countryCode countryName fingerprint httpMethod incidentKey logType originAddress referrer requestUrl responseCode threatFeedKey userAgent protectionRuleKey',
    sends: 'hxr-request-id',
    gives: 'WafLog[]',
    reads: 'hxr-request-id hxr-next-page',
  },
  listWafRequests: { at: 'GET /waasPolicies/{waasPolicyId}/reports/waf/requests', query: 'timeObservedGreaterThanOrEqualTo timeObservedLessThan limit page', sends: 'hxr-request-id', gives: 'WafRequest[]', reads: 'hxr-request-id hxr-next-page' },
  listWafTraffic: { at: 'GET /waasPolicies/{waasPolicyId}/reports/waf/traffic', query: 'timeObservedGreaterThanOrEqualTo timeObservedLessThan limit page', sends: 'hxr-request-id', gives: 'WafTrafficDatum[]', reads: 'hxr-request-id hxr-next-page' },
  listWhitelists: { at: 'GET /waasPolicies/{waasPolicyId}/wafConfig/whitelists', query: 'limit page', sends: 'hxr-request-id', gives: 'Whitelist[]', reads: 'etag hxr-request-id hxr-next-page' },
  listWorkRequests: { at: 'GET /workRequests', query: 'waasPolicyId compartmentId limit page sortBy sortOrder', sends: 'hxr-request-id', gives: 'WorkRequestSummary[]' },
  purgeCache: { at: 'POST /waasPolicies/{waasPolicyId}/actions/purgeCache', sends: 'hxr-request-id if-match', takes: 'PurgeCache', reads: 'hxr-request-id hxr-work-request-id' },
  updateAccessRules: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/accessRules', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'accessRules:AccessRule[]', reads: 'hxr-request-id hxr-work-request-id' },
  updateAddressList: { at: 'PUT /addressLists/{addressListId}', sends: 'hxr-request-id if-match', takes: 'UpdateAddressListDetails', gives: 'AddressList', reads: 'hxr-request-id etag' },
  updateCachingRules: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/cachingRules', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'cachingRulesDetails:CachingRule[]', reads: 'hxr-request-id hxr-work-request-id' },
  updateCaptchas: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/captchas', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'captchas:Captcha[]', reads: 'hxr-request-id hxr-work-request-id' },
  updateCertificate: { at: 'PUT /certificates/{certificateId}', sends: 'hxr-request-id if-match', takes: 'UpdateCertificateDetails', gives: 'Certificate', reads: 'hxr-request-id etag' },
  updateCustomProtectionRule: { at: 'PUT /customProtectionRules/{customProtectionRuleId}', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'UpdateCustomProtectionRuleDetails', gives: 'CustomProtectionRule', reads: 'hxr-request-id etag' },
  updateDeviceFingerprintChallenge: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/deviceFingerprintChallenge', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'updateDeviceFingerprintChallengeDetails:DeviceFingerprintChallenge', reads: 'hxr-request-id hxr-work-request-id' },
  updateGoodBots: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/goodBots', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'goodBots:GoodBot[]', reads: 'hxr-request-id hxr-work-request-id' },
  updateHumanInteractionChallenge: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/humanInteractionChallenge', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'updateHumanInteractionChallengeDetails:HumanInteractionChallenge', reads: 'hxr-request-id hxr-work-request-id' },
  updateJsChallenge: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/jsChallenge', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'updateJsChallengeDetails:JsChallenge', reads: 'hxr-request-id hxr-work-request-id' },
  updatePolicyConfig: { at: 'PUT /waasPolicies/{waasPolicyId}/policyConfig', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'updatePolicyConfigDetails:PolicyConfig', reads: 'hxr-request-id hxr-work-request-id' },
  updateProtectionRules: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/protectionRules', sends: 'hxr-request-id if-match', takes: 'protectionRules:ProtectionRuleAction[]', reads: 'hxr-request-id hxr-work-request-id' },
  updateProtectionSettings: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/protectionSettings', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'updateProtectionSettingsDetails:ProtectionSettings', reads: 'hxr-request-id hxr-work-request-id' },
  updateThreatFeeds: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/threatFeeds', sends: 'hxr-request-id if-match', takes: 'threatFeeds:ThreatFeedAction[]', reads: 'hxr-request-id hxr-work-request-id' },
  updateWaasPolicy: { at: 'PUT /waasPolicies/{waasPolicyId}', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'UpdateWaasPolicyDetails', reads: 'hxr-request-id hxr-work-request-id' },
  updateWaasPolicyCustomProtectionRules: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/customProtectionRules', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'updateCustomProtectionRulesDetails:CustomProtectionRuleSetting[]', reads: 'hxr-request-id hxr-work-request-id' },
  updateWafAddressRateLimiting: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/addressRateLimiting', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'updateWafAddressRateLimitingDetails:AddressRateLimiting', reads: 'hxr-request-id hxr-work-request-id' },
  updateWafConfig: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'updateWafConfigDetails:WafConfig', reads: 'hxr-request-id hxr-work-request-id' },
  updateWhitelists: { at: 'PUT /waasPolicies/{waasPolicyId}/wafConfig/whitelists', sends: 'hxr-request-id hxr-retry-token if-match', takes: 'whitelists:Whitelist[]', reads: 'hxr-request-id hxr-work-request-id' },
} as const satisfies OperationRows;
type WaasRows = typeof waasRows;
export interface WaasOperations extends WaasRows {}
const waasOperations: WaasOperations = waasRows;

export const WaasWaiter = defineWaiter(waasOperations, {
  states: {
    getAddressList: 'DELETED',
    getCertificate: 'DELETED',
    getCustomProtectionRule: 'DELETED',
    getWaasPolicy: 'DELETED',
    getWorkRequest: null,
  },
});

export const WaasClient = defineClient(waasOperations, { name: 'WaasClient', host: 'waas', version: '/20181116', models, waiter: WaasWaiter });
export type WaasClient = InstanceType<typeof WaasClient>;
export const WaasApiKeys = { ApiKey: 0, 0: 'ApiKey' } as const;
