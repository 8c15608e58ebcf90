/*
 * Gives the subscription list its sort words. TIMECREATED is the single field, so only the
 * direction varies.
 */
import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  ListSubscriptionsRequest: { SortBy: 'TIMECREATED', SortOrder: 'ASC DESC' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface SubscriptionRequests extends Rows {}

export const requests = defineRequests<SubscriptionRequests>(rows);
