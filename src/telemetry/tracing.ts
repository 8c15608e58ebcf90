import { getErrorStatusCode } from 'src/foundation/appUtils';
import { LoggerClient, UserInfoBasedLoggerClient } from './logger';
import { toText } from './toText';

/** Takes a function so that the message is built only for the few users with extra logging. */
export const debug = (text: () => string) => UserInfoBasedLoggerClient.getInstance().log(text);

export const logError = (text: string, error: unknown) =>
  LoggerClient.getLoggerClient().error(`${(error as Error | undefined)?.message ?? ''}${text}`, error);

/** Reports a failure with `send`, unless an earlier attempt of the same load has reported the same one. */
export type Report = (name: string, error: unknown, send: (name: string, error: unknown) => void) => void;

/** `reported` is what the load's earlier attempts have reported, and is added to. */
export function createReport(reported = new Set<string>()): Report {
  const earlier = new Set(reported);
  return (name, error, send) => {
    const failure = `${name} ${getErrorStatusCode(error) ?? (error as Error | undefined)?.message}`;
    reported.add(failure);
    if (!earlier.has(failure)) send(name, error);
  };
}

/** Whoever loads from the cloud gets a function that creates clients. It has the load's `report`. */
const reportOf = (args: unknown[]) =>
  args.map((argument) => (argument as { report?: Report } | undefined)?.report).find(Boolean);

/**
 * Wraps a function to log its arguments and result when extra logging is on. If `failure` is given, errors
 * are reported with that text before they are rethrown.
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
      if (failure) (reportOf(args) ?? createReport())(failure, error, logError);
      throw error;
    }
  };
}
