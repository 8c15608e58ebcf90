import { ACCOUNTS } from 'src/foundation/constants';
import type { AccountRecord } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { changeAccounts } from './accountStore';
import { forgetKeyUser } from './keyUser';
import { deleteRemoteAPIKey } from './unpairing';

interface Removal {
  /** Absent when there was no such account. */
  removed?: AccountRecord;
  /** How many accounts are left. */
  left: number;
  /** Ends when the key at the service is gone, or can't be deleted. */
  cleanedUp: Promise<void>;
}

/** Removes an account from this device. */
export async function removeAccount(userId: string): Promise<Removal> {
  let removed: AccountRecord | undefined;
  let left = 0;
  await changeAccounts(({ usernames, passwords }) => {
    const isRemoved = ({ token }: AccountRecord) => userIdOf(token) === userId;
    removed = passwords.find(isRemoved);
    const names = usernames.filter((name) => name !== userId);
    left = names.length;
    return removed && { usernames: names, passwords: passwords.filter((record) => !isRemoved(record)) };
  });
  if (removed) await forgetKeyUser(userId);
  const cleanedUp = removed?.private_key ? deleteRemoteAPIKey(ACCOUNTS, removed) : Promise.resolve();
  return { removed, left, cleanedUp };
}
