import { notifyManager, QueryClient, QueryClientProvider, skipToken, useQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect } from 'react';

// TanStack Query notifies through `setTimeout` by default, which in React Native waits for the next frame.
notifyManager.setScheduler((notify) => queueMicrotask(notify));

const KEY_GONE = ['keyGone'];

/** The query cache of one signed-in session: no automatic refetching, and unobserved results are dropped at once. */
export function createSessionCache(): QueryClient {
  const cache = new QueryClient({
    defaultOptions: {
      queries: {
        retry: false,
        refetchOnWindowFocus: false,
        refetchOnReconnect: false,
        networkMode: 'always',
        gcTime: 0,
      },
      mutations: { networkMode: 'always' },
    },
  });
  cache.setQueryDefaults(KEY_GONE, { gcTime: Number.POSITIVE_INFINITY });
  return cache;
}

/** Provides the session's cache, and clears it when the session ends. */
export function SessionCacheProvider({ cache, children }: { cache: QueryClient; children: ReactNode }) {
  useEffect(() => () => cache.clear(), [cache]);
  return <QueryClientProvider client={cache}>{children}</QueryClientProvider>;
}

export function markKeyGone(cache: QueryClient): void {
  cache.setQueryData(KEY_GONE, true);
}

export const isKeyGone = (cache: QueryClient): boolean => cache.getQueryData(KEY_GONE) === true;

/** True for the rest of the session once any of its requests has found the device's key unregistered. */
export function useKeyGone(): boolean {
  return useQuery<boolean>({ queryKey: KEY_GONE, queryFn: skipToken }).data === true;
}
