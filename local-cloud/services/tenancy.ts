import { regionKeyTable } from 'src/foundation/regions';
import { SecondLevelDomain } from 'src/foundation/settings';
import { json } from '../answer';
import { type Service, stateOf } from '../cloud';
import { signed } from '../signature';

interface Compartment {
  id: string;
  name: string;
  /** The parent's id; without it the tenancy is the parent. */
  compartmentId?: string;
  lifecycleState?: 'ACTIVE' | 'DELETING' | 'DELETED';
}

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

/** Where a customer may work. A tenancy that has no entry under its id is like `default`. */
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
    ],
  },
}));

export const tenancy: Service = {
  host: `identity.{region}.${SecondLevelDomain}`,
  guard: signed,
  routes: {
    'GET /20160918/tenancies/{tenancyId}/regionSubscriptions': ({ params }, cloud) => {
      const { default: usual, [params.tenancyId ?? '']: own = usual } = tenancies(cloud);
      return own.regions.map((regionKey, index) => ({
        regionKey,
        // A key that the app's table lacks stands for a region that opened since.
        regionName: regionKeyTable[regionKey] ?? regionKey,
        isHomeRegion: index === 0,
        status: 'READY',
      }));
    },
    'GET /20160918/compartments': ({ url }, cloud) => {
      const tenancyId = url.searchParams.get('compartmentId') ?? '';
      const { default: usual, [tenancyId]: own = usual } = tenancies(cloud);
      const from = Number(url.searchParams.get('page') ?? 0);
      const to = from + Number(url.searchParams.get('limit') ?? 100);
      const page = own.compartments.slice(from, to).map((item, index) => ({
        lifecycleState: 'ACTIVE',
        description: '',
        isAccessible: true,
        ...item,
        compartmentId: item.compartmentId ?? tenancyId,
        timeCreated: new Date(Date.UTC(2024, 0, 1 + from + index)).toISOString(),
      }));
      return json(page, to < own.compartments.length ? { 'hxr-next-page': String(to) } : {});
    },
  },
};
