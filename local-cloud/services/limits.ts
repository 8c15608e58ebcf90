/*
 * Answers questions about service limits from one table that is looked up by cloud. The list
 * handlers go through `limitsOf`, which compares the requested tenancy with the signer's before it
 * reads the table. Availability is calculated from a limit's `value` and `used` at the time of the
 * request, so a change to the table shows in the next answer.
 */
import { limitNotAvailableValue } from 'src/foundation/constants';
import { LimitsClient } from 'src/sdk/limits';
import { type Cloud, type CloudRequest, stateOf } from '../cloud';
import { paged } from '../paged';
import { notFound } from '../response';
import { sdkService } from '../sdkService';
import { signerOf } from '../signature';

interface Limit {
  name: string;
  description?: string;
  value: number;
  used: number;
  /** Applies in this availability domain only. */
  domain?: string;
}

/**
 * Index 2, for example, gives `vm-standard-3-count` with a value of 300 and 80 used. The value
 * grows faster than the use, so none of the 21 limits is exhausted.
 */
const compute = Array.from({ length: 21 }, (_, index) => ({
  name: `vm-standard-${index + 1}-count`,
  description: `Cores for standard machines of generation ${index + 1}`,
  value: (index + 1) * 100,
  used: index * 40,
  domain: 'Abcd:FRA-AD-1',
}));

/** The services and their limits, the same for every tenancy and region. */
export const serviceLimits = stateOf(
  (): Record<string, { description: string; limits: Limit[] }> => ({
    analytics: {
      description: 'Analytics',
      limits: [
        { name: 'ax-instance-count', description: 'Instances', value: 10, used: 2 },
        { name: 'ax-core-count', description: 'Cores of all instances', value: 2_500, used: 2_100 },
        { name: 'ax-user-count', value: 40, used: 40 },
        { name: 'ax-private-link-count', description: 'Private links', value: 0, used: 0 },
      ],
    },
    'block-storage': {
      description: 'Block Volume',
      limits: [{ name: 'volume-count', description: 'Volumes', value: limitNotAvailableValue, used: 12 }],
    },
    compute: { description: 'Compute', limits: compute },
    email: { description: 'Email Delivery', limits: [] },
  }),
);

const tenancyOf = ({ url }: CloudRequest) => url.searchParams.get('compartmentId');

/**
 * The tenancy is compared first, so a foreign one gets a 404 whatever the service. A service
 * without an entry gives an empty list, not an error.
 */
function limitsOf(request: CloudRequest, cloud: Cloud, serviceName?: string | null): Limit[] {
  if (tenancyOf(request) !== signerOf(request, cloud).tenancy.id) throw notFound();
  return serviceLimits(cloud)[serviceName ?? '']?.limits ?? [];
}

export const limits = sdkService(LimitsClient, {
  listServices: (request, cloud) => {
    // Called for its tenancy check alone; the returned limits are dropped.
    limitsOf(request, cloud);
    const services = Object.entries(serviceLimits(cloud));
    return services.map(([name, { description }]) => ({ name, description }));
  },
  listLimitValues: (request, cloud) => {
    const found = limitsOf(request, cloud, request.url.searchParams.get('serviceName'));
    // A limit with a domain gets the scope `AD`; without one it is `REGION` and
    // `availabilityDomain` stays undefined.
    const values = found.map(({ name, value, domain }) => ({
      name,
      value,
      scopeType: domain ? 'AD' : 'REGION',
      availabilityDomain: domain,
    }));
    return paged(values, request);
  },
  listLimitDefinitions: (request, cloud) => {
    const { searchParams } = request.url;
    // Without a `name` parameter the comparison is with null, which equals no limit's name, so the
    // answer is an empty list.
    return limitsOf(request, cloud, searchParams.get('serviceName'))
      .filter(({ name }) => name === searchParams.get('name'))
      .map(({ name, description }) => ({ name, description }));
  },
  getResourceAvailability: ({ params, url }, cloud) => {
    const found = serviceLimits(cloud)[params.serviceName ?? '']?.limits ?? [];
    const limit = found.find(({ name }) => name === params.limitName);
    // An absent query parameter reads as null, so a missing `domain` is turned into null too. A
    // regional limit is therefore found only without a domain in the query, and a compute limit
    // only with exactly its own.
    if (!limit || (limit.domain ?? null) !== url.searchParams.get('availabilityDomain')) {
      throw notFound();
    }
    const { value, used } = limit;
    // `limitNotAvailableValue` is a marker and not an amount, so it is passed on as it is; taking
    // off the 12 volumes used would make it unrecognizable. For `ax-core-count` the result is
    // 2,500 - 2,100 = 400.
    return { used, available: value === limitNotAvailableValue ? value : value - used };
  },
});
