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
    if (fetchedAt === lastReload.current) return;
    // A load that began so long ago was halted with the app, and is replaced.
    const isOld = Math.abs(fetchedAt - lastReload.current) > MAX_AGE_MS;
    if (!isOld && (part.isFetching || !hasFailed)) return;
    lastReload.current = fetchedAt;
    part.refetch();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page has loaded, or a load of the part has ended since.
  useEffect(() => onPageLoad(), [fetchedAt, part.isFetching]);
}
