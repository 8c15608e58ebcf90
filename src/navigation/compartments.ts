import { sortListByKey } from 'src/foundation/appUtils';
import type { CompartmentTreeItem, UserInfoRecord } from 'src/foundation/types';
import { kyrSdkIndex } from 'src/sdk';

/**
 * The tree that the compartment picker shows: the tenancy, then the top level by name. A compartment whose parent is
 * not in the list (the tenancy, or one that is being deleted) stands on the top level.
 */
export function constructMapping(
  compartments: readonly CompartmentTreeItem[],
  tenancy: { id: string; name: string },
): CompartmentTreeItem[] {
  const nodes = new Map(
    compartments.map((item) => [item.id, { ...item, children: [] as CompartmentTreeItem[] }]),
  );
  const topLevel: CompartmentTreeItem[] = [];
  for (const node of nodes.values()) {
    const parent = node.compartmentId === node.id ? undefined : nodes.get(node.compartmentId ?? '');
    (parent?.children ?? topLevel).push(node);
  }
  for (const { children } of nodes.values()) sortListByKey(children);
  return [tenancy, ...sortListByKey(topLevel)];
}

/**
 * Where a session begins: in the compartment that the user chose last, else in the tenancy. Where no compartment is
 * active, the tenancy is all there is.
 */
export function settleCompartments(
  listed: readonly CompartmentTreeItem[],
  tenancy: { id: string; name: string },
  stored: UserInfoRecord['activeCompartment'],
): { compartmentItems: CompartmentTreeItem[]; activeCompartment: CompartmentTreeItem } {
  const { Active } = kyrSdkIndex.identity.models.Compartment.LifecycleState;
  const active = listed.filter(({ lifecycleState }) => lifecycleState === Active);
  if (active.length) {
    const activeCompartment = stored?.id ? (stored as CompartmentTreeItem) : tenancy;
    return { compartmentItems: constructMapping(active, tenancy), activeCompartment };
  }
  const made = { isAccessible: true, lifecycleState: Active, compartmentId: '', description: '' };
  const activeCompartment = { ...tenancy, ...made, timeCreated: new Date() };
  return { compartmentItems: [activeCompartment], activeCompartment };
}
