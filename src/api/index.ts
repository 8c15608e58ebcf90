export { CommercialApi } from './commercial';
export type { ApiResult, BaseAPIConfig, Send } from './consoleApi';
export { IdentityApi } from './identity';
export { ConsoleVUMAApi } from './identityConsole';
export {
  ResourceSearchApi,
  type ResourceSummary,
  type ResourceSummaryCollection,
  searchEndpoint,
} from './search';
export { UsageApi } from './usage';
