import { defineClient, type OperationRows } from '../common/define';
import { models } from './models';

const rows = {
  deleteLoadBalancer: { at: 'DELETE /loadBalancers/{loadBalancerId}' },
  getLoadBalancer: { at: 'GET /loadBalancers/{loadBalancerId}', gives: 'LoadBalancer' },
  listLoadBalancers: { at: 'GET /loadBalancers', query: 'compartmentId sortBy page', gives: 'LoadBalancer[]' },
} as const satisfies OperationRows;
type Rows = typeof rows;
export interface LoadBalancerOperations extends Rows {}
const operations: LoadBalancerOperations = rows;

export const LoadBalancerClient = defineClient(operations, { name: 'LoadBalancerClient', host: 'loadbalancer', version: '/20170115', models });
export type LoadBalancerClient = InstanceType<typeof LoadBalancerClient>;
