import type { TokenClaims } from 'src/foundation/types';

/** What telemetry needs to know of the sign-in, which stands above it. */
export interface Session {
  /** The fetch function that signs for whoever is signed in at this moment. */
  signedFetch(): (url: string, init: RequestInit) => Promise<Response>;
  /** The claims of the active session; none before sign-in. */
  fetchTokenDetails(): Promise<TokenClaims | undefined>;
  /** The claims that the credential provider holds just now. */
  getToken(): Promise<TokenClaims | undefined>;
  /** Requests are signed with the device's API key. */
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
