import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { useFront } from 'src/components/useFront';
import type { CloudError } from 'src/data';

const MAX_AGE_MS = 3_600_000;
const SECOND_ATTEMPT_DELAY_MS = 3000;

interface Load {
  isFetching: boolean;
  error?: CloudError;
  /** Drops the data and loads again. */
  reload: () => void;
}

/**
 * Phones keep an app in memory for weeks, and Home has nothing to pull: when the user returns to it, this loads again
 * what has failed or is old. The first request after a wake-up often fails, so that load gets a second attempt. Returns
 * true while the second attempt is still to come.
 */
export function useReloadOnReturn({ isFetching, error, reload }: Load): boolean {
  // A refusal is an answer.
  const hasFailed = error?.isTransient === true;
  const [hasSecondAttempt, setSecondAttempt] = useState(false);
  const startedAt = useRef<number>(undefined);
  useEffect(() => {
    if (isFetching || startedAt.current === undefined) startedAt.current = Date.now();
    else if (!hasFailed) setSecondAttempt(false);
  }, [isFetching, hasFailed]);

  const isOpen = useRef(false);
  useFront(() => {
    const isReturn = isOpen.current;
    isOpen.current = true;
    // Also when the clock was set back meanwhile.
    const isOld = Math.abs(Date.now() - (startedAt.current ?? Date.now())) > MAX_AGE_MS;
    if (!isReturn || !(isFetching || hasFailed || isOld)) return;
    setSecondAttempt(true);
    // A load that the system has suspended for long may still get its old answer.
    if (isOld || !isFetching) {
      startedAt.current = Date.now();
      reload();
    }
  });

  const isWaiting = hasFailed && hasSecondAttempt;
  const startAgain = useEffectEvent(() => {
    setSecondAttempt(false);
    reload();
  });
  useEffect(() => {
    if (!isWaiting) return;
    const timer = setTimeout(startAgain, SECOND_ATTEMPT_DELAY_MS);
    return () => clearTimeout(timer);
  }, [isWaiting]);
  return isWaiting;
}
