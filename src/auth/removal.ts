import { ACCOUNTS } from 'src/foundation/constants';
import type { AccountRecord } from 'src/foundation/types';
import { userIdOf } from 'src/foundation/userInfo';
import { changeAccounts } from './accountStore';
import { clearKeyUser } from './keyUser';
import { deleteRemoteAPIKey } from './unpairing';

interface Removal {
  /** Absent when there was no such account. */
  removed?: AccountRecord;
  remainingCount: number;
  /** Resolves when the attempt to delete the key at the service has finished. Never rejects. */
  keyDeletion: Promise<void>;
}

/** Removes an account from this device. */
export async function removeAccount(userId: string): Promise<Removal> {
  let removed: AccountRecord | undefined;
  let remainingCount = 0;
  await changeAccounts(({ usernames, passwords }) => {
    const isRemoved = ({ token }: AccountRecord) => userIdOf(token) === userId;
    removed = passwords.find(isRemoved);
    const names = usernames.filter((name) => name !== userId);
    remainingCount = names.length;
    return removed && { usernames: names, passwords: passwords.filter((record) => !isRemoved(record)) };
  });
  if (removed) await clearKeyUser(userId);
  const keyDeletion = removed?.private_key ? deleteRemoteAPIKey(ACCOUNTS, removed) : Promise.resolve();
  return { removed, remainingCount, keyDeletion };
}
