import { createContext, useContext } from 'react';

export interface Session {
  /** Resolves once it is known whether automatic sign-in may be offered. Read "persistAuthDialog" only after that. */
  offerEligibilityChecked: Promise<void>;
  /** True while a loading view covers the session's screens. */
  isCovered: boolean;
}

export const SessionContext = createContext<Session>({
  offerEligibilityChecked: Promise.resolve(),
  isCovered: false,
});

export const useSession = () => useContext(SessionContext);
