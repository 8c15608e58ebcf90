import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import type { ResourceKind } from '../kinds';
import { shouldClearSearch, updateResourceStatusInListPage, useHasPendingAction } from '../pendingActions';

interface List {
  hasFailed: boolean;
  hasSearchFailed: boolean;
  reload(): void;
  clearSearch(): void;
  refetchSearch(): void;
}

/** Keeps a list up to date with what its details screens have done or seen, and retries a failed one on focus. */
export function useReloadAfterAction(
  { type, list }: ResourceKind,
  { hasFailed, hasSearchFailed, reload, clearSearch, refetchSearch }: List,
) {
  const isFocused = useIsFocused();
  const hasPendingAction = useHasPendingAction(type);

  const onFocus = useEffectEvent(() => {
    // Read this first: the reload unsets it.
    const clearsSearch = shouldClearSearch();
    if (clearsSearch) clearSearch();
    const wasOutdated = updateResourceStatusInListPage(reload, type);
    if ((wasOutdated || hasSearchFailed) && !clearsSearch) refetchSearch();
    if (!wasOutdated && (list.reloadsOnFocus || hasFailed)) reload();
  });
  useEffect(() => {
    if (isFocused) onFocus();
  }, [isFocused]);

  // An action ended after the user had come back here.
  const onActionEnded = useEffectEvent(() => {
    if (isFocused && updateResourceStatusInListPage(reload, type)) refetchSearch();
  });
  useEffect(() => {
    if (hasPendingAction) onActionEnded();
  }, [hasPendingAction]);
}
