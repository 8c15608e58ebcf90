import { ACTIONS } from 'src/foundation/constants';
import { store, useSection } from 'src/foundation/store';
import type { ResourceType } from './records';

/** The store remembers which kinds were acted on, so that their lists reload when they are shown again. */

const kindsIn = (field: 'resourceType' | 'shouldClearSearchValue') =>
  new Set(store.getState().PerformResourcesAction?.[field]);

function setPending(
  resourceType: Set<string>,
  shouldClearSearchValue = kindsIn('shouldClearSearchValue'),
): void {
  store.dispatch({
    type: ACTIONS.PerformResourcesAction,
    payload: { performResourcesAction: resourceType.size > 0, resourceType, shouldClearSearchValue },
  });
}

export function markActionStarted(type: ResourceType): void {
  setPending(kindsIn('resourceType').add(type), kindsIn('shouldClearSearchValue').add(type));
}

/** Asks for a reload without clearing the search. */
export function markListOutdated(type: ResourceType): void {
  setPending(kindsIn('resourceType').add(type));
}

export const shouldClearSearch = (type: ResourceType) => kindsIn('shouldClearSearchValue').has(type);

export const useHasPendingAction = (type: ResourceType) =>
  useSection(ACTIONS.PerformResourcesAction)?.resourceType?.has(type) === true;

/** Reloads a list if its kind was acted on, and says whether it did. Also unsets `shouldClearSearch`. */
export function updateResourceStatusInListPage(refetch: () => void, type: ResourceType): boolean {
  const pending = kindsIn('resourceType');
  if (!pending.delete(type)) return false;
  refetch();
  const searches = kindsIn('shouldClearSearchValue');
  searches.delete(type);
  setPending(pending, searches);
  return true;
}
