import { ACTIONS } from 'src/foundation/constants';
import { useSection } from 'src/foundation/store';

/** The active region and compartment. Undefined if they failed to load: fall back to `regionOrHome` and the tenancy. */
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
