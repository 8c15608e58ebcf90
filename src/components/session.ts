import { createContext, useContext } from 'react';

export interface Session {
  /** Ends once it is known whether automatic sign-in may be offered; "persistAuthDialog" is to be read after that. */
  offerEligibilityChecked: Promise<void>;
  /** Another picture lies over the session while it opens. */
  isCovered: boolean;
}

/** The running session, for the pages inside it. */
export const SessionContext = createContext<Session>({
  offerEligibilityChecked: Promise.resolve(),
  isCovered: false,
});

export const useSession = () => useContext(SessionContext);
