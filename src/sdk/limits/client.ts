import { defineClient, defineWaiter, type OperationRows } from '../common/define';
import { models } from './models';

const rows = {
  getResourceAvailability: { at: 'GET /services/{serviceName}/limits/{limitName}/resourceAvailability', query: 'compartmentId availabilityDomain', gives: 'ResourceAvailability', reads: 'hxr-request-id' },
  listLimitDefinitions: { at: 'GET /limitDefinitions', query: 'compartmentId serviceName name', gives: 'LimitDefinitionSummary[]' },
  listLimitValues: { at: 'GET /limitValues', query: 'compartmentId serviceName availabilityDomain limit page', gives: 'LimitValueSummary[]' },
  listServices: { at: 'GET /services', query: 'compartmentId serviceName limitName availabilityDomain', gives: 'ServiceSummary[]' },
} as const satisfies OperationRows;
type Rows = typeof rows;
export interface LimitsOperations extends Rows {}
const operations: LimitsOperations = rows;

export const LimitsClient = defineClient(operations, { name: 'LimitsClient', host: 'limits', version: '/20190401', models });
export type LimitsClient = InstanceType<typeof LimitsClient>;

export const QuotasWaiter = defineWaiter({}, { states: {} });
export const QuotasClient = defineClient({}, { name: 'QuotasClient', host: 'limits', version: '/20190401', models, waiter: QuotasWaiter });
