export type { ClientConfiguration, ClientParams, Route } from './clients';
export { routesOf } from './clients';
export type { ComposeRequestParams, ComposeResponseParams, ResponseHeaderSpec } from './compose';
export { Constants, composeRequest, composeResponse, convertStringToType, ObjectSerializer } from './compose';
export { handleErrorResponse, KyrError, NotSentError, signOrFail } from './errors';
export { hosts, Region, regionKeyTable, serviceEndpoint } from './hosts';
export type { AuthenticationDetailsProvider, HttpClient, HttpRequest } from './http';
export {
  CircuitBreaker,
  ConfigFileAuthenticationDetailsProvider,
  DefaultRequestSigner,
  FetchHttpClient,
  isRegionProvider,
  SimpleAuthenticationDetailsProvider,
  utils,
} from './http';
export { LOG, type Logger } from './log';
export { mapContainer } from './models';
export {
  genericPaginateRecords,
  genericPaginateResponses,
  paginatedRecordsWithLimit,
  paginateRecords,
  paginateResponses,
} from './pagers';
export type { WaiterConfiguration } from './polling';
export { genericTerminalConditionWaiter, genericWaiter, waitForWorkRequest } from './polling';
export type { DelayStrategy, RetryConfiguration, TerminationStrategy } from './retry';
export {
  FixedTimeDelayStrategy,
  GenericRetrier,
  KyrSdkDefaultRetryConfiguration,
  MaxAttemptsTerminationStrategy,
  MaxTimeTerminationStrategy,
  NoRetryConfigurationDetails,
} from './retry';
