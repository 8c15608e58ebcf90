/** How screens read from the cloud. Only the session's code imports this: it stays out of the first page's bundle. */

export { type CloudCall, CloudError, callCloud, checkKeyAfter, reportFailure, timed } from './callCloud';
export { type ClientSource, createClient, regionOrHome } from './clients';
export { createSessionCache, isKeyGone, SessionCacheProvider, useKeyGone } from './sessionCache';
export { useActiveScope } from './useActiveScope';
export { useClaims } from './useClaims';
export { type Page, useCloudPages } from './useCloudPages';
export { type CloudQuery, prefetchCloudQuery, useCloudQuery } from './useCloudQuery';
export { useTokenDead } from './useTokenDead';
export { requireList, requireRecord } from './validate';
