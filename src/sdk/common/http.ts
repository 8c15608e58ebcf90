import type { Region } from './hosts';

/** What an HTTP client's `send` is given. */
export interface HttpRequest {
  uri: string;
  method: string;
  headers: { [header: string]: string };
  body?: BodyInit | null;
}

export interface HttpClient {
  /** Resolves with the answer whatever its status, and rejects when there is none. */
  send(request: HttpRequest): Promise<Response>;
}

/** Credentials for a client that is given no HTTP client of its own. */
export interface AuthenticationDetailsProvider {
  sign(request: HttpRequest): Promise<HttpRequest>;
  getRegion?(): Region | undefined;
}

export class SimpleAuthenticationDetailsProvider implements AuthenticationDetailsProvider {
  constructor(
    readonly sign: AuthenticationDetailsProvider['sign'],
    private readonly region?: Region,
  ) {}
  getRegion(): Region | undefined {
    return this.region;
  }
}

/** Takes the region from a configuration file's text, from its line `region=…`. */
export class ConfigFileAuthenticationDetailsProvider extends SimpleAuthenticationDetailsProvider {
  constructor(sign: AuthenticationDetailsProvider['sign'], configuration: string) {
    const regionId = /^\s*region\s*=\s*(\S+)/m.exec(configuration)?.[1];
    super(sign, regionId ? { _regionId: regionId } : undefined);
  }
}

export const isRegionProvider = (provider: AuthenticationDetailsProvider): boolean =>
  typeof provider.getRegion === 'function';

export class DefaultRequestSigner {
  constructor(private readonly provider: AuthenticationDetailsProvider) {}
  signHttpRequest(request: HttpRequest): Promise<HttpRequest> {
    return this.provider.sign(request);
  }
}

export interface Circuit {
  run<Result>(call: () => Promise<Result>): Promise<Result>;
}

/** Stops calling for a while when nothing answers any more. */
export class CircuitBreaker {
  static DefaultCircuitBreakerOverriden = false;

  readonly circuit: Circuit;

  constructor({ failures = 10, restSeconds = 30 } = {}) {
    let failed = 0;
    let closedAgainAt = 0;
    this.circuit = {
      async run(call) {
        if (Date.now() < closedAgainAt)
          throw new Error('The service does not answer; the call was not made.');
        try {
          const result = await call();
          failed = 0;
          return result;
        } catch (error) {
          if (++failed >= failures) closedAgainAt = Date.now() + restSeconds * 1000;
          throw error;
        }
      },
    };
  }
}

export const utils = {
  /** A client has a circuit only when its configuration brings one. */
  isCircuitBreakerSystemEnabled: (_configuration?: object): boolean => false,
};

export class FetchHttpClient implements HttpClient {
  constructor(
    private readonly signer?: DefaultRequestSigner | null,
    private readonly circuit?: Circuit | null,
  ) {}

  async send(request: HttpRequest): Promise<Response> {
    const { uri, ...init } = this.signer ? await this.signer.signHttpRequest(request) : request;
    const call = () => fetch(uri, init);
    return this.circuit ? this.circuit.run(call) : call();
  }
}
