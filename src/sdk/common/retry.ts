import { handleErrorResponse, NotSentError } from './errors';
import type { HttpClient, HttpRequest } from './http';
import type { Logger } from './log';

/** The attempts and time that a call or a waiter has used so far. */
export interface Progress {
  attempts: number;
  elapsedSeconds: number;
}
export interface TerminationStrategy {
  shouldTerminate(progress: Progress): boolean;
}
export interface DelayStrategy {
  /** In seconds. */
  delay(progress: Progress): number;
}
export interface RetryConfiguration {
  terminationStrategy?: TerminationStrategy;
  delayStrategy?: DelayStrategy;
  /** Whether a failed request may be sent again. Asked before and after the delay. The default is yes. */
  mayRepeat?(request: HttpRequest, statusCode: number | undefined): boolean;
}

export class MaxAttemptsTerminationStrategy implements TerminationStrategy {
  constructor(private readonly attempts: number) {}
  shouldTerminate({ attempts }: Progress): boolean {
    return attempts >= this.attempts;
  }
}

export class MaxTimeTerminationStrategy implements TerminationStrategy {
  constructor(private readonly seconds: number) {}
  shouldTerminate({ elapsedSeconds }: Progress): boolean {
    return elapsedSeconds >= this.seconds;
  }
}

export class FixedTimeDelayStrategy implements DelayStrategy {
  constructor(private readonly seconds: number) {}
  delay(): number {
    return this.seconds;
  }
}

/** Doubles the delay up to a limit, with jitter so that clients don't all retry at the same moment. */
export class ExponentialBackoffDelayStrategy implements DelayStrategy {
  constructor(private readonly maxSeconds: number) {}
  delay({ attempts }: Progress): number {
    return Math.min(2 ** (attempts - 1), this.maxSeconds) * (0.5 + Math.random() / 2);
  }
}

export const NoRetryConfigurationDetails: RetryConfiguration = {
  terminationStrategy: new MaxAttemptsTerminationStrategy(1),
};

export const KyrSdkDefaultRetryConfiguration: RetryConfiguration = {
  terminationStrategy: new MaxAttemptsTerminationStrategy(8),
  delayStrategy: new ExponentialBackoffDelayStrategy(30),
  // A POST may have succeeded although its response was lost, and a retry would create a duplicate.
  mayRepeat: (request, statusCode) =>
    request.method !== 'POST' || statusCode === 429 || Boolean(request.headers['hxr-retry-token']),
};

export const sleep = (seconds: number): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, seconds * 1000));

export class GenericRetrier {
  logger?: Logger;

  constructor(private readonly configuration: RetryConfiguration) {}

  /** Uses the request's configuration, else the client's, else the fallback. */
  static createPreferredRetrier(
    client: RetryConfiguration | undefined,
    request: RetryConfiguration | undefined,
    fallback: RetryConfiguration,
  ): GenericRetrier {
    return new GenericRetrier(request ?? client ?? fallback);
  }

  /** Every attempt calls `send` again, so that each is signed with a current date. */
  makeServiceCall(client: HttpClient, request: HttpRequest): Promise<Response> {
    return this.retry(async () => {
      const response = await client.send(request);
      if (response.status >= 200 && response.status < 300) return response;
      throw await handleErrorResponse(response);
    }, request);
  }

  async retry<Result>(call: () => Promise<Result>, request?: HttpRequest): Promise<Result> {
    const {
      terminationStrategy = KyrSdkDefaultRetryConfiguration.terminationStrategy,
      delayStrategy,
      mayRepeat,
    } = this.configuration;
    const start = Date.now();
    for (let attempts = 1; ; attempts++) {
      let failure: unknown;
      try {
        return await call();
      } catch (error) {
        if (error instanceof NotSentError) throw error;
        failure = error;
      }
      const statusCode = (failure as { statusCode?: number } | null)?.statusCode;
      const progress = { attempts, elapsedSeconds: (Date.now() - start) / 1000 };
      const isTransient = statusCode === undefined || statusCode === 429 || statusCode >= 500;
      const mustEnd = () => request !== undefined && mayRepeat?.(request, statusCode) === false;
      if (!isTransient || terminationStrategy?.shouldTerminate(progress) || mustEnd()) throw failure;
      this.logger?.debug(`Attempt ${attempts} failed, trying again.`);
      await sleep(delayStrategy?.delay(progress) ?? 1);
      // A phone may have slept meanwhile.
      if (mustEnd()) throw failure;
    }
  }
}
