import { regionalHost } from 'src/foundation/settings';
import type { Service } from '../cloud';
import { paged } from '../paged';
import { inventoryOf } from '../resources/handlers';
import { kinds, nameOf, type Resource } from '../resources/kinds';
import { errorResponse } from '../response';
import { requireSignature } from '../signature';

/** Search writes states as "Running" where the resource's own service writes "RUNNING". */
const capitalized = (state?: string) => state && state.charAt(0) + state.slice(1).toLowerCase();

function summaryOf(resource: Resource) {
  const { id, compartmentId, lifecycleState, systemTags = {}, timeCreated } = resource.record;
  return {
    resourceType: kinds[resource.kind].searchType,
    identifier: id,
    compartmentId,
    displayName: nameOf(resource),
    lifecycleState: capitalized(lifecycleState),
    systemTags,
    timeCreated,
  };
}

/** Finds resources of every kind and compartment of a region, by a part of the name or by the whole id. */
export const search: Service = {
  host: regionalHost('search', '{region}'),
  guard: requireSignature,
  routes: {
    'POST /20180409/resources': (request, cloud) => {
      const { type, text } = JSON.parse(request.text || '{}');
      if (type !== 'FreeText' || typeof text !== 'string' || !text)
        throw errorResponse(400, 'InvalidParameter');
      const wanted = text.trim().toLowerCase();
      const inventory = inventoryOf(request, cloud);
      const hits = inventory
        .inRegion(request.params.region)
        .filter(
          (resource) => nameOf(resource)?.toLowerCase().includes(wanted) || resource.record.id === wanted,
        );
      return paged(hits, request, inventory.searchPageSize, summaryOf, (items) => ({ items }));
    },
  },
};
