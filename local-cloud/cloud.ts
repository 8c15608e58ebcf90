import { randomUUID } from 'node:crypto';
import { Answer, json, refusal } from './answer';
import { match, type Pattern } from './pattern';

export type CloudRequest = {
  method: string;
  /** The address that the app meant: https://HOST/PATH?QUERY. */
  url: URL;
  host: string;
  path: string;
  /** Names in lower case. */
  headers: Record<string, string>;
  body: Buffer;
  text: string;
  /** What the names in the route's pattern stand for. */
  params: Record<string, string>;
  /** Who signed it, as the service's guard found out. */
  signer?: string;
};

/** Answers with JSON, with an `Answer`, or with nothing (204). */
export type Handler = (request: CloudRequest, cloud: Cloud) => unknown;

/** Lets a request through and says who signed it, or throws a refusal. */
export type Guard = (request: CloudRequest, cloud: Cloud) => string | Promise<string>;

export type Service = { host: Pattern; guard?: Guard; routes: Record<Pattern, Handler> };

/** What happens to requests in place of, or before, their usual answer. */
export type Fault = {
  /** Milliseconds to wait first. */
  delay?: number;
  /** Wait until the fault is lifted. */
  hold?: boolean;
  /** Break the connection without an answer. */
  cut?: boolean;
  status?: number;
  /** Text goes out as it is, broken or empty; anything else as JSON. */
  body?: unknown;
  /** How many requests it befalls; without it, all until it is lifted. */
  times?: number;
};

export class ConnectionCut extends Error {}

/** A cloud of its own, with its users, its resources and its clock. `newCloud` makes one with every service. */
export class Cloud {
  /** Every request so far, in the order of arrival. */
  readonly requests: CloudRequest[] = [];
  /** Milliseconds by which this cloud's clock is ahead. */
  ahead = 0;
  private readonly faults = new Set<{
    pattern: Pattern;
    fault: Fault;
    left: number;
    lifted: Promise<void>;
  }>();
  private readonly parts = new Map<() => unknown, unknown>();

  constructor(private readonly services: Service[]) {}

  now(): number {
    return Date.now() + this.ahead;
  }

  /** The requests that fit a pattern. */
  seen(pattern: Pattern): CloudRequest[] {
    return this.requests.filter((request) => match(pattern, request));
  }

  /** From now on, requests that fit the pattern meet the fault. The newest fault wins. */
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

  /** Rejects with `ConnectionCut` when there is no answer. */
  async answer(request: Omit<CloudRequest, 'host' | 'path' | 'text' | 'params'>): Promise<Answer> {
    const { host, pathname: path } = request.url;
    const seen: CloudRequest = { ...request, host, path, text: request.body.toString(), params: {} };
    this.requests.push(seen);
    let answer = await this.meetFault(seen);
    if (!answer) {
      answer = await this.serve(seen);
      answer.headers['hxr-request-id'] = request.headers['hxr-request-id'] ?? randomUUID();
    }
    answer.headers.date = new Date(this.now()).toUTCString();
    return answer;
  }

  /** Makes a service's state when it is first asked for; see `stateOf`. */
  part<T>(make: () => T): T {
    if (!this.parts.has(make)) this.parts.set(make, make());
    return this.parts.get(make) as T;
  }

  private async meetFault(request: CloudRequest): Promise<Answer | undefined> {
    const met = [...this.faults].reverse().find(({ pattern, left }) => left > 0 && match(pattern, request));
    if (!met) return undefined;
    met.left -= 1;
    const { delay, hold, cut, status, body } = met.fault;
    if (delay) await new Promise((resolve) => setTimeout(resolve, delay));
    if (hold) await met.lifted;
    if (cut) throw new ConnectionCut();
    if (status === undefined && body === undefined) return undefined;
    return typeof body === 'string' ? new Answer(status ?? 200, body) : json(body ?? {}, {}, status);
  }

  private async serve(request: CloudRequest): Promise<Answer> {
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
          if (result === undefined) return new Answer(204);
          return result instanceof Answer ? result : json(result);
        } catch (error) {
          if (error instanceof Answer) return error;
          console.error(`The local cloud failed at ${request.method} ${request.url}`, error);
          return refusal(500, 'InternalServerError');
        }
      }
    }
    console.warn(`The local cloud knows no ${request.method} ${request.url}`);
    return refusal(404, 'NotFound', `No service answers ${request.method} ${request.host}${request.path}`);
  }
}

/**
 * The state that a service keeps in each cloud: `export const alarms = stateOf(() => ({ firing: [] }))`, then
 * `alarms(cloud).firing` in its handlers and in tests.
 */
export const stateOf =
  <T>(make: () => T) =>
  (cloud: Cloud): T =>
    cloud.part(make);
