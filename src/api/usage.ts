import { BaseAPI, defineConsoleApi, type OperationRow } from './consoleApi';

/** The platform's private API for subscriptions and usage. Its base path ends in "/20190111". */
const operations = {
  getMultipleSubscriptionInfo: { at: 'GET /subscriptionInfo', query: 'tenancyId!' },
  listUsageRecords: { at: 'GET /usageRecords', query: 'tenancyId! startTime! endTime! granularity!' },
} as const satisfies Record<string, OperationRow>;

export const UsageApi = defineConsoleApi(operations, BaseAPI).Api;
export type UsageApi = InstanceType<typeof UsageApi>;
