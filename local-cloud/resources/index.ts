/*
 * Keeps one inventory per tenancy in a map that belongs to the cloud. The first call for a tenancy
 * creates and seeds it; later calls, for whichever of its users, get the same object and see each
 * other's changes.
 */
import { regionKeyTable } from 'src/foundation/regions';
import { type Cloud, stateOf } from '../cloud';
import { type Person, people } from '../people';
import { tenancyById } from '../services/tenancy';
import { Inventory } from './inventory';
import { seed } from './seed';

export { GONE, type Inventory } from './inventory';
export { allKinds, type Kind, nameOf, type Resource } from './kinds';

const inventories = stateOf(() => new Map<string, Inventory>());

/** The resources of a customer's tenancy: `resourcesOf(cloud, 'tom').addMany('Compute', 200)`. */
export function resourcesOf(cloud: Cloud, customer: Person | string): Inventory {
  const person =
    typeof customer === 'string' ? people(cloud).find(({ name }) => name === customer) : customer;
  if (!person) throw new Error(`The local cloud has no customer "${customer}".`);
  const { tenancy } = person;
  let inventory = inventories(cloud).get(tenancy.id);
  if (!inventory) {
    // Without listed regions the person's own is used. A region that the table doesn't have stays
    // as it is.
    const [home = person.region] = tenancyById(cloud, tenancy.id).regions;
    inventory = new Inventory(tenancy, regionKeyTable[home] ?? home, () => cloud.now());
    seed(inventory);
    inventories(cloud).set(tenancy.id, inventory);
  }
  return inventory;
}
