import { sortListByKey } from 'src/foundation/appUtils';
import type { CompartmentTreeItem } from 'src/foundation/types';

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
