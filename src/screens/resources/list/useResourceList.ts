import { useEffect, useEffectEvent, useId, useRef } from 'react';
import { LIST_ROW_HEIGHT } from 'src/components/ListRow';
import { useActiveScope, useCloudPages } from 'src/data';
import { retryRequestUpdate } from 'src/foundation/appUtils';
import { windowHeight } from 'src/foundation/theme';
import type { ResourceListItem } from 'src/foundation/types';
import { logAllTelemetry, mark, TelemetryType } from 'src/telemetry';
import type { ResourceKind } from '../kinds';
import { rowsOfPages } from './rows';

const ROWS_PER_SCREEN = windowHeight / LIST_ROW_HEIGHT;

/** The resources of one kind in the active region and compartment, page by page. `isPaging` is false during a search. */
export function useResourceList(kind: ResourceKind, isPaging: boolean) {
  const { regionName, compartment } = useActiveScope();
  // A screen that replaces one of the same kind must not take over its rows from the cache.
  const screenId = useId();
  const list = useCloudPages<unknown, ResourceListItem>({
    key: ['resources', kind.type, compartment?.id, screenId],
    region: regionName,
    client: kind.client(),
    metrics: kind.list.metrics,
    async load(client, { claims, region, page, firstPage }) {
      const compartmentId = compartment?.id ?? claims.tenant ?? '';
      const request = { compartmentId, page, retryConfiguration: retryRequestUpdate() };
      const { items, hxrNextPage, hxrRequestId } = await kind.list.load(client, request, firstPage?.items[0]);
      const rows = items.map((row) => ({ ...row, region, screenRoute: kind.details.route }));
      return { items: rows, hxrNextPage, hxrRequestId };
    },
  });
  const rows = list.pages && rowsOfPages(list.pages);
  useListTelemetry(kind, list.isLoading, rows !== undefined);

  // Scrolling asks for further pages, but rows that don't fill the screen can't be scrolled.
  const needsMore =
    rows !== undefined && rows.length < ROWS_PER_SCREEN && list.hasMore && !list.nextPageError;
  const loadMore = useEffectEvent(list.loadMore);
  useEffect(() => {
    if (needsMore && isPaging && !list.isFetching) loadMore();
  }, [needsMore, isPaging, list.isFetching]);

  return {
    /** Absent while there is nothing to show yet. */
    rows: needsMore && rows.length === 0 ? undefined : rows,
    error: list.error,
    hasFailedPage: list.nextPageError !== undefined && !list.isLoadingMore,
    canPage: isPaging && list.hasMore,
    loadMore: list.loadMore,
    reload: kind.list.reloadsOnFocus && rows ? list.refetch : list.reload,
  };
}

function useListTelemetry({ list }: ResourceKind, isLoading: boolean, hasRows: boolean): void {
  const isMeasured = useRef(false);
  useEffect(() => mark(list.metrics.page), [list]);
  useEffect(() => {
    if (!hasRows || isMeasured.current) return;
    isMeasured.current = true;
    logAllTelemetry(list.metrics.page, TelemetryType.Load);
  }, [list, hasRows]);
  useEffect(() => {
    if (isLoading) return;
    logAllTelemetry(list.metrics.visit, TelemetryType.PageView, { analyticsMetricName: list.analyticsName });
  }, [list, isLoading]);
}
