import { useIsMutating, useMutation } from '@tanstack/react-query';
import { createClient, reportFailure } from 'src/data';
import { getErrorStatusCode } from 'src/foundation/appUtils';
import { ErrorCodes } from 'src/foundation/constants';
import type { ResourceDetailsParams } from 'src/foundation/routes';
import { ErrorMetrics } from 'src/telemetry';
import type { ResourceKind } from '../kinds';
import type { Resource } from '../records';
import type { ResourceActionEntry } from './actionTable';
import { type ActionResult, runAction } from './ResourceActionUtils';

interface Action {
  resource: Resource;
  entry: ResourceActionEntry;
}

/** Runs the actions of one resource, in the region that its row was read in. */
export function useResourceAction(
  kind: ResourceKind,
  { region, id, bucketName }: ResourceDetailsParams,
  onAccepted: (resource: Resource, result: ActionResult) => void,
) {
  const mutationKey = ['resourceAction', region, id, bucketName];
  const { mutate, error, variables, submittedAt, reset } = useMutation({
    mutationKey,
    async mutationFn({ resource, entry }: Action) {
      const { client } = await createClient(kind.client(), region);
      return runAction(kind, client, resource, entry);
    },
    onSuccess: (result, { resource }) => onAccepted(resource, result),
    onError: (failure, { entry }) =>
      reportFailure(`${ErrorMetrics.ERROR_RESOURCE_ACTION}_${kind.type}_${entry.title}`, failure),
  });
  // Asked by key, so that a screen that is opened again knows of the action that its predecessor started.
  const isRunning = useIsMutating({ mutationKey }) > 0;

  const isDenied = getErrorStatusCode(error) === ErrorCodes.NotFound;
  const failed = error ? variables?.entry : undefined;
  return {
    run: mutate,
    isRunning,
    failure: failed && {
      key: submittedAt,
      message: isDenied ? failed.accessDeniedFailureMessage : failed.failureMessage,
    },
    /** A toast's timer outlives it, and must not detach the next action. */
    dismissFailure: () => error && reset(),
  };
}
