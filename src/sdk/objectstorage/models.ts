import { defineModels, type ModelRows } from '../common/define';

const rows = {
  Bucket: { PublicAccessType: 'NoPublicAccess ObjectRead ObjectReadWithoutList UNKNOWN_VALUE' },
  BucketSummary: {},
  ListObjects: {},
  MultipartUpload: {},
  PreauthenticatedRequestSummary: {},
  ReplicationPolicySummary: {},
} as const satisfies ModelRows;
type Rows = typeof rows;
export interface ObjectStorageModels extends Rows {}

export const models = defineModels<ObjectStorageModels>(rows);
