import { useEffect, useState } from 'react';
import { useCloudQuery } from 'src/data';
import { ErrorCodes } from 'src/foundation/constants';
import type { ResourceDetailsParams } from 'src/foundation/routes';
import type { ActionResult } from '../actions/ResourceActionUtils';
import type { ResourceKind } from '../kinds';
import { markListOutdated } from '../pendingActions';
import type { Resource } from '../records';
import { isIntermediateState, pollInterval } from '../status';

interface Details {
  resource: Resource;
  fetchedAt: number;
  isDeleted?: boolean;
}

/** One resource, polled for as long as its state is transitional. */
export function useResourceDetails(kind: ResourceKind, params: ResourceDetailsParams, timezone?: string) {
  const { data, error, refetch, setData } = useCloudQuery<unknown, Details>({
    key: ['resource', kind.type, params.id, params.bucketName],
    region: params.region,
    client: kind.client(),
    metrics: kind.details.metrics,
    load: async (client) => ({
      resource: await kind.details.load(client, params),
      fetchedAt: Date.now(),
    }),
    refetchOn: timezone,
    refetchInterval: (details, failure) => pollInterval(details?.resource.lifecycleState, failure),
  });

  const isPolling = isIntermediateState(data?.resource.lifecycleState);
  const [wasPolled, setPolled] = useState(false);
  if (isPolling && !wasPolled) setPolled(true);

  // The list beneath must not go on showing a state, or a resource, that this screen knows to be gone.
  const isNotFound = error?.statusCode === ErrorCodes.NotFound;
  const isRowOutdated =
    isNotFound || (data !== undefined && (data.resource.lifecycleState ?? undefined) !== params.listedState);
  useEffect(() => {
    if (isRowOutdated) markListOutdated(kind.type);
  }, [isRowOutdated, kind]);

  // For a kind that vanishes, a 404 is how its deletion ends, and a failed poll leaves the screen as it is.
  const vanishes = kind.details.deletedNotice !== undefined;
  const isDeleted = data?.isDeleted === true || (vanishes && wasPolled && isNotFound);

  return {
    resource: data?.resource,
    fetchedAt: data?.fetchedAt ?? 0,
    isDeleted,
    hasExpiredWhilePolling: isPolling && error?.isSignOnExpired === true,
    hasFailed: error !== undefined && !isDeleted && !(vanishes && isPolling),
    refetch,
    showResource(resource: Resource) {
      setData({ resource, fetchedAt: Date.now() });
    },
    showActionResult(resource: Resource, { lifecycleState, isDeleted }: ActionResult) {
      setData({ resource: { ...resource, lifecycleState }, fetchedAt: data?.fetchedAt ?? 0, isDeleted });
    },
  };
}
