import { ACTIONS } from 'src/foundation/constants';
import { store, useSection } from 'src/foundation/store';
import type { ResourceType } from './records';

/** The store remembers which kinds were acted on, so that their lists reload when they are shown again. */

const section = () => store.getState().PerformResourcesAction;

function setPending(resourceType: Set<string>, shouldClearSearchValue?: Set<string> | false): void {
  store.dispatch({
    type: ACTIONS.PerformResourcesAction,
    payload: { performResourcesAction: resourceType.size > 0, resourceType, shouldClearSearchValue },
  });
}

const withKind = (kinds: Set<string> | false | undefined, type: ResourceType) =>
  new Set(kinds || undefined).add(type);

export function markActionStarted(type: ResourceType): void {
  setPending(withKind(section()?.resourceType, type), withKind(section()?.shouldClearSearchValue, type));
}

/** Asks for a reload without clearing the search. */
export function markListOutdated(type: ResourceType): void {
  setPending(withKind(section()?.resourceType, type), section()?.shouldClearSearchValue);
}

export function shouldClearSearch(type: ResourceType): boolean {
  const kinds = section()?.shouldClearSearchValue;
  return kinds ? kinds.has(type) : false;
}

export const useHasPendingAction = (type: ResourceType) =>
  useSection(ACTIONS.PerformResourcesAction)?.resourceType?.has(type) === true;

/** Reloads a list if its kind was acted on, and says whether it did. Also unsets `shouldClearSearch`, for all kinds. */
export function updateResourceStatusInListPage(refetch: () => void, type: ResourceType): boolean {
  const pending = new Set(section()?.resourceType);
  if (!pending.delete(type)) return false;
  refetch();
  setPending(pending);
  return true;
}
