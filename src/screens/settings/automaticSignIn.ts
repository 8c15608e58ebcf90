import { useEffect, useState } from 'react';
import {
  fetchTokenDetails,
  fingerprintOf,
  generateKeyPairPersist,
  getAccountWithKey,
  rememberAutomaticSignIn,
} from 'src/auth';
import { type KeyOutcome, keyOutcomeOf } from 'src/components/keyOutcome';
import type { AppNavigation } from 'src/components/navigators';
import { SETTINGS } from 'src/foundation/constants';
import type { TokenClaims } from 'src/foundation/types';

interface AutomaticSignIn {
  claims?: TokenClaims;
  /** The fingerprint of the active account's key; "" while automatic sign-in is off. */
  fingerprint: string;
}

async function loadState(): Promise<AutomaticSignIn> {
  const claims = await fetchTokenDetails().catch(() => undefined);
  return { claims, fingerprint: fingerprintOf(await getAccountWithKey(claims)) };
}

/** State and handler for the automatic sign-in toggle. */
export function useAutomaticSignIn(navigation: AppNavigation) {
  const [{ claims, fingerprint }, setState] = useState<AutomaticSignIn>({ fingerprint: '' });
  const [switching, setSwitching] = useState<boolean>();
  const [outcome, setOutcome] = useState<KeyOutcome>();

  // Home may have enabled it since the last visit.
  useEffect(() => navigation.addListener('focus', () => void loadState().then(setState)), [navigation]);

  async function onKeypairAuthToggle(on: boolean) {
    setSwitching(on);
    try {
      setOutcome(await switchAutomaticSignIn(on));
    } finally {
      setState(await loadState());
      setSwitching(undefined);
    }
  }

  return {
    accountName: claims?.name,
    fingerprint,
    isOn: switching ?? fingerprint !== '',
    /** Disables the toggle, because a second change during the first would create a second key. */
    isChanging: switching !== undefined,
    onKeypairAuthToggle,
    outcome,
    closeOutcome: () => setOutcome(undefined),
  };
}

/**
 * Turning it off only marks the key for deletion at the next launch. Turning it on reuses that key, or
 * creates one.
 */
async function switchAutomaticSignIn(on: boolean): Promise<KeyOutcome | undefined> {
  try {
    const hasKey = await rememberAutomaticSignIn(on);
    if (!on || hasKey) return undefined;
    await generateKeyPairPersist(SETTINGS);
    return 'enabled';
  } catch (error) {
    return keyOutcomeOf(error);
  }
}
