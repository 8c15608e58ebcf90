import { createSerialQueue } from './serialQueue';
import { getData, readStored, storeData } from './storage';
import type { CompartmentTreeItem, HomeRecord, TokenClaims, UserInfoRecord } from './types';

/** The id that a user's data is stored under. */
export const userIdOf = (claims: TokenClaims | undefined): string => claims?.user || claims?.sub || '';

/** Whether parsed JSON is an object that has these properties only as strings. Each may be missing. */
export function hasOnlyStringsIn(names: readonly string[], value: unknown): value is object {
  if (typeof value !== 'object' || value === null) return false;
  const properties = value as Record<string, unknown>;
  return names.every((name) => properties[name] == null || typeof properties[name] === 'string');
}

const TEXT_CLAIMS = [
  'tenant',
  'tenant_name',
  'domain_name',
  'domain_stripe_url',
  'name',
  'user',
  'sub',
  'issuer_region',
] as const satisfies (keyof TokenClaims)[];

export const areClaims = (value: unknown): value is TokenClaims => hasOnlyStringsIn(TEXT_CLAIMS, value);

/** How the user left the app. An unreadable entry counts as none. */
export async function getUserInfo(userId: string): Promise<UserInfoRecord> {
  try {
    return JSON.parse((await getData(userId)) ?? '{}') ?? {};
  } catch (error) {
    console.error('The stored region and compartment are unreadable.', error);
    return {};
  }
}

const enqueue = createSerialQueue();

/** Merges into the user's stored record. Writes are queued so that none is lost. */
export function storeUserInfo(userId: string, change: UserInfoRecord): Promise<void> {
  return enqueue(async () => storeData(userId, { ...(await getUserInfo(userId)), ...change }));
}

/** Not by user: everybody on this phone sees the same announcements, and dismisses them for all. */
const AnnouncementsShown = 'announcementsShown';

export async function getLastHome(userId: string): Promise<HomeRecord> {
  const [{ shownAlarms, hasCharges }, shownAnnouncements] = await Promise.all([
    getUserInfo(userId),
    readStored<number>(AnnouncementsShown),
  ]);
  return { shownAnnouncements, shownAlarms, hasCharges };
}

export function storeLastHome(userId: string, { shownAnnouncements, ...own }: HomeRecord): Promise<void> {
  return shownAnnouncements === undefined
    ? storeUserInfo(userId, own)
    : storeData(AnnouncementsShown, shownAnnouncements);
}

/** Leaves out the children, which in a large tenancy take megabytes. */
export function storeCompartment(userId: string, { id, name }: CompartmentTreeItem): Promise<void> {
  return storeUserInfo(userId, { activeCompartment: { id, name } });
}
