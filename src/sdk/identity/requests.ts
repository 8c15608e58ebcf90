import { defineRequests, type RequestRows } from '../common/define';

const order = { SortOrder: 'ASC DESC' } as const;
const sorted = { SortBy: 'TIMECREATED NAME', ...order } as const;

const rows = {
  ListBulkActionResourceTypesRequest: { BulkActionType: 'BULK_MOVE_RESOURCES BULK_DELETE_RESOURCES' },
  ListCompartmentsRequest: { AccessLevel: 'ANY ACCESSIBLE', ...sorted },
  ListDbCredentialsRequest: sorted,
  ListDomainsRequest: sorted,
  ListDynamicGroupsRequest: sorted,
  ListGroupsRequest: sorted,
  ListIamWorkRequestErrorsRequest: order,
  ListIamWorkRequestLogsRequest: order,
  ListIdentityProvidersRequest: { Protocol: 'SAML2', ...sorted },
  ListMfaTotpDevicesRequest: sorted,
  ListNetworkSourcesRequest: sorted,
  ListPoliciesRequest: sorted,
  ListUsersRequest: sorted,
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface IdentityRequests extends Rows {}

export const requests = defineRequests<IdentityRequests>(rows);
