import type { BaseAPIConfig, Send } from 'src/api';
import { fetchTokenDetails, type SDKAuthParam, SDKAuthProvider, SDKHttpClient } from 'src/auth';
import { regionKeyTable } from 'src/foundation/regions';

interface RegionalClient {
  regionId: string | undefined;
  readonly endpoint: string;
}

/** An SDK client class, or a console API class with its base path in a region. */
export type ClientSource<Client> =
  | (new (
      param: SDKAuthParam,
    ) => Client & RegionalClient)
  | {
      Api: new (fetch: Send, basePath: string, config: Partial<BaseAPIConfig>) => Client;
      basePath: (region: string) => string;
    };

/** Falls back to the region that issued the user's token, which is their home region. */
export async function regionOrHome(region: string | undefined): Promise<string> {
  return region ?? regionKeyTable[(await fetchTokenDetails())?.issuer_region ?? ''] ?? '';
}

/** Make a client for each call: who signs its requests is fixed when it is made. */
export async function createClient<Client>(
  source: ClientSource<Client>,
  region: string,
): Promise<{ client: Client; endpoint: string }> {
  if ('Api' in source) {
    const endpoint = source.basePath(region);
    // The default handler prints every failure, also an expected 404. Callers report theirs.
    const config = { errorHandler: () => {} };
    return { client: new source.Api(SDKHttpClient.getInstance().getFetchApi(), endpoint, config), endpoint };
  }
  const client = new source((await SDKAuthProvider.getInstance()).getSDKAuthParam());
  client.regionId = region;
  return { client, endpoint: client.endpoint };
}
