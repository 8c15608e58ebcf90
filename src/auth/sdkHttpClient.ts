import { keySession } from './keySession';
import { type Fetch, KYRClient, toRequest } from './kyrClient';
import { PelmAuthenticator } from './pelmAuthenticator';
import { removeUnwantedChars } from './signing';

interface SDKRequest {
  uri: string;
  method: string;
  headers?: HeadersInit;
  body?: BodyInit | null;
}

/** What service clients send with. Made for one use: who signs was settled when it was made. */
export class SDKHttpClient {
  static getInstance(): SDKHttpClient {
    return new SDKHttpClient();
  }

  constructor(private readonly fetchClient: Fetch = currentFetch()) {}

  async send({ uri, ...options }: SDKRequest): Promise<Response> {
    return this.fetchClient(toRequest(removeUnwantedChars(uri), options));
  }

  /** For requests that go out under their URL as it is. */
  getFetchApi(): Fetch {
    return this.fetchClient;
  }

  async generateRequestId(): Promise<string> {
    return crypto.randomUUID();
  }
}

function currentFetch(): Fetch {
  const authenticator = PelmAuthenticator.getInstance();
  return !keySession.on && authenticator.getIdentityToken()
    ? authenticator.getFetchApi()
    : new KYRClient().fetch;
}
