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

/** Create a client for each call: a client keeps the credentials that it was created with. */
export async function createClient<Client>(
  source: ClientSource<Client>,
  region: string,
): Promise<{ client: Client; endpoint: string }> {
  if ('Api' in source) {
    const endpoint = source.basePath(region);
    // The default handler logs every failure, even an expected 404. Callers report failures themselves.
    const config = { errorHandler: () => {} };
    return { client: new source.Api(SDKHttpClient.getInstance().getFetchApi(), endpoint, config), endpoint };
  }
  const client = new source((await SDKAuthProvider.getInstance()).getSDKAuthParam());
  client.regionId = region;
  return { client, endpoint: client.endpoint };
}
