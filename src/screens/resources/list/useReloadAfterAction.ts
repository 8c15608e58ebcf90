import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import type { ResourceKind } from '../kinds';
import { shouldClearSearch, updateResourceStatusInListPage, useHasPendingAction } from '../pendingActions';

interface List {
  reload(): void;
  clearSearch(): void;
  reloadSearch(): void;
}

/** Keeps a list up to date with what its details screens have done or seen. */
export function useReloadAfterAction({ type }: ResourceKind, { reload, clearSearch, reloadSearch }: List) {
  const isFocused = useIsFocused();
  const hasPendingAction = useHasPendingAction(type);

  const onFocus = useEffectEvent(() => {
    // Read this first: the reload unsets it.
    const clearsSearch = shouldClearSearch();
    if (clearsSearch) clearSearch();
    if (updateResourceStatusInListPage(reload, type) && !clearsSearch) reloadSearch();
  });
  useEffect(() => {
    if (isFocused) onFocus();
  }, [isFocused]);

  // An action ended after the user had come back here.
  const onActionEnded = useEffectEvent(() => {
    if (isFocused && updateResourceStatusInListPage(reload, type)) reloadSearch();
  });
  useEffect(() => {
    if (hasPendingAction) onActionEnded();
  }, [hasPendingAction]);
}
