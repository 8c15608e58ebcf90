import { BaseAPI, defineConsoleApi, type OperationRow } from './consoleApi';

/** The platform's private API for what a customer has bought and used. Its base path ends in "/20190111". */
const operations = {
  getMultipleSubscriptionInfo: { at: 'GET /subscriptionInfo', query: 'tenancyId!' },
  listUsageRecords: { at: 'GET /usageRecords', query: 'tenancyId! startTime! endTime! granularity!' },
} as const satisfies Record<string, OperationRow>;

export const UsageApi = defineConsoleApi(operations, BaseAPI).Api;
export type UsageApi = InstanceType<typeof UsageApi>;
