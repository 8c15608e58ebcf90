import { regionalHost } from 'src/foundation/settings';
import { BaseAPI, defineConsoleApi, type OperationRow } from './consoleApi';

/** The platform's private API for finding resources. Its base path is `searchEndpoint`. */
const operations = {
  searchResources: { at: 'POST /resources', query: 'page', body: 'searchDetails!' },
} as const satisfies Record<string, OperationRow>;

export const ResourceSearchApi = defineConsoleApi(operations, BaseAPI).Api;
export type ResourceSearchApi = InstanceType<typeof ResourceSearchApi>;

export const searchEndpoint = (region: string) => `https://${regionalHost('search', region)}/20180409`;

/** One search result. A search covers every resource type and compartment in the region. */
export interface ResourceSummary {
  resourceType: string;
  compartmentId: string;
  identifier: string;
  displayName?: string;
  /** In upper, lower or mixed case. */
  lifecycleState?: string;
  systemTags?: Record<string, Record<string, string>>;
}

/** The `data` of `searchResources`. */
export interface ResourceSummaryCollection {
  items?: ResourceSummary[] | null;
}
