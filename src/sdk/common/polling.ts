/*
 * Repeats a get call until its response satisfies a predicate. `genericWaiter` holds the loop, and
 * the other functions wrap it: one turns a 404 into undefined, the others wait for a work request
 * to reach a final status. After each poll that misses, the termination strategy is asked first
 * and the delay strategy second.
 */
import type { ModelRecord } from './models';
import {
  type DelayStrategy,
  FixedTimeDelayStrategy,
  GenericRetrier,
  KyrSdkDefaultRetryConfiguration,
  MaxTimeTerminationStrategy,
  NoRetryConfigurationDetails,
  type RetryConfiguration,
  sleep,
  type TerminationStrategy,
} from './retry';

export interface WaiterConfiguration {
  terminationStrategy?: TerminationStrategy;
  delayStrategy?: DelayStrategy;
}

const DEFAULT_POLL_DELAY = new FixedTimeDelayStrategy(30);
/**
 * Twenty minutes, checked only after a poll. With the default delay, a miss at 1190 seconds still
 * sleeps 30 and polls once more before the wait fails.
 */
const DEFAULT_TIMEOUT = new MaxTimeTerminationStrategy(20 * 60);

/** Polls until the predicate holds, and returns that response. */
export async function genericWaiter<Result>(
  config: WaiterConfiguration | undefined,
  get: () => Promise<Result>,
  isReached: (response: Result) => boolean,
): Promise<Result> {
  const { terminationStrategy = DEFAULT_TIMEOUT, delayStrategy = DEFAULT_POLL_DELAY } = config ?? {};
  const start = Date.now();
  for (let attempts = 1; ; attempts++) {
    const response = await get();
    // Tested before the termination strategy, so a response that arrives after the time limit
    // still counts if it has the awaited state.
    if (isReached(response)) return response;
    const progress = { attempts, elapsedSeconds: (Date.now() - start) / 1000 };
    if (terminationStrategy.shouldTerminate(progress)) {
      throw new Error(`The awaited state was not reached after ${attempts} attempts.`);
    }
    await sleep(delayStrategy.delay(progress));
  }
}

/** Like `genericWaiter`, but a 404 resolves with undefined when the caller waits for the terminal state. */
export async function genericTerminalConditionWaiter<Result>(
  config: WaiterConfiguration | undefined,
  get: () => Promise<Result>,
  isReached: (response: Result) => boolean,
  isTerminalStateWanted: boolean,
): Promise<Result | undefined> {
  try {
    // The `await` is needed: a promise returned without it would reject outside this `try`, and
    // the 404 would never be caught.
    return await genericWaiter(config, get, isReached);
  } catch (error) {
    if (isTerminalStateWanted && (error as { statusCode?: number } | null)?.statusCode === 404)
      return undefined;
    throw error;
  }
}

export interface WorkRequestClient {
  getWorkRequest(request: { workRequestId: string }): Promise<{ workRequest: ModelRecord }>;
}

/** Retries a failed poll itself, because a caller's own work-request client may not. An SDK client then doesn't. */
export function pollWorkRequest(
  config: WaiterConfiguration | undefined,
  client: WorkRequestClient,
  request: { workRequestId: string; retryConfiguration?: RetryConfiguration },
): Promise<{ workRequest: ModelRecord }> {
  const { retryConfiguration = KyrSdkDefaultRetryConfiguration } = request;
  const retrier = new GenericRetrier(retryConfiguration);
  // The override must follow the spread to win over the caller's configuration. If both levels
  // used the default of 8 attempts, one poll could send 64 requests.
  const poll = { ...request, retryConfiguration: NoRetryConfigurationDetails };
  // A response without a work request or status matches none of the three words, so polling goes
  // on.
  return genericWaiter(
    config,
    () => retrier.retry(() => client.getWorkRequest(poll)),
    ({ workRequest }) => ['SUCCEEDED', 'FAILED', 'CANCELED'].includes(workRequest?.status),
  );
}

/** Resolves when the work request has finished, even if it failed: the caller checks its status. */
export async function waitForWorkRequest(
  config: WaiterConfiguration | undefined,
  client: WorkRequestClient,
  workRequestId: string | undefined,
): Promise<{ workRequest: ModelRecord }> {
  if (!workRequestId) throw new Error('The service named no work request to wait for.');
  return pollWorkRequest(config, client, { workRequestId });
}
