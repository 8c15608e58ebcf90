import { defineRequests, type RequestRows } from '../common/define';

const rows = {
  GetBucketRequest: { Fields: 'approximateCount approximateSize' },
} as const satisfies RequestRows;
type Rows = typeof rows;
export interface ObjectStorageRequests extends Rows {}

export const requests = defineRequests<ObjectStorageRequests>(rows);
