/*
 * Lists, fetches and deletes load balancers with the shared resource handlers; a deletion is
 * declared from `ACTIVE` or `FAILED` and passes through `DELETING` to `GONE`.
 */
import { LoadBalancerClient } from 'src/sdk/loadbalancer';
import { GONE } from '../resources';
import { list, operationsOn } from '../resources/handlers';
import { sdkService } from '../sdkService';

const { get, remove } = operationsOn('loadBalancerId', 'LoadBalancer');

export const loadBalancer = sdkService(LoadBalancerClient, {
  listLoadBalancers: list('LoadBalancer'),
  getLoadBalancer: get,
  deleteLoadBalancer: remove({ from: ['ACTIVE', 'FAILED'], through: ['DELETING', GONE] }),
});
