import { useEffect, useState } from 'react';
import { requireList, requireRecord, useCloudQuery } from 'src/data';
import { fetchText, LOAD_TIMEOUT_MS, setBannerStatus } from 'src/foundation/appUtils';
import { AnnouncementClosed, AnnouncementURL, HomePage } from 'src/foundation/constants';
import { createSerialQueue } from 'src/foundation/serialQueue';
import { readStored, storeData } from 'src/foundation/storage';
import { store } from 'src/foundation/store';
import type { Announcement } from 'src/foundation/types';
import { useRemember } from './homeMemory';

const FETCH_ATTEMPTS = 3;

type Id = Announcement['id'];

const closedAnnouncements = async () => (await readStored<Id[]>(AnnouncementClosed)) ?? [];

const enqueue = createSerialQueue();

/** Writes are queued, so that quick dismissals don't overwrite each other. */
function saveDismissal(id: Id): Promise<void> {
  return enqueue(async () => {
    const closed = await closedAnnouncements();
    if (!closed.includes(id)) await storeData(AnnouncementClosed, [...closed, id]);
  });
}

async function fetchAnnouncements(): Promise<Announcement[]> {
  const text = await fetchText(
    AnnouncementURL,
    { signal: AbortSignal.timeout(LOAD_TIMEOUT_MS) },
    FETCH_ATTEMPTS,
  );
  const listed = requireList<Announcement>(
    requireRecord<{ announcements?: unknown }>(JSON.parse(text)).announcements,
  );
  const closed = await closedAnnouncements();
  const shown = listed.filter(({ id, showBanner }) => showBanner === 'true' && !closed.includes(id));
  return requireList<Announcement>(shown, 'message');
}

/** `announcements` is undefined until a load succeeds. Dismissing hides one immediately and permanently. */
export function useAnnouncements() {
  const { data, isLoading } = useCloudQuery({
    key: ['announcements'],
    // Their host doesn't ask who the user is.
    checksKey: false,
    load: fetchAnnouncements,
  });
  useEffect(() => {
    if (isLoading) return;
    setBannerStatus(true);
    const homeState = { loading: false, announcement: data, announcementFail: !data };
    store.dispatch({ type: HomePage, payload: { homeState } });
  }, [data, isLoading]);

  const [dismissed, setDismissed] = useState<Id[]>([]);
  const announcements = data?.filter(({ id }) => !dismissed.includes(id));
  useRemember('shownAnnouncements', announcements?.length);

  return {
    loading: isLoading,
    announcements,
    dismiss(id: Id) {
      setDismissed((ids) => [...ids, id]);
      saveDismissal(id);
    },
  };
}
