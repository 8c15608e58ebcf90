/*
 * Answers with the subscribed regions and the compartments of the signer's own tenancy. Both
 * routes get their data through `requestedTenancy`, which compares the requested id with the
 * signer's and then falls back to the default entry if the tenancy has none. Compartments are
 * stored with gaps, such as no state or no parent, and the list route fills these in while it
 * builds a page.
 */
import { regionKeyTable } from 'src/foundation/regions';
import { SecondLevelDomain } from 'src/foundation/settings';
import { type Cloud, type CloudRequest, type Service, stateOf } from '../cloud';
import { json, notFound } from '../response';
import { requireSignature, signerOf } from '../signature';

interface Compartment {
  id: string;
  name: string;
  /** The parent's id; without it the tenancy is the parent. */
  compartmentId?: string;
  /**
   * A compartment without a state is reported as `ACTIVE`.
   */
  lifecycleState?: 'ACTIVE' | 'DELETING' | 'DELETED';
}

/**
 * `compartment('checkout', 'production')` gets the id `kyrid1.compartment.checkout` and the parent
 * `kyrid1.compartment.production`. The parent is not looked up, so its name has to be spelled as
 * in its own entry.
 */
export const compartment = (
  name: string,
  under?: string,
  lifecycleState?: Compartment['lifecycleState'],
) => ({
  id: `kyrid1.compartment.${name}`,
  name,
  compartmentId: under && `kyrid1.compartment.${under}`,
  lifecycleState,
});

interface Tenancy {
  /** Region keys; the first is home. */
  regions: string[];
  /** The oldest first. */
  compartments: Compartment[];
}

/** Regions and compartments by tenancy id; `default` applies to a tenancy without an entry. */
export const tenancies = stateOf((): { [tenancyId: string]: Tenancy; default: Tenancy } => ({
  default: {
    regions: ['FRA', 'IAD', 'LHR', 'NRT', 'SYD'],
    compartments: [
      compartment('production'),
      compartment('sandbox'),
      compartment('checkout', 'production'),
      compartment('orders', 'production'),
      compartment('legacy', undefined, 'DELETED'),
      compartment('archive', 'legacy'),
      compartment('eu-frankfurt-1-production-shop-stock'),
    ],
  },
}));

/**
 * The fallback is the default object itself and not a copy, so changing it through one tenancy
 * changes it for the others without an entry.
 */
export const tenancyById = (cloud: Cloud, id: string): Tenancy =>
  tenancies(cloud)[id] ?? tenancies(cloud).default;

/** The signer's tenancy; 404 for any other. */
function requestedTenancy(
  tenancyId: string | null | undefined,
  request: CloudRequest,
  cloud: Cloud,
): Tenancy {
  const { id } = signerOf(request, cloud).tenancy;
  if (tenancyId !== id) throw notFound();
  return tenancyById(cloud, id);
}

export const tenancy: Service = {
  host: `identity.{region}.${SecondLevelDomain}`,
  guard: requireSignature,
  routes: {
    'GET /20160918/tenancies/{tenancyId}/regionSubscriptions': (request, cloud) =>
      requestedTenancy(request.params.tenancyId, request, cloud).regions.map((regionKey, index) => ({
        regionKey,
        // A key that the app's table lacks simulates a region newer than the app.
        regionName: regionKeyTable[regionKey] ?? regionKey,
        isHomeRegion: index === 0,
        status: 'READY',
      })),
    'GET /20160918/compartments': (request, cloud) => {
      const { searchParams } = request.url;
      // Despite the parameter's name this has to be the tenancy's id; the id of a compartment ends
      // in a 404.
      const tenancyId = searchParams.get('compartmentId');
      const { compartments } = requestedTenancy(tenancyId, request, cloud);
      // The page token is an offset into the list. With the seven default compartments and a limit
      // of 3, the first answer names `3` as the next page and the second `6`; the third holds one
      // compartment and has no such header.
      const from = Number(searchParams.get('page') ?? 0);
      const to = from + Number(searchParams.get('limit') ?? 100);
      // The creation day comes from the position in the whole list, not in the page, so a
      // compartment keeps its time whatever the page size, and the order stays oldest first.
      // Position 0 gets day 1 and position 6 gets day 7.
      const page = compartments.slice(from, to).map((item, index) => ({
        ...item,
        lifecycleState: item.lifecycleState ?? 'ACTIVE',
        description: '',
        isAccessible: true,
        compartmentId: item.compartmentId ?? tenancyId,
        timeCreated: new Date(Date.UTC(2024, 0, 1 + from + index)).toISOString(),
      }));
      return json(page, to < compartments.length ? { 'hxr-next-page': String(to) } : {});
    },
  },
};
