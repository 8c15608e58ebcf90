import { useEffect, useState } from 'react';
import {
  authConstants,
  fetchTokenDetails,
  fingerprintOf,
  generateKeyPairPersist,
  getAccountWithKey,
  rememberAutomaticSignIn,
} from 'src/auth';
import type { AppNavigation } from 'src/components/navigators';
import { SETTINGS } from 'src/foundation/constants';
import type { TokenClaims } from 'src/foundation/types';

/** The result of turning automatic sign-in on with a new key. */
export type KeyOutcome = 'enabled' | 'keyLimit' | 'notEnabled';

interface AutomaticSignIn {
  claims?: TokenClaims;
  /** The key that signs the active account in; "" while automatic sign-in is off. */
  fingerprint: string;
}

async function read(): Promise<AutomaticSignIn> {
  const claims = await fetchTokenDetails().catch(() => undefined);
  return { claims, fingerprint: fingerprintOf(await getAccountWithKey(claims)) };
}

/** The switch of automatic sign-in, and the key behind it. */
export function useAutomaticSignIn(navigation: AppNavigation) {
  const [{ claims, fingerprint }, setState] = useState<AutomaticSignIn>({ fingerprint: '' });
  const [switching, setSwitching] = useState<boolean>();
  const [outcome, setOutcome] = useState<KeyOutcome>();

  // Home may have enabled it since the last visit.
  useEffect(() => navigation.addListener('focus', () => void read().then(setState)), [navigation]);

  async function onKeypairAuthToggle(on: boolean) {
    setSwitching(on);
    try {
      setOutcome(await switchAutomaticSignIn(on));
    } finally {
      setState(await read());
      setSwitching(undefined);
    }
  }

  return {
    accountName: claims?.name,
    fingerprint,
    isOn: switching ?? fingerprint !== '',
    /** A second change during the first would make a second key. */
    isChanging: switching !== undefined,
    onKeypairAuthToggle,
    outcome,
    closeOutcome: () => setOutcome(undefined),
  };
}

/**
 * Switched off, the key is only marked: it goes at the next start. Switched on before that, it stays; a new one is
 * made where there is none.
 */
async function switchAutomaticSignIn(on: boolean): Promise<KeyOutcome | undefined> {
  try {
    const hasKey = await rememberAutomaticSignIn(on);
    if (!on || hasKey) return undefined;
    await generateKeyPairPersist(SETTINGS);
    return 'enabled';
  } catch (error) {
    return (error as Error).message === authConstants.limitError ? 'keyLimit' : 'notEnabled';
  }
}
