import { notifyManager, QueryClient, QueryClientProvider, skipToken, useQuery } from '@tanstack/react-query';
import { type ReactNode, useEffect } from 'react';

// By default a result reaches its screen in a timer, which on a phone waits for the next frame.
notifyManager.setScheduler((notify) => queueMicrotask(notify));

const KEY_GONE = ['keyGone'];

/** The cache of one signed-in session. It loads only when a screen asks, and keeps nothing that no screen shows. */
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
      mutations: { networkMode: 'always', gcTime: 0 },
    },
  });
  cache.setQueryDefaults(KEY_GONE, { gcTime: Number.POSITIVE_INFINITY });
  return cache;
}

/** Gives the screens their session's cache, and empties it when the session ends. */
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
