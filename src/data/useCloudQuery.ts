import {
  type QueryClient,
  QueryObserver,
  queryOptions,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef } from 'react';
import { type CloudCall, type CloudError, callCloud } from './callCloud';
import { useKeyGone } from './sessionCache';

export interface CloudQuery<Client, Data> extends CloudCall<Client, Data> {
  /** Everything besides the region that the result depends on. A new key goes back to the loading state. */
  key: readonly unknown[];
  enabled?: boolean;
  /** Reuses the cached result or error of a prefetch or another screen instead of loading again. */
  reusesResult?: boolean;
  /** Loads again when this value changes, while the data stays on the screen. */
  refetchOn?: unknown;
  /** Milliseconds until the next poll, or false for none. Called after every result and every `setData`. */
  refetchInterval?: (data: Data | undefined, error: CloudError | undefined) => number | false;
}

export const queryKeyOf = (query: { key: readonly unknown[]; region?: string }) => [
  ...query.key,
  query.region,
];

/**
 * Call it right before a `refetch`, which by itself joins a running load if there is no data yet. Whoever waits for the
 * cancelled load gets the result of the new one.
 */
export function cancelForRefetch(cache: QueryClient, queryKey: unknown[]): void {
  cache.cancelQueries({ queryKey, exact: true }, { silent: true, revert: false });
}

function cloudQueryOptions<Client, Data>(cache: QueryClient, query: CloudQuery<Client, Data>) {
  return queryOptions<Data, CloudError>({
    queryKey: queryKeyOf(query),
    queryFn: ({ signal }) => callCloud(cache, query, signal),
  });
}

/**
 * Starts a load before its screen is mounted. The result is kept until a query with `reusesResult` takes it over, or
 * until the returned function drops it.
 */
export function prefetchCloudQuery<Client, Data>(
  cache: QueryClient,
  query: CloudQuery<Client, Data>,
): () => void {
  // The cache drops queries without an observer, so observe this one until the screen does.
  const observer = new QueryObserver(cache, cloudQueryOptions(cache, query));
  observer.subscribe(() => {});
  const stopWatching = cache.getQueryCache().subscribe((event) => {
    if (event.type === 'observerAdded' && event.query === observer.getCurrentQuery()) release();
  });
  function release() {
    stopWatching();
    observer.destroy();
  }
  return release;
}

/** Loads what a screen reads from the cloud. `load` must not resolve to undefined; null stands for "nothing". */
export function useCloudQuery<Client, Data>(query: CloudQuery<Client, Data>) {
  const cache = useQueryClient();
  const isKeyGone = useKeyGone();
  const options = cloudQueryOptions(cache, query);
  const queryKey = queryKeyOf(query);
  const { data, error, isPending, isFetching, refetch } = useQuery({
    ...options,
    enabled: ({ state }) =>
      query.enabled !== false && !isKeyGone && !(query.reusesResult && state.status === 'error'),
    staleTime: query.reusesResult ? Number.POSITIVE_INFINITY : 0,
    refetchInterval: ({ state }) => query.refetchInterval?.(state.data, state.error ?? undefined) ?? false,
  });

  async function refresh(): Promise<void> {
    // TanStack Query's `refetch` ignores `enabled`.
    if (query.enabled === false || isKeyGone) return;
    cancelForRefetch(cache, queryKey);
    await refetch();
  }

  const lastRefetchOn = useRef(query.refetchOn);
  const onChange = useEffectEvent(refresh);
  useEffect(() => {
    if (lastRefetchOn.current !== query.refetchOn) onChange();
    lastRefetchOn.current = query.refetchOn;
  }, [query.refetchOn]);

  return {
    /** The last successful result; it stays when a later `refetch` or poll fails. */
    data,
    error: error ?? undefined,
    /** There is neither data nor an error yet. */
    isLoading: isPending,
    isFetching,
    /** Loads again while the data stays on the screen, replacing a running load. Never rejects. */
    refetch: refresh,
    /** Stores an action's result. Cancels a running load, whose response may be older. */
    setData(next: Data): void {
      cache.cancelQueries({ queryKey, exact: true });
      cache.setQueryData<Data>(queryKey, next);
    },
  };
}
