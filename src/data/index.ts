/** How screens read from the cloud. Only the session's code imports this: it stays out of the first page's bundle. */
export { requireList, requireRecord } from './answers';
export { type CloudCall, CloudError, callCloud, checkKeyAfter, reportFailure } from './callCloud';
export { type ClientSource, createClient, regionOrHome } from './clients';
export { usePlace } from './place';
export { createSessionCache, SessionCacheProvider, useKeyGone } from './sessionCache';
export { type Page, useCloudPages } from './useCloudPages';
export { type CloudQuery, cloudQueryOptions, useCloudQuery } from './useCloudQuery';
export { useTokenDead } from './useTokenDead';
