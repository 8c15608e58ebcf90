import {
  type Query,
  type QueryClient,
  QueryObserver,
  queryOptions,
  useQuery,
  useQueryClient,
} from '@tanstack/react-query';
import { useEffect, useEffectEvent, useRef } from 'react';
import { type CloudCall, type CloudError, callCloud } from './callCloud';
import { useKeyGone } from './sessionCache';
import { type RefetchOptions, useRefetch } from './useRefetch';

export interface CloudQuery<Client, Data> extends CloudCall<Client, Data>, RefetchOptions<Data> {
  /** Everything besides the region that the result depends on. A new key goes back to the loading state. */
  key: readonly unknown[];
  enabled?: boolean;
  /** Reuses the cached result or error of a prefetch or another screen instead of loading again. */
  reusesResult?: boolean;
  /** Loads again when this value changes, while the data stays on the screen. */
  refetchOn?: unknown;
}

export const queryKeyOf = (query: { key: readonly unknown[]; region?: string }) => [
  ...query.key,
  query.region,
];

const reports = new WeakMap<Query, Set<string>>();

/** What has been reported since the query's last success. */
export function reportedFailures(cache: QueryClient, queryKey: unknown[]): Set<string> | undefined {
  const query = cache.getQueryCache().find({ queryKey, exact: true });
  if (!query) return undefined;
  const { errorUpdatedAt, dataUpdatedAt } = query.state;
  const reported = (errorUpdatedAt > dataUpdatedAt && reports.get(query)) || new Set();
  reports.set(query, reported);
  return reported;
}

function cloudQueryOptions<Client, Data>(cache: QueryClient, query: CloudQuery<Client, Data>) {
  const queryKey = queryKeyOf(query);
  return queryOptions<Data, CloudError>({
    queryKey,
    queryFn: ({ signal }) => callCloud(cache, query, signal, reportedFailures(cache, queryKey)),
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

/**
 * Loads what a screen reads from the cloud. It loads old data again when the user returns, and repeats a failed load until
 * there is data. `load` must not resolve to undefined; null stands for "nothing".
 */
export function useCloudQuery<Client, Data>(query: CloudQuery<Client, Data>) {
  const cache = useQueryClient();
  const isOff = useKeyGone() || query.enabled === false;
  const queryKey = queryKeyOf(query);
  const result = useQuery({
    ...cloudQueryOptions(cache, query),
    enabled: ({ state }) => !isOff && !(query.reusesResult && state.status === 'error'),
    staleTime: query.reusesResult ? Number.POSITIVE_INFINITY : 0,
  });
  const state = useRefetch(queryKey, result, { isOff }, query);

  const lastRefetchOn = useRef(query.refetchOn);
  const onChange = useEffectEvent(state.refetch);
  useEffect(() => {
    if (lastRefetchOn.current !== query.refetchOn) onChange();
    lastRefetchOn.current = query.refetchOn;
  }, [query.refetchOn]);

  return {
    ...state,
    isFetching: result.isFetching,
    /** Stores an action's result. Cancels a running load, whose response may be older. */
    setData(next: Data): void {
      cache.cancelQueries({ queryKey, exact: true });
      cache.setQueryData<Data>(queryKey, next);
    },
  };
}
