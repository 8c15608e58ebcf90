import { useIsFocused } from '@react-navigation/native';
import { useEffect, useState } from 'react';
import { useSession } from 'src/components/session';
import type { HomeRecord } from 'src/foundation/types';

/** Stores what Home shows, for the next start. `value` is undefined while nobody knows. */
export function useRemember<Part extends keyof HomeRecord>(part: Part, value: HomeRecord[Part]): void {
  const { remember } = useSession().home;
  useEffect(() => {
    if (value !== undefined) remember({ [part]: value });
  }, [remember, part, value]);
}

/** Whether something has room on Home. What is gone keeps its room while Home is in front: nothing moves under the finger. */
export function useRoom(isShown: boolean): boolean {
  const isFocused = useIsFocused();
  const { isCovered } = useSession();
  const [wasShown, setWasShown] = useState(false);
  const hasRoom = isShown || wasShown;
  const keepsRoom = hasRoom && isFocused && !isCovered;
  if (keepsRoom !== wasShown) setWasShown(keepsRoom);
  return hasRoom;
}
