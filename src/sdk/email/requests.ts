import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  ListEmailDomainsRequest: { SortBy: 'TIMECREATED ID NAME' },
  ListSendersRequest: { SortBy: 'TIMECREATED EMAILADDRESS' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface EmailRequests extends Rows {}

export const requests = defineRequests<EmailRequests>(rows);
