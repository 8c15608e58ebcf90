import { type Query, type QueryClient, useQueryClient } from '@tanstack/react-query';
import { useRef } from 'react';
import { useFront } from 'src/components/useFront';
import { type CloudError, loadStartedAt } from 'src/data';

const MAX_AGE_MS = 3_600_000;
const SECOND_ATTEMPT_DELAY_MS = 3000;

/** The queries of Home's alarms and of its charges. Usage follows from the entitlements, so these load again first. */
const cards = [['alarms'], ['billingWhitelist', 'homeUsage']];

function isOutdated(query: Query): boolean {
  const startedAt = loadStartedAt(query);
  if (startedAt === undefined) return false;
  const { fetchStatus, status, error } = query.state;
  // A refusal is an answer.
  const hasFailed = fetchStatus === 'idle' && status !== 'success' && !(error as CloudError | null)?.isDenied;
  // Also when the clock was set back meanwhile.
  return hasFailed || Math.abs(Date.now() - startedAt) > MAX_AGE_MS;
}

const outdatedQueries = (cache: QueryClient, names: string[]) =>
  cache.getQueryCache().findAll({
    predicate: (query) => names.includes(String(query.queryKey[0])) && isOutdated(query),
  });

async function reloadIfOutdated(cache: QueryClient, names: string[]): Promise<void> {
  if (outdatedQueries(cache, names).length > 0) await cache.resetQueries({ queryKey: names.slice(0, 1) });
}

/**
 * Phones keep an app in memory for weeks, and Home has nothing to pull: when the user returns to it, alarms and charges that
 * are old or have failed load again.
 */
export function useReloadOnReturn(): void {
  const cache = useQueryClient();
  const isOpen = useRef(false);
  useFront(false, () => {
    if (isOpen.current) {
      for (const names of cards) {
        reloadIfOutdated(cache, names).then(() => {
          // The first request after a wake-up often fails. Until the second attempt, the card shows that it is loading.
          for (const query of outdatedQueries(cache, names)) query.reset();
          setTimeout(() => reloadIfOutdated(cache, names), SECOND_ATTEMPT_DELAY_MS);
        });
      }
    }
    isOpen.current = true;
  });
}
