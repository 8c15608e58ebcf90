import type { TokenClaims } from 'src/foundation/types';

/** What telemetry needs from `src/auth`. It is injected, because telemetry is the lower layer. */
export interface Session {
  /** Returns a fetch function that signs as the current user. */
  signedFetch(): (url: string, init: RequestInit) => Promise<Response>;
  /** The claims of the active session; none before sign-in. */
  fetchTokenDetails(): Promise<TokenClaims | undefined>;
  /** The claims that the credential provider currently holds. */
  getToken(): Promise<TokenClaims | undefined>;
  /** Whether requests are signed with the device's API key. */
  getKeySession(): boolean;
}

export let session: Session = {
  signedFetch: () => () => Promise.reject(new Error('Nobody is signed in.')),
  fetchTokenDetails: async () => undefined,
  getToken: async () => undefined,
  getKeySession: () => false,
};

/** Called once at start-up, before anything is reported. */
export function connectTelemetry(signIn: Session): void {
  session = signIn;
}
