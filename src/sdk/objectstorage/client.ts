import { defineClient, type OperationRows } from '../common/define';
import { models } from './models';

const rows = {
  deleteBucket: { at: 'DELETE /n/{namespaceName}/b/{bucketName}' },
  deleteObject: { at: 'DELETE /n/{namespaceName}/b/{bucketName}/o/{objectName}' },
  getBucket: { at: 'GET /n/{namespaceName}/b/{bucketName}', query: 'fields', gives: 'Bucket' },
  getNamespace: { at: 'GET /n', query: 'compartmentId', gives: 'text', reads: 'hxr-request-id' },
  listBuckets: { at: 'GET /n/{namespaceName}/b', query: 'compartmentId page', gives: 'BucketSummary[]' },
  listMultipartUploads: { at: 'GET /n/{namespaceName}/b/{bucketName}/u', gives: 'MultipartUpload[]' },
  listObjects: { at: 'GET /n/{namespaceName}/b/{bucketName}/o', gives: 'ListObjects', reads: 'hxr-request-id' },
  listPreauthenticatedRequests: { at: 'GET /n/{namespaceName}/b/{bucketName}/p', gives: 'PreauthenticatedRequestSummary[]' },
  listReplicationPolicies: { at: 'GET /n/{namespaceName}/b/{bucketName}/replicationPolicies', gives: 'ReplicationPolicySummary[]' },
} as const satisfies OperationRows;
type Rows = typeof rows;
export interface ObjectStorageOperations extends Rows {}
const operations: ObjectStorageOperations = rows;

export const ObjectStorageClient = defineClient(operations, { name: 'ObjectStorageClient', host: 'objectstorage', version: '', models });
export type ObjectStorageClient = InstanceType<typeof ObjectStorageClient>;
