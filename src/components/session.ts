import { createContext, useContext } from 'react';

export interface Session {
  /** Ends once it is known whether automatic sign-in may be offered; "persistAuthDialog" is to be read after that. */
  offerDecided: Promise<void>;
}

/** The running session, for the pages inside it. */
export const SessionContext = createContext<Session>({ offerDecided: Promise.resolve() });

export const useSession = () => useContext(SessionContext);
