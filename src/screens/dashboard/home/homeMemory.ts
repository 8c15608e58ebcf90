import { useEffect } from 'react';
import { useSession } from 'src/components/session';
import type { HomeRecord } from 'src/foundation/types';

/** Stores what Home shows, for the next start. `value` is undefined while nobody knows. */
export function useRemember<Part extends keyof HomeRecord>(part: Part, value: HomeRecord[Part]): void {
  const { remember } = useSession().home;
  useEffect(() => {
    if (value !== undefined) remember({ [part]: value });
  }, [remember, part, value]);
}
