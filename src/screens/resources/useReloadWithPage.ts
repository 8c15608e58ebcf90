import { useEffect, useEffectEvent, useRef } from 'react';

/** The graphs show the last hour. */
const MAX_AGE_MS = 600_000;

interface Part {
  isFetching: boolean;
  refetch: () => void;
}

/**
 * For a part of a details page that loads once. When its page has loaded again, the part does so too if it `hasFailed` or is
 * old.
 */
export function useReloadWithPage(fetchedAt: number, part: Part, hasFailed: boolean): void {
  const lastReload = useRef(fetchedAt);
  const onPageLoad = useEffectEvent(() => {
    if (fetchedAt === lastReload.current || part.isFetching) return;
    if (!hasFailed && Math.abs(fetchedAt - lastReload.current) <= MAX_AGE_MS) return;
    lastReload.current = fetchedAt;
    part.refetch();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: it changes each time the page has loaded.
  useEffect(() => onPageLoad(), [fetchedAt]);
}
