import type { ModelRecord } from './models';
import {
  type DelayStrategy,
  FixedTimeDelayStrategy,
  MaxTimeTerminationStrategy,
  pause,
  type TerminationStrategy,
} from './retry';

export interface WaiterConfiguration {
  terminationStrategy?: TerminationStrategy;
  delayStrategy?: DelayStrategy;
}

const everyHalfMinute = new FixedTimeDelayStrategy(30);
const twentyMinutes = new MaxTimeTerminationStrategy(20 * 60);

/** Asks until the predicate holds, and gives the answer for which it did. */
export async function genericWaiter<Answer>(
  config: WaiterConfiguration | undefined,
  get: () => Promise<Answer>,
  isReached: (response: Answer) => boolean,
): Promise<Answer> {
  const { terminationStrategy = twentyMinutes, delayStrategy = everyHalfMinute } = config ?? {};
  const start = Date.now();
  for (let attempts = 1; ; attempts++) {
    const response = await get();
    if (isReached(response)) return response;
    const progress = { attempts, elapsedSeconds: (Date.now() - start) / 1000 };
    if (terminationStrategy.shouldTerminate(progress)) {
      throw new Error(`The awaited state was not reached after ${attempts} attempts.`);
    }
    await pause(delayStrategy.delay(progress));
  }
}

/** As `genericWaiter`; a caller that waits for the resource's end has reached it, without a value, once the resource is gone. */
export async function genericTerminalConditionWaiter<Answer>(
  config: WaiterConfiguration | undefined,
  get: () => Promise<Answer>,
  isReached: (response: Answer) => boolean,
  isTerminalStateWanted: boolean,
): Promise<Answer | undefined> {
  try {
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

export const isWorkRequestOver = (response: { workRequest: ModelRecord }): boolean =>
  ['SUCCEEDED', 'FAILED', 'CANCELED'].includes(response.workRequest?.status);

/** The work request's last answer, however it ended: the caller reads its status. */
export async function waitForWorkRequest(
  config: WaiterConfiguration | undefined,
  client: WorkRequestClient,
  workRequestId: string | undefined,
): Promise<{ workRequest: ModelRecord }> {
  if (!workRequestId) throw new Error('The service named no work request to wait for.');
  return genericWaiter(config, () => client.getWorkRequest({ workRequestId }), isWorkRequestOver);
}
