import { useEffect, useEffectEvent, useState } from 'react';
import { AppState } from 'react-native';
import { fetchTokenDetails, getAccountsIfReadable } from 'src/auth';
import type { AppNavigation } from 'src/components/navigators';
import type { AccountRecord, TokenClaims } from 'src/foundation/types';
import { type AccountListEntry, accountList } from './accountList';

interface Accounts {
  loading: boolean;
  /** The rows of the list. */
  data: AccountListEntry[];
  passwords: AccountRecord[];
  /** The vault was readable and holds no accounts. */
  isEmpty: boolean;
}

async function read(signedIn: TokenClaims | undefined): Promise<Accounts> {
  const { passwords, isUnreadable } = await getAccountsIfReadable();
  return {
    loading: false,
    data: accountList(passwords, signedIn),
    passwords,
    isEmpty: !passwords.length && !isUnreadable,
  };
}

/** The stored accounts, reloaded whenever the page gains focus. */
export function useAccounts(navigation: AppNavigation, insideApp: boolean) {
  const [accounts, setAccounts] = useState<Accounts>({
    loading: true,
    data: [],
    passwords: [],
    isEmpty: false,
  });

  async function setAccountData() {
    setAccounts(await read(insideApp ? await fetchTokenDetails().catch(() => undefined) : undefined));
  }

  const reread = useEffectEvent(setAccountData);
  useEffect(() => navigation.addListener('focus', () => void reread()), [navigation]);
  return { ...accounts, setAccountData };
}

/** Calls when the app comes back to the foreground. */
export function useForeground(action: () => void) {
  const act = useEffectEvent(action);
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => {
      if (state === 'active') act();
    });
    return () => subscription.remove();
  }, []);
}
