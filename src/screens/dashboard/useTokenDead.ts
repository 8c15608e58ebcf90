import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { handleAuthEnabledBackground, PelmAuthenticator } from 'src/auth';

/** True once the app comes back to the foreground with a browser sign-on that has run out meanwhile. */
export function useTokenDead(): boolean {
  const [isDead, setDead] = useState(false);
  useEffect(() => {
    const subscription = AppState.addEventListener('change', (state) => {
      const authenticator = PelmAuthenticator.getInstance();
      if (state !== 'active' || !authenticator.getSecurityToken()) return;
      if (authenticator.isSecurityTokenAlive()) handleAuthEnabledBackground();
      else setDead(true);
    });
    return () => subscription.remove();
  }, []);
  return isDead;
}
