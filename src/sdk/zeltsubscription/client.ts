/*
 * Turns a one-row operation table into a client class. The query's sortOrder and sortBy have their
 * words listed in the request table of the same folder.
 */
import { defineClient, defineModels, type OperationRows } from '../common/define';

export const models = defineModels({ SubscriptionSummary: {} });

const rows = {
  listSubscriptions: { at: 'GET /subscriptions', query: 'compartmentId subscriptionId isCommitInfoRequired sortOrder sortBy', sends: 'x-one-origin-region', gives: 'SubscriptionSummary[]' },
} as const satisfies OperationRows;
type Rows = typeof rows;
export interface SubscriptionOperations extends Rows {}
const operations: SubscriptionOperations = rows;

export const SubscriptionClient = defineClient(operations, { name: 'SubscriptionClient', host: 'zeltsubscription', version: '/20190111', models });
/**
 * Lets the class name be used as a type for its instances too.
 */
export type SubscriptionClient = InstanceType<typeof SubscriptionClient>;
