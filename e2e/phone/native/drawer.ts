import type { View } from './views';

/** As much of React's internal tree as is read here. */
export type Fiber = {
  child: Fiber | null;
  sibling: Fiber | null;
  return: Fiber | null;
  memoizedProps: Record<string, unknown> | null;
  stateNode: { current?: Fiber; node?: View } | null;
};

function descendants(fiber: Fiber, found: Fiber[] = []): Fiber[] {
  for (let child = fiber.child; child; child = child.sibling) {
    found.push(child);
    descendants(child, found);
  }
  return found;
}

/**
 * The panel of the drawer, while that is open. Worklets slide it in on the UI thread, which the rig doesn't have, so
 * its views always look closed. This reads the `open` prop of react-native-drawer-layout in their place.
 */
export function openDrawerPanel(anyFiber: Fiber): View | undefined {
  let root = anyFiber;
  while (root.return) root = root.return;
  const drawer = descendants(root.stateNode?.current ?? root).find(
    ({ memoizedProps }) => memoizedProps?.renderDrawerContent && memoizedProps.open,
  );
  // The page, the overlay and the panel have animated props, in this order.
  const panel = drawer && descendants(drawer).findLast(({ memoizedProps }) => memoizedProps?.animatedProps);
  return panel && descendants(panel).find(({ stateNode }) => stateNode?.node)?.stateNode?.node;
}
