import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { checkForValidKeyApi, getCurrentPassword, SDKAuthProvider } from 'src/auth';
import { getErrorStatusCode } from 'src/foundation/appUtils';
import { ErrorCodes } from 'src/foundation/constants';
import { logAllTelemetry, TelemetryType } from 'src/telemetry';

/**
 * Starts loads of one kind, which may overlap. Each gets a test for the moment its answer arrives: only the newest
 * may write, and only while its screen lives.
 */
export function useNewestLoad() {
  const newest = useRef<object>(undefined);
  const begin = () => {
    const load = {};
    newest.current = load;
    return () => newest.current === load;
  };
  useEffect(
    () => () => {
      newest.current = undefined;
    },
    [],
  );
  return begin;
}

/**
 * Loads for the place where the customer stands (`of`: the region, the compartment ...), and anew for another one.
 * `isCurrent` tells whether the latest result is for this place; until then nothing that depends on it may be shown.
 */
export function useLoad<Result>(of: string, load: (isNewest: () => boolean) => Promise<Result>) {
  const [latest, setLatest] = useState<{ of: string; result: Result }>();
  const begin = useNewestLoad();
  const start = useEffectEvent(async (place: string) => {
    const isNewest = begin();
    // A page that was drawn hidden hears only now what the store has become, and may ask for something else at once.
    await undefined;
    if (!isNewest()) return;
    const result = await load(isNewest);
    if (isNewest()) setLatest({ of: place, result });
  });
  useEffect(() => {
    start(of);
  }, [of]);
  return { result: latest?.result, isCurrent: latest?.of === of };
}

export interface Failure {
  statusCode?: number;
  /** The device's API key is registered no more. */
  keyPairingFail: boolean;
}

/** Reports what went wrong with a load, and finds out whether the device's key is to blame. */
export async function failureOf(errorObject: unknown, metric: string, requestUrl: string): Promise<Failure> {
  const statusCode = getErrorStatusCode(errorObject);
  logAllTelemetry(metric, TelemetryType.Error, { metricStatusCode: statusCode, errorObject, requestUrl });
  return { statusCode, keyPairingFail: await isKeyUnpaired(statusCode) };
}

/** A refused signature in a key session may mean that the key was deleted elsewhere; its remains then go too. */
export async function isKeyUnpaired(statusCode?: number): Promise<boolean> {
  if (statusCode !== ErrorCodes.UnAuthorized || !SDKAuthProvider.getKeySession()) return false;
  const record = await getCurrentPassword().catch(() => undefined);
  return !(await checkForValidKeyApi(record));
}
