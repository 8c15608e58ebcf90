import { sortListByKey } from 'src/foundation/appUtils';
import type { CompartmentTreeItem, UserInfoRecord } from 'src/foundation/types';
import { kyrSdkIndex } from 'src/sdk';

/**
 * Builds the compartment picker's tree: the tenancy, then the top level sorted by name. A compartment whose parent is
 * not in the list (the tenancy, or one that is being deleted) goes on the top level.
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
 * The session's compartment tree and initial compartment: the user's last choice if it still exists, or else the
 * tenancy. If no compartment is in the Active state, the tree has only the tenancy.
 */
export function initialCompartments(
  listed: readonly CompartmentTreeItem[],
  tenancy: { id: string; name: string },
  stored: UserInfoRecord['activeCompartment'],
): { compartmentItems: CompartmentTreeItem[]; activeCompartment: CompartmentTreeItem } {
  const { Active } = kyrSdkIndex.identity.models.Compartment.LifecycleState;
  const active = listed.filter(({ lifecycleState }) => lifecycleState === Active);
  if (active.length) {
    // Only the stored id is used, because the compartment may have a new name.
    const activeCompartment = active.find(({ id }) => id === stored?.id) ?? tenancy;
    return { compartmentItems: constructMapping(active, tenancy), activeCompartment };
  }
  const defaults = { isAccessible: true, lifecycleState: Active, compartmentId: '', description: '' };
  const activeCompartment = { ...tenancy, ...defaults, timeCreated: new Date() };
  return { compartmentItems: [activeCompartment], activeCompartment };
}
