import { getData, storeData } from './storage';
import type { TokenClaims, UserInfoRecord } from './types';

/** The id under which a user's things are kept. */
export const userIdOf = (claims: TokenClaims | undefined): string => claims?.user || claims?.sub || '';

/** The region and compartment that the user chose last. An unreadable entry counts as no choice. */
export async function getUserInfo(userId: string): Promise<UserInfoRecord> {
  try {
    return JSON.parse((await getData(userId)) ?? '{}') ?? {};
  } catch (error) {
    console.error('The stored region and compartment are unreadable.', error);
    return {};
  }
}

let written = Promise.resolve();

/** Keeps a choice beside the user's other one. Choices are written one after the other, so that none is lost. */
export function storeUserInfo(userId: string, choice: UserInfoRecord): Promise<void> {
  written = written.then(async () => storeData(userId, { ...(await getUserInfo(userId)), ...choice }));
  return written;
}
