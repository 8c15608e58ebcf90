import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  GetDomainRecordsRequest: { SortBy: 'rtype ttl' },
  GetZoneRecordsRequest: { SortBy: 'domain rtype ttl' },
  ListResolverEndpointsRequest: { SortBy: 'name timeCreated' },
  ListResolversRequest: { SortBy: 'displayName timeCreated' },
  ListSteeringPoliciesRequest: { SortBy: 'displayName timeCreated template' },
  ListSteeringPolicyAttachmentsRequest: { SortBy: 'displayName timeCreated domainName' },
  ListTsigKeysRequest: { SortBy: 'name timeCreated' },
  ListViewsRequest: { SortBy: 'displayName timeCreated' },
  ListZonesRequest: { ZoneType: 'PRIMARY SECONDARY', LifecycleState: 'ACTIVE CREATING DELETED DELETING FAILED UPDATING', SortBy: 'name zoneType timeCreated' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface DnsRequests extends Rows {}

export const requests = defineRequests<DnsRequests>(rows);
