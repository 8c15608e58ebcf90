/*
 * Turns a one-row operation table into a client class. The row's `gives` names
 * SubscriptionSummary, which has to match a key in the models passed alongside.
 */
import { defineClient, defineModels, type OperationRows } from '../common/define';

export const models = defineModels({ SubscriptionSummary: {} });

const rows = {
  listOrganizationSubscriptions: { at: 'GET /organizationSubscriptions', query: 'compartmentId subscriptionIds', sends: 'x-one-origin-region', gives: 'SubscriptionSummary[]' },
} as const satisfies OperationRows;
type Rows = typeof rows;
export interface OrganizationSubscriptionOperations extends Rows {}
const operations: OrganizationSubscriptionOperations = rows;

export const OrganizationSubscriptionClient = defineClient(operations, { name: 'OrganizationSubscriptionClient', host: 'zeltorganizationsubscription', version: '/20190111', models });
/**
 * The constant is only a value; this alias lets the same name also serve as the instance type.
 */
export type OrganizationSubscriptionClient = InstanceType<typeof OrganizationSubscriptionClient>;
