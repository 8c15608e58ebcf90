import { useEffect, useState } from 'react';
import { useLoad } from 'src/components/loads';
import { fetch_retry, setBannerStatus } from 'src/foundation/appUtils';
import { AnnouncementClosed, AnnouncementURL, HomePage } from 'src/foundation/constants';
import { readStored, storeData } from 'src/foundation/storage';
import { store } from 'src/foundation/store';
import type { Announcement } from 'src/foundation/types';

type Id = Announcement['id'];

/** How many there were the last time: for so many there is room while they load. */
const AnnouncementsShown = 'announcementsShown';

/** What the customer has dismissed before. */
const closedAnnouncements = async () => (await readStored<Id[]>(AnnouncementClosed)) ?? [];

let lastDismissal: Promise<unknown> = Promise.resolve();

/** Each dismissal reads what the one before it wrote. */
function close(id: Id): Promise<unknown> {
  lastDismissal = lastDismissal.then(async () => {
    const closed = await closedAnnouncements();
    if (!closed.includes(id)) await storeData(AnnouncementClosed, [...closed, id]);
  });
  return lastDismissal;
}

/** The announcements to show; nothing when the document can't be had, or is none. */
async function fetchAnnouncements(): Promise<Announcement[] | undefined> {
  try {
    const text = await fetch_retry(AnnouncementURL, undefined, 3);
    const { announcements }: { announcements: Announcement[] } = JSON.parse(text ?? '');
    const closed = await closedAnnouncements();
    return announcements.filter(({ id, showBanner }) => showBanner === 'true' && !closed.includes(id));
  } catch {
    return undefined;
  }
}

/** `announcements` is absent after a failure. A dismissed one goes at once and never comes back. */
export function useAnnouncements() {
  const { result } = useLoad('', async () => {
    const announcements = await fetchAnnouncements();
    setBannerStatus(true);
    const homeState = {
      loading: false,
      announcement: announcements,
      announcementFail: !announcements,
    };
    store.dispatch({ type: HomePage, payload: { homeState } });
    return { announcements };
  });
  const { result: expected = 0 } = useLoad('', () => readStored<number>(AnnouncementsShown));
  const [dismissed, setDismissed] = useState<Id[]>([]);
  const announcements = result?.announcements?.filter(({ id }) => !dismissed.includes(id));
  const shown = announcements?.length;
  useEffect(() => {
    if (shown !== undefined) storeData(AnnouncementsShown, shown);
  }, [shown]);

  return {
    loading: !result,
    expected,
    announcements,
    dismiss(id: Id) {
      setDismissed((ids) => [...ids, id]);
      close(id);
    },
  };
}
