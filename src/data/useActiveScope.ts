import { ACTIONS } from 'src/foundation/constants';
import { useSection } from 'src/foundation/store';

/** Where the customer works. What could not be loaded is absent: `regionOrHome` and the tenancy take its place. */
export function useActiveScope() {
  const active = useSection(ACTIONS.ActiveRegion)?.activeRegion;
  const home = useSection(ACTIONS.RegionsSubscribed)?.homeRegion;
  const compartment = useSection(ACTIONS.ActiveCompartment)?.activeCompartment;
  return {
    regionName: active?.regionName ?? home?.regionName,
    homeRegionName: home?.regionName,
    compartment,
  };
}
