export { CommercialApi } from './commercial';
export type { ApiResult, BaseAPIConfig, Send } from './consoleApi';
export { IdentityApi } from './identity';
export { ConsoleVUMAApi } from './identityConsole';
export { UsageApi } from './usage';
