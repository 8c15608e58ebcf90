import { defineClient, type OperationRows } from '../common/define';
import { models } from './models';

const rows = {
  getServiceEnvironment: { at: 'GET /serviceEnvironments/{serviceEnvironmentId}', query: 'compartmentId', sends: 'hxr-request-id', gives: 'ServiceEnvironment', reads: 'hxr-request-id etag' },
  listServiceEnvironments: { at: 'GET /serviceEnvironments', query: 'serviceEnvironmentId serviceEnvironmentType compartmentId limit page sortBy sortOrder displayName', sends: 'hxr-request-id', gives: 'ServiceEnvironmentCollection', reads: 'hxr-request-id hxr-next-page' },
} as const satisfies OperationRows;
type Rows = typeof rows;
export interface ServiceManagerProxyOperations extends Rows {}
const operations: ServiceManagerProxyOperations = rows;

export const ServiceManagerProxyClient = defineClient(operations, { name: 'ServiceManagerProxyClient', host: 'servicemanagerproxy', version: '/20210914', models });
export type ServiceManagerProxyClient = InstanceType<typeof ServiceManagerProxyClient>;
export const ServiceManagerProxyApiKeys = {};
