import { fetchTokenDetails, type SDKAuthParam, SDKAuthProvider } from 'src/auth';
import { ACTIONS } from 'src/foundation/constants';
import { regionKeyTable } from 'src/foundation/regions';
import { useSection } from 'src/foundation/store';

/** Where the customer works. What could not be loaded is absent: `regionOrHome` and the tenancy take its place. */
export function usePlace() {
  const active = useSection(ACTIONS.ActiveRegion)?.activeRegion;
  const home = useSection(ACTIONS.RegionsSubscribed)?.homeRegion;
  const compartment = useSection(ACTIONS.ActiveCompartment)?.activeCompartment;
  return {
    regionName: active?.regionName ?? home?.regionName,
    homeRegionName: home?.regionName,
    compartment,
  };
}

/** The region that the customer's token is from is their home. */
export async function regionOrHome(regionName: string | undefined): Promise<string> {
  return regionName ?? regionKeyTable[(await fetchTokenDetails())?.issuer_region ?? ''] ?? '';
}

interface RegionalClient {
  regionId: string | undefined;
  readonly endpoint: string;
}

/** A service's client in a region, with the claims of whoever signs for it. Made anew for each use. */
export async function clientIn<Client extends RegionalClient>(
  Service: new (param: SDKAuthParam) => Client,
  regionName: string | undefined,
) {
  const claims = (await fetchTokenDetails()) ?? {};
  const client = new Service((await SDKAuthProvider.getInstance()).getSDKAuthParam());
  client.regionId = await regionOrHome(regionName);
  return { client, claims };
}
