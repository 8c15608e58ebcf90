import { LoggerClient, UserInfoBasedLoggerClient } from './logger';
import { toText } from './toText';

/** Takes a function so that the message is built only for the few users with extra logging. */
export const debug = (text: () => string) => UserInfoBasedLoggerClient.getInstance().log(text);

export const logError = (text: string, error: unknown) =>
  LoggerClient.getLoggerClient().error(`${(error as Error | undefined)?.message ?? ''}${text}`, error);

/** A function that creates clients says whether its load repeats a failed one. */
const isRepeated = (argument: unknown) =>
  (argument as { isRepeated?: boolean } | undefined)?.isRepeated === true;

/**
 * Wraps a function to log its arguments and result when extra logging is on. If `failure` is given, errors
 * are logged with that text before they are rethrown, but a row of failures only once.
 */
export function traced<Args extends unknown[], Result>(
  name: string,
  run: (...args: Args) => Promise<Result>,
  failure?: string,
) {
  return async (...args: Args): Promise<Result> => {
    debug(() => `Entering ${name} with ${toText(args)}`);
    try {
      const result = await run(...args);
      debug(() => `Exiting ${name} with ${toText(result ?? null)}`);
      return result;
    } catch (error) {
      if (failure && !args.some(isRepeated)) logError(failure, error);
      throw error;
    }
  };
}
