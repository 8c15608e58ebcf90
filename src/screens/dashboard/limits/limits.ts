import { useEffect, useState } from 'react';
import { type Page, requireList, useActiveScope, useCloudPages, useCloudQuery } from 'src/data';
import { retryRequestUpdate } from 'src/foundation/appUtils';
import { kyrSdkIndex } from 'src/sdk';
import { APITimingMetrics, Metrics } from 'src/telemetry';
import { deprecatedLimits } from './deprecatedLimits';
import type { LimitValue } from './limitRow';

/** A picker entry: `name` is the service's description, `value` its name in requests. */
export interface Resource {
  name: string;
  value: string;
}

interface ServiceSummary {
  name?: string;
  description?: string;
}

/** The services that have limits in the active region. */
export function useServices() {
  const { regionName, compartment } = useActiveScope();
  // Retry by changing the key, not with `refetch`: the error must clear in the same render that opens the picker.
  const [retries, setRetries] = useState(0);
  const services = useCloudQuery({
    key: ['limitServices', compartment?.id, retries],
    loadsOnce: true,
    region: regionName,
    client: kyrSdkIndex.limits.LimitsClient,
    metrics: { error: Metrics.LIMITS_LIST_ERROR },
    async load(client, { claims }): Promise<Resource[]> {
      const { items } = await client.listServices({
        compartmentId: claims.tenant,
        serviceName: '',
        limitName: '',
        availabilityDomain: '',
        retryConfiguration: retryRequestUpdate(),
      });
      return requireList<ServiceSummary>(items, 'name?', 'description?').flatMap(({ name, description }) =>
        name && description ? [{ name: description, value: name }] : [],
      );
    },
  });
  const retryIfFailed = () => {
    if (services.error) setRetries(retries + 1);
  };
  return { services, retryIfFailed };
}

const PAGE_SIZE = 10;

const isDeprecated = (limit: LimitValue) => deprecatedLimits.some(({ name }) => name === limit.name);

/** Compared by identity, so that the screen can tell which failures were dismissed. */
export interface Failure {
  isDenied?: boolean;
}

export type LimitListRow =
  { kind: 'limit'; limit: LimitValue; service: string } | { kind: 'loading' } | { kind: 'more' };

/** A search is cleared by the next one, or by a change of service, region or compartment. */
export function useLimitSearch(picked: string) {
  const { regionName, compartment } = useActiveScope();
  const scope = `${regionName} ${compartment?.id} ${picked}`;
  const [search, setSearch] = useState<{ scope: string; service?: string; count: number }>({
    scope,
    count: 0,
  });
  if (search.scope !== scope) setSearch({ scope, count: search.count });
  const { service, count } = search;

  const query = useCloudPages({
    key: ['limitValues', service, count],
    loadsOnce: true,
    region: regionName,
    enabled: Boolean(service),
    client: kyrSdkIndex.limits.LimitsClient,
    metrics: { timing: APITimingMetrics.LIMIT_LIST, error: Metrics.LIMITS_LIST_ERROR },
    async load(client, { claims, page }): Promise<Page<LimitValue>> {
      const { items, hxrNextPage } = await client.listLimitValues({
        compartmentId: claims.tenant,
        serviceName: service,
        limit: PAGE_SIZE,
        availabilityDomain: '',
        page,
        retryConfiguration: retryRequestUpdate(),
      });
      const limits = requireList<LimitValue>(items, 'name?', 'availabilityDomain?');
      return { items: limits.filter((limit) => !isDeprecated(limit)), hxrNextPage };
    },
  });

  const { nextPageError } = query;
  useEffect(() => {
    if (nextPageError) console.error('Further limits could not be loaded.', nextPageError);
  }, [nextPageError]);

  const limits = query.pages?.flatMap(({ items }) => items);
  const rows: LimitListRow[] = service
    ? (limits ?? []).map((limit) => ({ kind: 'limit', limit, service }))
    : [];
  if (query.isFetching) rows.push({ kind: 'loading' });
  else if (query.hasMore) rows.push({ kind: 'more' });

  const foundNothing = limits?.length === 0 && !query.hasMore;
  // An empty result counts as a failure; the `search` object gives it a stable identity.
  const failure = query.error ?? (foundNothing ? (search as Failure) : undefined);
  return {
    rows,
    failure,
    isLoading: query.isFetching,
    start: () => setSearch((last) => ({ scope, service: picked, count: last.count + 1 })),
    continueSearch: query.loadMore,
  };
}
