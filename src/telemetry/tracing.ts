import { LoggerClient, UserInfoBasedLoggerClient } from './logger';
import { toText } from './toText';

/** Most customers have no extra logging: the text is only put together for those who do. */
export const debug = (text: () => string) => UserInfoBasedLoggerClient.getInstance().log(text);

export const logError = (text: string, error: unknown) =>
  LoggerClient.getLoggerClient().error(`${(error as Error | undefined)?.message ?? ''}${text}`, error);

/**
 * Extra logging tells what a step was asked and what it answered. A failure is logged by every step that it
 * passes (where `failure` gives the words), and goes on to the caller.
 */
export function traced<Arguments extends unknown[], Result>(
  name: string,
  run: (...given: Arguments) => Promise<Result>,
  failure?: string,
) {
  return async (...given: Arguments): Promise<Result> => {
    debug(() => `Entering ${name} with ${toText(given)}`);
    try {
      const result = await run(...given);
      debug(() => `Exiting ${name} with ${toText(result ?? null)}`);
      return result;
    } catch (error) {
      if (failure) logError(failure, error);
      throw error;
    }
  };
}
