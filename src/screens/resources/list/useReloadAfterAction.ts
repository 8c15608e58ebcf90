import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import type { ResourceKind } from '../kinds';
import { shouldClearSearch, updateResourceStatusInListPage, useHasPendingAction } from '../pendingActions';

interface List {
  reload(): void;
  clearSearch(): void;
  reloadSearch(): void;
}

/** Keeps a list up to date with what its details screens have done or seen. An action may end after the user has come back. */
export function useReloadAfterAction({ type }: ResourceKind, { reload, clearSearch, reloadSearch }: List) {
  const isFocused = useIsFocused();
  const hasPendingAction = useHasPendingAction(type);
  const update = useEffectEvent(() => {
    // Read this first: the reload unsets it.
    const clearsSearch = shouldClearSearch(type);
    if (clearsSearch) clearSearch();
    if (updateResourceStatusInListPage(reload, type) && !clearsSearch) reloadSearch();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: an action may have begun or ended.
  useEffect(() => {
    if (isFocused) update();
  }, [isFocused, hasPendingAction]);
}
