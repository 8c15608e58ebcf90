import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { handleAuthEnabledBackground, PelmAuthenticator, SDKAuthProvider } from 'src/auth';

/**
 * True once the app comes back to the foreground with a browser sign-on that has run out meanwhile. While the device's
 * key signs, the sign-on may run out.
 */
export function useTokenDead(enabled = true): boolean {
  const [isDead, setDead] = useState(false);
  useEffect(() => {
    if (!enabled) return;
    const subscription = AppState.addEventListener('change', (state) => {
      if (state !== 'active' || SDKAuthProvider.getKeySession()) return;
      const authenticator = PelmAuthenticator.getInstance();
      if (!authenticator.getSecurityToken()) return;
      if (authenticator.isSecurityTokenAlive()) handleAuthEnabledBackground();
      else setDead(true);
    });
    return () => subscription.remove();
  }, [enabled]);
  return isDead;
}
