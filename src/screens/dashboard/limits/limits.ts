import { useState } from 'react';
import { type Failure, failureOf, useLoad } from 'src/components/loads';
import { clientIn, usePlace } from 'src/data/place';
import { retryRequestUpdate } from 'src/foundation/appUtils';
import { LoadTime } from 'src/foundation/constants';
import { kyrSdkIndex } from 'src/sdk';
import { APITimingMetrics, Metrics, mark, measureAndEmit } from 'src/telemetry';
import { deprecatedLimits } from './deprecatedLimits';
import type { LimitValue } from './limitRow';

/** A service to pick: its description, and its name in requests. */
export interface Resource {
  name: string;
  value: string;
}

interface Services {
  resources: Resource[];
  failure?: Failure;
}

async function getResources(regionName?: string): Promise<Services> {
  let requestUrl = '';
  try {
    const { client, claims } = await clientIn(kyrSdkIndex.limits.LimitsClient, regionName);
    requestUrl = client.endpoint;
    const { items } = await client.listServices({
      compartmentId: claims.tenant,
      serviceName: '',
      limitName: '',
      availabilityDomain: '',
      retryConfiguration: retryRequestUpdate(),
    });
    const offered = items.filter(({ name, description }) => name && description);
    return { resources: offered.map(({ name, description }) => ({ name: description, value: name })) };
  } catch (error) {
    return { resources: [], failure: await failureOf(error, Metrics.LIMITS_LIST_ERROR, requestUrl) };
  }
}

/** The services that have limits where the customer works; nothing while they load. */
export function useServices() {
  const { regionName, compartment } = usePlace();
  const [failures, setFailures] = useState(0);
  const { result, isCurrent } = useLoad(JSON.stringify([regionName, compartment?.id, failures]), () =>
    getResources(regionName),
  );
  const services = isCurrent ? result : undefined;
  /** What could not be had before may be there by now. */
  const askAfterFailure = () => {
    if (services?.failure) setFailures(failures + 1);
  };
  return { services, askAfterFailure };
}

type Pager = AsyncIterator<{ items: LimitValue[]; hxrNextPage?: string }>;

interface Page {
  limits: LimitValue[];
  moreDataAvailable: boolean;
}

async function nextPage(pager: Pager): Promise<Page> {
  const { value, done } = await pager.next();
  if (done) return { limits: [], moreDataAvailable: false };
  const isDeprecated = (limit: LimitValue) => deprecatedLimits.some(({ name }) => name === limit.name);
  return {
    limits: value.items.filter((limit) => !isDeprecated(limit)),
    moreDataAvailable: Boolean(value.hxrNextPage),
  };
}

export interface Search extends Page {
  id: object;
  /** Where it was started, and for which service: the rows go on to belong there. */
  place: string;
  service: string;
  isLoading: boolean;
  pager?: Pager;
  failure?: Failure;
}

/** A search lasts until the next one, or until the customer moves on to another region or compartment. */
export function useLimitSearch() {
  const { regionName, compartment } = usePlace();
  const place = JSON.stringify([regionName, compartment?.id]);
  const [search, setSearch] = useState<Search>();
  if (search && search.place !== place) setSearch(undefined);

  /** What arrives for a search that is over changes nothing. */
  const update = (id: object, news: (now: Search) => Partial<Search>) =>
    setSearch((now) => (now?.id === id ? { ...now, ...news(now) } : now));

  async function start(service?: string) {
    if (!service) return setSearch(undefined);
    const id = {};
    setSearch({ id, place, service, limits: [], isLoading: true, moreDataAvailable: false });
    let requestUrl = '';
    try {
      const { client, claims } = await clientIn(kyrSdkIndex.limits.LimitsClient, regionName);
      requestUrl = client.endpoint;
      const request = {
        compartmentId: claims.tenant,
        serviceName: service,
        limit: 10,
        availabilityDomain: '',
        retryConfiguration: retryRequestUpdate(),
      };
      mark(APITimingMetrics.LIMIT_LIST);
      const pager = kyrSdkIndex.common.paginateResponses(request, () => client.listLimitValues(request));
      const page = await nextPage(pager);
      measureAndEmit(APITimingMetrics.LIMIT_LIST, LoadTime);
      const failure = page.limits.length || page.moreDataAvailable ? undefined : { keyPairingFail: false };
      update(id, () => ({ ...page, pager, failure, isLoading: false }));
    } catch (error) {
      const failure = await failureOf(error, Metrics.LIMITS_LIST_ERROR, requestUrl);
      update(id, () => ({ failure, isLoading: false }));
    }
  }

  /** After a failure the same page can be asked for again. */
  async function continueSearch() {
    if (!search?.pager) return;
    const { id, pager } = search;
    update(id, () => ({ isLoading: true }));
    try {
      let page = await nextPage(pager);
      while (page.limits.length === 0 && page.moreDataAvailable) page = await nextPage(pager);
      update(id, ({ limits }) => ({ ...page, limits: [...limits, ...page.limits], isLoading: false }));
    } catch (error) {
      console.error('Further limits could not be loaded.', error);
      update(id, () => ({ isLoading: false }));
    }
  }

  return { search, start, continueSearch };
}

export type LimitListRow =
  { kind: 'limit'; limit: LimitValue; service: string } | { kind: 'loading' } | { kind: 'more' };

export function limitRows(search?: Search): LimitListRow[] {
  if (!search) return [];
  const { limits, service, isLoading, moreDataAvailable } = search;
  const rows: LimitListRow[] = limits.map((limit) => ({ kind: 'limit', limit, service }));
  if (isLoading) rows.push({ kind: 'loading' });
  else if (moreDataAvailable) rows.push({ kind: 'more' });
  return rows;
}
