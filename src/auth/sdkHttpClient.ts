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

/** The HTTP client of the SDK's service clients. It signs only for the user who was signed in at its creation. */
export class SDKHttpClient {
  static getInstance(): SDKHttpClient {
    return new SDKHttpClient();
  }

  constructor(private readonly fetchClient: Fetch = currentFetch()) {}

  async send({ uri, ...options }: SDKRequest): Promise<Response> {
    return this.fetchClient(toRequest(removeUnwantedChars(uri), options));
  }

  /** Unlike `send`, doesn't normalize the URL. */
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
