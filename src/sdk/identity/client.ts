import { defineClient, defineWaiter, type OperationRows } from '../common/define';
import { models } from './models';

const rows = {
  deleteApiKey: { at: 'DELETE /users/{userId}/apiKeys/{fingerprint}' },
  listApiKeys: { at: 'GET /users/{userId}/apiKeys', gives: 'ApiKey[]', reads: 'hxr-request-id' },
  listCompartments: { at: 'GET /compartments', query: 'compartmentId accessLevel compartmentIdInSubtree sortBy sortOrder limit page', gives: 'Compartment[]' },
  listRegionSubscriptions: { at: 'GET /tenancies/{tenancyId}/regionSubscriptions', gives: 'RegionSubscription[]', reads: 'hxr-request-id' },
  uploadApiKey: { at: 'POST /users/{userId}/apiKeys', takes: 'CreateApiKeyDetails', gives: 'ApiKey', reads: 'hxr-request-id' },
} as const satisfies OperationRows;
type Rows = typeof rows;
export interface IdentityOperations extends Rows {}
const operations: IdentityOperations = rows;

export const IdentityWaiter = defineWaiter(operations, { states: {} });

export const IdentityClient = defineClient(operations, { name: 'IdentityClient', host: 'identity', version: '/20160918', models, waiter: IdentityWaiter });
export type IdentityClient = InstanceType<typeof IdentityClient>;
