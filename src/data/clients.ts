import type { BaseAPIConfig, Send } from 'src/api';
import { fetchTokenDetails, type SDKAuthParam, SDKHttpClient } from 'src/auth';
import { regionKeyTable } from 'src/foundation/regions';
import { createReport, type Report } from 'src/telemetry/tracing';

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

export interface CreateClient {
  <Client>(source: ClientSource<Client>, region: string): { client: Client; endpoint: string };
  /** For a failure that the load reports by itself. */
  readonly report: Report;
}

/**
 * Call it when a load begins. Its clients share one HTTP client, so even one that is created after a switch of accounts
 * belongs to this session, and rejects instead of signing as the next user.
 */
export function clientFactory(
  httpClient = SDKHttpClient.getInstance(),
  report = createReport(),
): CreateClient {
  const createClient = <Client>(source: ClientSource<Client>, region: string) => {
    if ('Api' in source) {
      const endpoint = source.basePath(region);
      // The default handler logs every failure, even an expected 404. Callers report failures themselves.
      const config = { errorHandler: () => {} };
      return { client: new source.Api(httpClient.getFetchApi(), endpoint, config), endpoint };
    }
    const client = new source({ httpClient });
    client.regionId = region;
    return { client, endpoint: client.endpoint };
  };
  return Object.assign(createClient, { report });
}
