import type { InfiniteData, QueryClient } from '@tanstack/react-query';
import type { Page } from 'src/data';
import type { ResourceDetailsParams } from 'src/foundation/routes';
import type { ResourceListItem } from 'src/foundation/types';
import type { RetryConfiguration } from 'src/sdk/common';
import type { ActionResult } from '../actions/ResourceActionUtils';
import { isFreeTier, type Resource, type ResourceType } from '../records';

/** A row before the list adds where it was read and where it leads. */
export type Row = Omit<ResourceListItem, 'region' | 'screenRoute'>;

export interface ListRequest {
  compartmentId: string;
  page?: string;
  retryConfiguration: RetryConfiguration;
}

export const resourceRow = (resource: Resource & { id: string }): Row => ({
  title: resource.displayName ?? '',
  id: resource.id,
  status: resource.lifecycleState ?? undefined,
  bellwynTag: isFreeTier(resource),
});

export const shownTitle = ({ title, id }: Row) => title || id;

const sortKey = (row: Row) => shownTitle(row).toLowerCase();

/** `sorted` and `added` as one list in the order of the titles shown, ignoring case. */
export function mergeRows<Item extends Row>(sorted: Item[], added: Item[]): Item[] {
  const merged = sorted.slice();
  for (const row of added) merged.splice(insertionIndex(merged, sortKey(row)), 0, row);
  return merged;
}

function insertionIndex(sorted: Row[], key: string): number {
  let [low, high] = [0, sorted.length];
  while (low < high) {
    const middle = (low + high) >>> 1;
    if (sortKey(sorted[middle] as Row) <= key) low = middle + 1;
    else high = middle;
  }
  return low;
}

/** For pages that don't come in the order of their titles: rows that are on the screen stay where they are. */
export const appendRows = <Item extends Row>(shown: Item[], added: Item[]): Item[] => [
  ...shown,
  ...mergeRows([], added),
];

interface Merged {
  pages: Page<ResourceListItem>[];
  rows: ResourceListItem[];
  ids: Set<string>;
}

/** By first page, which is how a load is told from the next one. */
const mergedLoads = new WeakMap<object, Merged>();

/**
 * The rows of all pages, joined with `merge`. Only pages that are new since the last call are merged in, so a long list
 * doesn't sort again. A row that a second page repeats, because the list shifted meanwhile, shows once.
 */
export function rowsOfPages(pages: Page<ResourceListItem>[], merge = mergeRows): ResourceListItem[] {
  const [first] = pages;
  if (!first) return [];
  const known = mergedLoads.get(first);
  const merged: Merged = known?.pages.every((page, index) => page === pages[index])
    ? known
    : { pages: [], rows: [], ids: new Set() };
  for (const { items } of pages.slice(merged.pages.length)) {
    const added = items.filter(({ id }) => !merged.ids.has(id) && merged.ids.add(id));
    merged.rows = merge(merged.rows, added);
  }
  mergedLoads.set(first, { ...merged, pages });
  return merged.rows;
}

/** The parameters that open a row's details page. */
export const paramsOf = ({ region, id, objectNamespace, bucketName }: ResourceListItem) => ({
  region,
  id: objectNamespace ?? id,
  bucketName,
});

/**
 * An action or a details page has shown a newer state than the lists, or that the resource is gone. They load again too, but
 * the network may be slow.
 */
export function updateListed(
  cache: QueryClient,
  type: ResourceType,
  { region, id, bucketName }: ResourceDetailsParams,
  { lifecycleState: status, isDeleted }: ActionResult,
): void {
  function isOutdated(row: ResourceListItem): boolean {
    const listed = paramsOf(row);
    const isSame = listed.id === id && listed.bucketName === bucketName && listed.region === region;
    return isSame && (isDeleted || (status !== undefined && status !== row.status));
  }
  for (const query of cache.getQueryCache().findAll({ queryKey: ['resources', type] })) {
    const list = query.state.data as InfiniteData<Page<ResourceListItem>> | undefined;
    if (!list?.pages.some(({ items }) => items.some(isOutdated))) continue;
    const update = (row: ResourceListItem) => (!isOutdated(row) ? row : isDeleted ? [] : { ...row, status });
    const pages = list.pages.map((page) => ({ ...page, items: page.items.flatMap(update) }));
    // `setQueryData` would end the attempts to repeat a failed load.
    query.setState({ data: { ...list, pages } });
    // A load that is under way may have read the state from before.
    cache.refetchQueries({ queryKey: query.queryKey, exact: true, fetchStatus: 'fetching' });
  }
}
