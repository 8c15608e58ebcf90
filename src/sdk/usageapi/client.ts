import { defineClient, defineModels, type OperationRows } from '../common/define';

export const models = defineModels({ RequestSummarizedUsagesDetails: {}, UsageAggregation: {} });

const rows = {
  requestSummarizedUsages: { at: 'POST /usage', takes: 'RequestSummarizedUsagesDetails', gives: 'UsageAggregation', reads: 'hxr-request-id' },
} as const satisfies OperationRows;
type Rows = typeof rows;
export interface UsageOperations extends Rows {}
const operations: UsageOperations = rows;

export const UsageapiClient = defineClient(operations, { name: 'UsageapiClient', host: 'usageapi', version: '/20200107', models });
export type UsageapiClient = InstanceType<typeof UsageapiClient>;
