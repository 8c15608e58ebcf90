import { useEffect, useEffectEvent } from 'react';
import { LIST_ROW_HEIGHT } from 'src/components/ListRow';
import { type CloudPages, useCloudPages } from 'src/data';
import { windowHeight } from 'src/foundation/theme';
import type { ResourceListItem } from 'src/foundation/types';
import { type mergeRows, rowsOfPages } from './rows';

const ROWS_PER_SCREEN = windowHeight / LIST_ROW_HEIGHT;

/** `useCloudPages` for the rows of a list. While `isPaging`, it loads pages until they fill the screen. */
export function useRowPages<Client>(
  isPaging: boolean,
  merge: typeof mergeRows,
  query: CloudPages<Client, ResourceListItem>,
) {
  const list = useCloudPages({ ...query, countShown: (pages) => rowsOfPages(pages, merge).length });
  const rows = list.pages && rowsOfPages(list.pages, merge);

  // Scrolling asks for further pages, but rows that don't fill the screen can't be scrolled.
  const needsMore =
    rows !== undefined && rows.length < ROWS_PER_SCREEN && list.hasMore && !list.nextPageError;
  const loadMore = useEffectEvent(list.loadMore);
  useEffect(() => {
    if (needsMore && isPaging && !list.isFetching) loadMore();
  }, [needsMore, isPaging, list.isFetching]);

  return {
    ...list,
    /** Absent until there is a row, or the end of the list. */
    rows: rows?.length === 0 && list.hasMore ? undefined : rows,
    hasFailedPage: list.nextPageError !== undefined && !list.isLoadingMore,
    canPage: isPaging && list.hasMore,
  };
}
