import { useEffect, useEffectEvent, useRef } from 'react';
import { useCloudPages, usePlace } from 'src/data';
import { retryRequestUpdate } from 'src/foundation/appUtils';
import type { ResourceListItem } from 'src/foundation/types';
import { logAllTelemetry, mark, TelemetryType } from 'src/telemetry';
import type { ResourceKind } from '../kinds';
import { rowsOfPages } from './rows';

/** The resources of one kind in the active region and compartment, page by page. */
export function useResourceList(kind: ResourceKind) {
  const { regionName, compartment } = usePlace();
  const list = useCloudPages<unknown, ResourceListItem>({
    key: ['resources', kind.type, compartment?.id],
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

  // A first page may be empty and still have a successor. No rows means no scrolling, which would ask for it.
  const isFirstPageEmpty = rows?.length === 0 && list.hasMore && !list.nextPageError;
  const loadMore = useEffectEvent(list.loadMore);
  useEffect(() => {
    if (isFirstPageEmpty) loadMore();
  }, [isFirstPageEmpty]);

  return {
    /** Absent while there is nothing to show yet. */
    rows: isFirstPageEmpty ? undefined : rows,
    error: list.error,
    hasFailedPage: list.nextPageError !== undefined && !list.isLoadingMore,
    hasMore: list.hasMore,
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
