export { CommercialApi } from './commercial';
export type { ApiResult, BaseAPIConfig, Send } from './consoleApi';
export { ConsoleVUMAApi } from './identityConsole';
