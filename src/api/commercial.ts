/*
 * Describes the purchase and subscription API as a table, with a row for each operation, and turns
 * the table into client code. A row gives the HTTP method and path, and where needed the names of
 * the query parameters, headers and body. `defineConsoleApi` reads the rows at load time and
 * returns the request creator, the functional form, the factory and the class that are exported at
 * the end. To add or change an operation, edit its row; there is no code per operation here.
 */
import { BaseAPI as ConsoleBaseAPI, defineConsoleApi, type OperationRow } from './consoleApi';

/**
 * The query parameters that most of the lists share, as names separated by spaces. An exclamation
 * mark means required: a call without that parameter throws before anything is sent. Rows insert
 * this text among their own names, and the order of the names is the order in the URL: `id name`
 * followed by this one gives id=&compartmentId=t&limit=2&sortOrder=ASC, however the caller orders
 * the arguments. It has to stay a constant string, so that the rows keep their exact text as their
 * type under `as const`.
 */
const page = 'compartmentId! limit page sortBy sortOrder';

/** The platform's private API for purchases and subscriptions. Its base path ends in "/20180827". */
const operations = {
  createCloudAccountRoleAssignment: {
    at: 'POST /cloudAccountRoleAssignments',
    sends: 'hxrRetryToken hxrRequestId',
    body: 'createCloudAccountRoleAssignmentDetails',
    raw: true,
  },
  createOperation: {
    at: 'POST /operations',
    sends: 'hxrRetryToken hxrRequestId',
    body: 'createOperationDetails',
    raw: true,
  },
  createOrder: {
    at: 'POST /orders',
    sends: 'hxrRetryToken hxrRequestId',
    body: 'createOrderDetails',
    raw: true,
  },
  createProfile: {
    at: 'POST /profiles',
    sends: 'hxrRetryToken hxrRequestId',
    body: 'createProfileDetails',
    raw: true,
  },
  createProfileProperty: {
    at: 'POST /profileProperties',
    sends: 'hxrRetryToken hxrRequestId',
    body: 'createProfilePropertyDetails',
    raw: true,
  },
  deleteCloudAccountRoleAssignment: {
    at: 'DELETE /cloudAccountRoleAssignments/{cloudAccountRoleAssignmentId}',
    raw: true,
  },
  deleteProfile: { at: 'DELETE /profiles/{profileId}', raw: true },
  deleteProfileProperty: { at: 'DELETE /profileProperties/{profilePropertyId}', raw: true },
  getAttachment: { at: 'GET /attachments/{attachmentId}', query: page },
  getAttachmentCategory: { at: 'GET /attachmentCategories/{attachmentCategoryId}', query: page },
  getAttachmentDocument: { at: 'GET /attachments/{attachmentId}/documents/{name}', query: page, raw: true },
  getAttachmentType: { at: 'GET /attachmentTypes/{attachmentTypeId}', query: page },
  getCloudAccount: { at: 'GET /cloudAccounts/{cloudAccountId}' },
  getCloudAccountRole: { at: 'GET /cloudAccountRoles/{cloudAccountRoleId}' },
  getCloudAccountRoleAssignment: { at: 'GET /cloudAccountRoleAssignments/{cloudAccountRoleAssignmentId}' },
  getCloudAccountRoleDefinition: { at: 'GET /cloudAccountRoleDefinitions/{cloudAccountRoleDefinitionId}' },
  getCloudAccountUser: { at: 'GET /cloudAccountUsers/{cloudAccountUserId}' },
  getPaymentMethodRegistration: { at: 'GET /paymentMethodRegistrations/{paymentMethodRegistrationId}' },
  getProduct: { at: 'GET /products/{productId}' },
  getProductRateCard: { at: 'GET /productRateCards/{productRateCardId}' },
  getProfile: { at: 'GET /profiles/{profileId}' },
  getProfileProperty: { at: 'GET /profileProperties/{profilePropertyId}' },
  getPurchaseEntitlement: { at: 'GET /purchaseEntitlements/{purchaseEntitlementId}' },
  getServiceEntitlementRegistration: {
    at: 'GET /serviceEntitlementRegistrations/{serviceEntitlementRegistrationId}',
  },
  getWorkRequest: { at: 'GET /workRequests/{workRequestId}' },
  listAttachmentCategories: { at: 'GET /attachmentCategories', query: `name ${page}` },
  listAttachmentTypes: { at: 'GET /attachmentTypes', query: `name ${page}` },
  listAttachments: {
    at: 'GET /attachments',
    query: `name purchaseEntitlementIds rangeStart rangeEnd attachmentCategoryIds attachmentTypeIds ${page}`,
  },
  listCloudAccountEffectiveRoleAssignments: {
    at: 'GET /cloudAccountEffectiveRoleAssignments',
    query: `name roleId userId userUserName roleCloudAccountId roleRoleDefinitionId ${page} vumaInstanceId`,
  },
  listCloudAccountRoleAssignments: {
    at: 'GET /cloudAccountRoleAssignments',
    query: `name principalRoleId principalUserId principalUserUserName roleCloudAccountId roleId ${page} vumaInstanceId`,
  },
  listCloudAccountRoleDefinitions: { at: 'GET /cloudAccountRoleDefinitions', query: `name ${page}` },
  listCloudAccountRoles: {
    at: 'GET /cloudAccountRoles',
    query: `name roleDefinitionId cloudAccountId ${page} vumaInstanceId`,
  },
  listCloudAccountUsers: { at: 'GET /cloudAccountUsers', query: `userName email ${page} vumaInstanceId` },
  listCloudAccounts: { at: 'GET /cloudAccounts', query: `name ${page} vumaInstanceId` },
  listMessageCenters: { at: 'GET /messageCenters', query: `name ${page}` },
  listOrders: { at: 'GET /orders', query: `orderItemOperationType! purchaseEntitlementId! ${page}` },
  listPaymentMethodRegistrations: {
    at: 'GET /paymentMethodRegistrations',
    query: `id name subscriptionPlanPurchaseEntitlementId ${page}`,
  },
  listProductRateCards: {
    at: 'GET /productRateCards',
    query: `id name subscriptionPlanPurchaseEntitlementId ${page}`,
  },
  listProducts: {
    at: 'GET /products',
    query: `id name statuses parentProductId parentProductPartNumber partNumber ${page}`,
  },
  listProfileProperties: {
    at: 'GET /profileProperties',
    query: `profileId name profileRelatedEntityPurchaseEntitlementId ${page}`,
  },
  listProfiles: { at: 'GET /profiles', query: `ids name purchaseEntitlementId ${page}` },
  listPurchaseEntitlementAvailableDataCenterSummaries: {
    at: 'GET /purchaseEntitlements/{purchaseEntitlementId}/availableDataCenters',
    query: page,
  },
  listPurchaseEntitlementAvailableServiceSummaries: {
    at: 'GET /purchaseEntitlements/{purchaseEntitlementId}/availableServices',
    query: `dataCenterId! ${page}`,
    needs: 'dataCenterId purchaseEntitlementId compartmentId',
  },
  listPurchaseEntitlementEnabledServiceSummaries: {
    at: 'GET /purchaseEntitlements/{purchaseEntitlementId}/enabledServices',
    query: `dataCenterId! ${page}`,
    needs: 'dataCenterId purchaseEntitlementId compartmentId',
  },
  listPurchaseEntitlements: { at: 'GET /purchaseEntitlements', query: `id name ${page}` },
  listServiceEntitlementRegistrations: {
    at: 'GET /serviceEntitlementRegistrations',
    query: `name ${page} vumaInstanceId`,
  },
  listWorkRequests: { at: 'GET /workRequests', query: `id ${page}` },
  updateProfileProperty: {
    at: 'PUT /profileProperties/{profilePropertyId}',
    sends: 'hxrRequestId ifMatch',
    body: 'updateProfilePropertyDetails',
    raw: true,
  },
} as const satisfies Record<string, OperationRow>;

/**
 * Adds this service's host to the shared base class, which is imported under another name because
 * this one is exported as `BaseAPI` too.
 */
export class BaseAPI extends ConsoleBaseAPI {
  override getPlaceholder(): string {
    return 'https://commercial.{region}.{secondLevelDomain}';
  }
}

/**
 * Passes the subclass along with the rows, so that the generated class finds the host above.
 */
const api = defineConsoleApi(operations, BaseAPI);
/**
 * Builds a request without sending it: its operations take the base path and the parameters, and
 * the result has the finished `url`. Path values are encoded, so the profile '../x' ends up as
 * ..%2Fx, within its own segment.
 */
export const CommercialApiRequestCreator = api.requestCreator;
export const CommercialApiFp = api.fp;
export const CommercialApiFactory = api.factory;
/**
 * The class itself. It is created with a function that sends a request, then either a base path or
 * a region and a domain, and optionally a configuration.
 */
export const CommercialApi = api.Api;
/**
 * The constant above is only a value. This type of the same name lets other modules also write
 * `CommercialApi` for an instance, as they could with a class declaration.
 */
export type CommercialApi = InstanceType<typeof CommercialApi>;
