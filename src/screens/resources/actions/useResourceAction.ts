import { useIsFocused } from '@react-navigation/native';
import {
  type MutationCacheNotifyEvent,
  matchMutation,
  useIsMutating,
  useMutation,
  useQueryClient,
} from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { callCloud } from 'src/data';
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

/**
 * Runs the actions of one resource, in the region that its row was read in. An action outlives its screen, so progress
 * and failure are read from the cache by key: a screen that is opened again learns how its predecessor's action ends.
 */
export function useResourceAction(
  kind: ResourceKind,
  { region, id, bucketName }: ResourceDetailsParams,
  onAccepted: (resource: Resource, result: ActionResult) => void,
) {
  const cache = useQueryClient();
  const mutationKey = ['resourceAction', region, id, bucketName];
  const { mutate } = useMutation({
    mutationKey,
    mutationFn: ({ resource, entry }: Action) =>
      callCloud(cache, {
        region,
        client: kind.client(),
        isAction: true,
        metrics: { error: `${ErrorMetrics.ERROR_RESOURCE_ACTION}_${kind.type}_${entry.title}` },
        load: (client) => runAction(kind, client, resource, entry),
      }),
    onSuccess: (result, { resource }) => onAccepted(resource, result),
  });
  const isRunning = useIsMutating({ mutationKey }) > 0;

  // Kept here, because the cache drops an action as soon as it has ended.
  const [failure, setFailure] = useState<{ key: number; message: string }>();
  const onCacheEvent = useEffectEvent(({ type, mutation }: MutationCacheNotifyEvent) => {
    if (type !== 'updated' || !matchMutation({ mutationKey }, mutation)) return;
    const { error, variables, submittedAt } = mutation.state;
    setFailure(error ? { key: submittedAt, message: failureText(variables, error) } : undefined);
  });
  useEffect(() => cache.getMutationCache().subscribe((event) => onCacheEvent(event)), [cache]);

  // Held back while another screen is in front, where the toast's time would run out unseen.
  const isFocused = useIsFocused();

  return {
    run: mutate,
    isRunning,
    failure: isFocused ? failure : undefined,
    dismissFailure: () => setFailure(undefined),
  };
}

const failureText = ({ entry }: Action, error: unknown) =>
  getErrorStatusCode(error) === ErrorCodes.NotFound ? entry.accessDeniedFailureMessage : entry.failureMessage;
