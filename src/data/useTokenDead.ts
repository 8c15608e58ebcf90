import { useEffect, useState } from 'react';
import { AppState } from 'react-native';
import { handleAuthEnabledBackground, PelmAuthenticator, SDKAuthProvider } from 'src/auth';

/** True once the app returns to the foreground with an expired sign-on token. Key sessions don't need that token. */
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
