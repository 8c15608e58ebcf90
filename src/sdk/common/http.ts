import { signOrFail } from './errors';
import type { Region } from './hosts';

/** The argument of `HttpClient.send`. */
export interface HttpRequest {
  uri: string;
  method: string;
  headers: { [header: string]: string };
  body?: BodyInit | null;
}

export interface HttpClient {
  /** Resolves with the response whatever its status. Rejects only when there is no response. */
  send(request: HttpRequest): Promise<Response>;
}

/** Credentials for a client that is created without an `httpClient`. */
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

/** Reads the region from the `region=` line of a configuration file's contents. */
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

/** After `failures` consecutive network failures, rejects all calls for `cooldownSeconds`. */
export class CircuitBreaker {
  static DefaultCircuitBreakerOverriden = false;

  readonly circuit: Circuit;

  constructor({ failures = 10, cooldownSeconds = 30 } = {}) {
    let failureCount = 0;
    let openUntil = 0;
    this.circuit = {
      async run(call) {
        if (Date.now() < openUntil) throw new Error('The service does not answer; the call was not made.');
        try {
          const result = await call();
          failureCount = 0;
          return result;
        } catch (error) {
          if (++failureCount >= failures) openUntil = Date.now() + cooldownSeconds * 1000;
          throw error;
        }
      },
    };
  }
}

export const utils = {
  /** Off: a client has a circuit breaker only when its configuration provides one. */
  isCircuitBreakerSystemEnabled: (_configuration?: object): boolean => false,
};

export class FetchHttpClient implements HttpClient {
  constructor(
    private readonly signer?: DefaultRequestSigner | null,
    private readonly circuit?: Circuit | null,
  ) {}

  async send(request: HttpRequest): Promise<Response> {
    const { signer } = this;
    const { uri, ...init } = signer ? await signOrFail(() => signer.signHttpRequest(request)) : request;
    const call = () => fetch(uri, init);
    return this.circuit ? this.circuit.run(call) : call();
  }
}
