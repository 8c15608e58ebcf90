import { type InfiniteData, useInfiniteQuery, useQueryClient } from '@tanstack/react-query';
import { type CallContext, type CallMetrics, type CloudCall, type CloudError, callCloud } from './callCloud';
import { useKeyGone } from './sessionCache';
import { queryKeyOf, reportedFailures } from './useCloudQuery';
import { type RefetchOptions, useRefetch } from './useRefetch';

export interface Page<Item> {
  items: Item[];
  hxrNextPage?: string;
  hxrRequestId?: string;
}

/** `load` gets the token to send as `page`, and the first page that has items. Both are absent for the first page. */
export interface CloudPages<Client, Item>
  extends CloudCall<Client, Page<Item>, CallContext & { page?: string; firstPage?: Page<Item> }>,
    RefetchOptions<Page<Item>[]> {
  /** Everything besides the region that the list depends on. */
  key: readonly unknown[];
  enabled?: boolean;
  /** For the pages after the first, to which `metrics` doesn't apply. */
  nextPageMetrics?: CallMetrics;
  /** How many items the list shows of these pages, if it leaves some out. By default it shows all. */
  countShown?: (pages: Page<Item>[]) => number;
}

/** The page tokens used so far; the last one is the page's own. */
type Tokens = string[];

/** `useCloudQuery` for paginated lists: loads the first page, and the next one with each `loadMore`. */
export function useCloudPages<Client, Item>(query: CloudPages<Client, Item>) {
  const cache = useQueryClient();
  const isOff = useKeyGone() || query.enabled === false;
  const queryKey = queryKeyOf(query);
  type Pages = InfiniteData<Page<Item>, Tokens>;

  const result = useInfiniteQuery<Page<Item>, CloudError, Pages, unknown[], Tokens>({
    queryKey,
    queryFn: ({ pageParam, signal }) => {
      const loaded = pageParam.length > 0 ? cache.getQueryData<Pages>(queryKey)?.pages : undefined;
      const firstPage = loaded?.find(({ items }) => items.length > 0);
      return callCloud(
        cache,
        pageCall(query, pageParam, firstPage),
        signal,
        reportedFailures(cache, queryKey),
      );
    },
    initialPageParam: [],
    getNextPageParam: ({ hxrNextPage }, _pages, tokens) => (hxrNextPage ? [...tokens, hxrNextPage] : null),
    enabled: !isOff,
  });
  const { isFetching, hasNextPage, isFetchingNextPage, isFetchNextPageError } = result;
  const failure = result.error ?? undefined;

  const { data: pages, ...state } = useRefetch(
    queryKey,
    {
      data: result.data?.pages,
      isFetching: isFetching && !isFetchingNextPage,
      // While pages load, TanStack Query keeps the failure of whatever was loaded before.
      error: isFetching || isFetchNextPageError ? null : result.error,
      // All pages, so that everything keeps its place.
      refetch: result.refetch,
    },
    { isOff, laterPage: isFetchingNextPage ? 'loads' : isFetchNextPageError ? 'hasFailed' : undefined },
    query,
  );

  return {
    ...state,
    /** Absent until the first page has arrived. */
    pages,
    /** A later page failed; `loadMore` retries it. */
    nextPageError: isFetchNextPageError ? failure : undefined,
    /** The last load has failed, whether that shows or not. `loadMore` tries again. */
    hasFailed: failure !== undefined && !isFetching,
    isFetching,
    hasMore: hasNextPage,
    isLoadingMore: isFetchingNextPage,
    /**
     * Skips pages that add nothing to what the list shows. Does nothing at the end of the list, and joins a running
     * call. Never rejects.
     */
    async loadMore(): Promise<void> {
      const { countShown = countItems } = query;
      // A refusal means that the page token has expired. After a failed reload, the pages are old.
      const needsReload = failure && !query.loadsOnce && !(isFetchNextPageError && failure.isTransient);
      if (needsReload) await state.refetchForUser();
      if (!hasNextPage || (needsReload && cache.getQueryState(queryKey)?.error)) return;
      let shown = countShown(cache.getQueryData<Pages>(queryKey)?.pages ?? []);
      // `onEndReached` fires only once, so go on until the page is there: a reload may delay or cancel its request.
      while (cache.getQueryCache().find({ queryKey, exact: true })?.isActive()) {
        const next = await result.fetchNextPage({ cancelRefetch: false });
        const count = countShown(next.data?.pages ?? []);
        if (next.isError || !next.hasNextPage || count > shown) return;
        // A reload may have found fewer items.
        shown = count;
      }
    },
  };
}

const countItems = (pages: Page<unknown>[]) => pages.reduce((count, { items }) => count + items.length, 0);

function pageCall<Client, Item>(
  query: CloudPages<Client, Item>,
  tokens: Tokens,
  firstPage?: Page<Item>,
): CloudCall<Client, Page<Item>> {
  const page = tokens.at(-1);
  return {
    ...query,
    metrics: page ? query.nextPageMetrics : query.metrics,
    async load(client, context) {
      const loaded = await query.load(client, { ...context, page, firstPage });
      if (loaded.hxrNextPage && tokens.includes(loaded.hxrNextPage)) {
        throw new Error('The service repeated a page token.');
      }
      return loaded;
    },
  };
}
