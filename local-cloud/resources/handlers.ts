/** What the services of all resource kinds have in common: listing, reading and changing state. */

import type { Cloud, CloudRequest, Handler } from '../cloud';
import { paged } from '../paged';
import { errorResponse, json, notFound } from '../response';
import { tenancyById } from '../services/tenancy';
import { signerOf } from '../signature';
import { resourcesOf } from '.';
import type { Kind, Resource } from './kinds';

export const inventoryOf = (request: CloudRequest, cloud: Cloud) =>
  resourcesOf(cloud, signerOf(request, cloud));

/** The compartment that the query names. It must belong to the signer's tenancy. */
export function requestedCompartment(request: CloudRequest, cloud: Cloud): string {
  const compartmentId = request.url.searchParams.get('compartmentId');
  if (!compartmentId) throw errorResponse(400, 'MissingParameter', 'compartmentId is required');
  const tenancyId = signerOf(request, cloud).tenancy.id;
  const { compartments } = tenancyById(cloud, tenancyId);
  if (compartmentId !== tenancyId && !compartments.some(({ id }) => id === compartmentId)) throw notFound();
  return compartmentId;
}

/** The resources of a kind in the request's region and compartment. */
export function requestedList<K extends Kind>(
  kind: K,
  request: CloudRequest,
  cloud: Cloud,
  sortBy?: 'name' | 'timeCreated',
) {
  const location = { region: request.params.region, compartmentId: requestedCompartment(request, cloud) };
  return inventoryOf(request, cloud).list(kind, location, sortBy);
}

/** A list operation. Names sort ascending by default, creation times descending. */
export const list =
  (kind: Kind): Handler =>
  (request, cloud) => {
    const query = request.url.searchParams;
    const sortBy = query.get('sortBy') === 'DISPLAYNAME' ? 'name' : 'timeCreated';
    const sortOrder = query.get('sortOrder') ?? (sortBy === 'name' ? 'ASC' : 'DESC');
    const ascending = requestedList(kind, request, cloud, sortBy);
    const sorted = sortOrder === 'ASC' ? ascending : [...ascending].reverse();
    return paged(sorted, request, inventoryOf(request, cloud).pageSize, ({ record }) => record);
  };

/** The states in which an action is allowed, and those that it leads through. */
export interface Action {
  from: string[];
  through: [string, ...string[]];
}

/** The operations on single resources, whose id is the path parameter `idParam`. */
export function operationsOn<K extends Kind>(idParam: string, ...accepted: K[]) {
  function find(request: CloudRequest, cloud: Cloud): Resource<K> {
    const resource = inventoryOf(request, cloud).find(request.params[idParam] ?? '');
    if (!resource || resource.region !== request.params.region || !accepted.includes(resource.kind as K)) {
      throw notFound();
    }
    return resource as Resource<K>;
  }

  const get: Handler = (request, cloud) => {
    const resource = find(request, cloud);
    const answer = json(resource.record);
    inventoryOf(request, cloud).countRead(resource);
    return answer;
  };

  /** Answers with the record in its first transitional state, or still in the one from before. */
  const act =
    ({ from, through }: Action): Handler =>
    (request, cloud) => {
      const resource = find(request, cloud);
      const state = resource.record.lifecycleState ?? '';
      if (!from.includes(state)) throw errorResponse(409, 'IncorrectState', `The resource is ${state}`);
      const inventory = inventoryOf(request, cloud);
      if (inventory.startsActionsLate) inventory.setState(resource, state, ...through);
      else inventory.setState(resource, ...through);
      return resource.record;
    };

  /** Like `act`, but answers 204. */
  const remove =
    (action: Action): Handler =>
    (request, cloud) => {
      act(action)(request, cloud);
    };

  return { find, get, act, remove };
}
