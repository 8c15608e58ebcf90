import { randomUUID } from 'node:crypto';
import { match, type Pattern } from './pattern';
import { CloudResponse, errorResponse, json, redirect } from './response';

export type CloudRequest = {
  method: string;
  /** The original URL, without the gateway prefix: https://HOST/PATH?QUERY. */
  url: URL;
  host: string;
  path: string;
  /** Names in lower case. */
  headers: Record<string, string>;
  body: Buffer;
  text: string;
  /** The values of the `{placeholders}` in the host and route patterns. */
  params: Record<string, string>;
  /** The signer, as returned by the service's guard. */
  signer?: string;
};

/** Returns a JSON value, a `CloudResponse`, or nothing (204). */
export type Handler = (request: CloudRequest, cloud: Cloud) => unknown;

/** Authenticates a request: returns its signer, or throws an error response. */
export type Guard = (request: CloudRequest, cloud: Cloud) => string | Promise<string>;

export type Service = { host: Pattern; guard?: Guard; routes: Record<Pattern, Handler> };

/** An injected fault: it delays or replaces the normal response. */
export type Fault = {
  /** Milliseconds to wait first. */
  delay?: number;
  /** Wait until the fault is lifted. */
  hold?: boolean;
  /** Break the connection without a response. */
  cut?: boolean;
  status?: number;
  /** A string is sent unchanged, even if malformed or empty; anything else as JSON. */
  body?: unknown;
  /** Of a string body. Without it, that has none. */
  contentType?: string;
  /** Redirects there. */
  location?: string;
  /** How many requests it affects; by default all, until it is lifted. */
  times?: number;
};

export class ConnectionCutError extends Error {}

/** An isolated in-memory cloud, with its users, its resources and its clock. `newCloud` makes one with every service. */
export class Cloud {
  /** Every request so far, in the order of arrival. */
  readonly requests: CloudRequest[] = [];
  /** The requests that no service has a route for. */
  readonly unrouted: CloudRequest[] = [];
  /** Milliseconds by which this cloud's clock is ahead. */
  clockOffsetMs = 0;
  private readonly faults = new Set<{
    pattern: Pattern;
    fault: Fault;
    left: number;
    lifted: Promise<void>;
  }>();
  private readonly states = new Map<() => unknown, unknown>();

  constructor(private readonly services: Service[]) {}

  now(): number {
    return Date.now() + this.clockOffsetMs;
  }

  /** The requests that match a pattern. */
  seen(pattern: Pattern): CloudRequest[] {
    return this.requests.filter((request) => match(pattern, request));
  }

  /** Injects a fault into the requests that match the pattern. The newest fault wins. */
  disturb(pattern: Pattern, fault: Fault): { lift(): void } {
    let release = () => {};
    const lifted = new Promise<void>((resolve) => {
      release = resolve;
    });
    const entry = { pattern, fault, left: fault.times ?? Number.POSITIVE_INFINITY, lifted };
    this.faults.add(entry);
    return {
      lift: () => {
        this.faults.delete(entry);
        release();
      },
    };
  }

  /** Rejects with `ConnectionCutError` when there is no response. */
  async handle(request: Omit<CloudRequest, 'host' | 'path' | 'text' | 'params'>): Promise<CloudResponse> {
    const { host, pathname: path } = request.url;
    const seen: CloudRequest = { ...request, host, path, text: request.body.toString(), params: {} };
    this.requests.push(seen);
    let response = await this.applyFault(seen);
    if (!response) {
      response = await this.serve(seen);
      response.headers['hxr-request-id'] = request.headers['hxr-request-id'] ?? randomUUID();
    }
    response.headers.date = new Date(this.now()).toUTCString();
    return response;
  }

  /** Creates a service's state on first use; see `stateOf`. */
  state<T>(make: () => T): T {
    if (!this.states.has(make)) this.states.set(make, make());
    return this.states.get(make) as T;
  }

  private async applyFault(request: CloudRequest): Promise<CloudResponse | undefined> {
    const active = [...this.faults]
      .reverse()
      .find(({ pattern, left }) => left > 0 && match(pattern, request));
    if (!active) return undefined;
    active.left -= 1;
    const { delay, hold, cut, status, body, contentType, location } = active.fault;
    if (delay) await new Promise((resolve) => setTimeout(resolve, delay));
    if (hold) await active.lifted;
    if (cut) throw new ConnectionCutError();
    if (location) return redirect(location);
    if (status === undefined && body === undefined) return undefined;
    if (typeof body !== 'string') return json(body ?? {}, {}, status);
    return new CloudResponse(status ?? 200, body, contentType ? { 'content-type': contentType } : {});
  }

  private async serve(request: CloudRequest): Promise<CloudResponse> {
    for (const { host, guard, routes } of this.services) {
      const hostParams = match(`${host}/*`, request);
      if (!hostParams) continue;
      for (const [pattern, handle] of Object.entries(routes)) {
        const params = match(pattern, request);
        if (!params) continue;
        request.params = { ...hostParams, ...params };
        try {
          if (guard) request.signer = await guard(request, this);
          const result = await handle(request, this);
          // Some servers label even an empty answer.
          if (result === undefined) return new CloudResponse(204, '', { 'content-type': 'text/html' });
          return result instanceof CloudResponse ? result : json(result);
        } catch (error) {
          if (error instanceof CloudResponse) return error;
          console.error(`The local cloud failed at ${request.method} ${request.url}`, error);
          return errorResponse(500, 'InternalServerError');
        }
      }
    }
    this.unrouted.push(request);
    console.warn(`The local cloud has no route for ${request.method} ${request.url}`);
    return errorResponse(
      404,
      'NotFound',
      `No service answers ${request.method} ${request.host}${request.path}`,
    );
  }
}

/**
 * The state that a service keeps in each cloud: `export const alarms = stateOf(() => ({ firing: [] }))`, then
 * `alarms(cloud).firing` in its handlers and in tests.
 */
export const stateOf =
  <T>(make: () => T) =>
  (cloud: Cloud): T =>
    cloud.state(make);
