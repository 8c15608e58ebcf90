import { type QueryClient, queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { type CloudCall, type CloudError, callCloud } from './callCloud';
import { useKeyGone } from './sessionCache';

export interface CloudQuery<Client, Data> extends CloudCall<Client, Data> {
  /** Everything besides the region that the answer depends on. Another key starts again from "loading". */
  key: readonly unknown[];
  enabled?: boolean;
  /** Milliseconds until the next poll, or false for none. Asked after every result and every `setData`. */
  refetchInterval?: (data: Data | undefined, error: CloudError | undefined) => number | false;
}

export const queryKeyOf = (query: { key: readonly unknown[]; region?: string }) => [
  ...query.key,
  query.region,
];

/** For `cache.prefetchQuery`, where no hook can run. */
export function cloudQueryOptions<Client, Data>(cache: QueryClient, query: CloudQuery<Client, Data>) {
  return queryOptions<Data, CloudError>({
    queryKey: queryKeyOf(query),
    queryFn: ({ signal }) => callCloud(cache, query, signal),
  });
}

/** Loads what a screen reads from the cloud. `load` must not resolve to undefined; null stands for "nothing". */
export function useCloudQuery<Client, Data>(query: CloudQuery<Client, Data>) {
  const cache = useQueryClient();
  const isKeyGone = useKeyGone();
  const options = cloudQueryOptions(cache, query);
  const queryKey = queryKeyOf(query);
  const { data, error, isPending, isFetching, refetch } = useQuery({
    ...options,
    enabled: query.enabled !== false && !isKeyGone,
    refetchInterval: ({ state }) => query.refetchInterval?.(state.data, state.error ?? undefined) ?? false,
  });
  return {
    /** The last successful result; it stays when a later `refetch` or poll fails. */
    data,
    error: error ?? undefined,
    /** There is neither data nor an error yet. */
    isLoading: isPending,
    isFetching,
    /** Loads again while the data stays on the screen. Never rejects. */
    refetch: async (): Promise<void> => void (await refetch()),
    /** Drops the data and loads again. Never rejects. */
    reload: () => cache.resetQueries({ queryKey, exact: true }),
    /** Stores what an action returned. A load under way is cancelled, since its answer may be older. */
    setData(next: Data): void {
      cache.cancelQueries({ queryKey, exact: true });
      cache.setQueryData<Data>(queryKey, next);
    },
  };
}
