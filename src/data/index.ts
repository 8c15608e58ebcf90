/** How screens read from the cloud. Only the session's code imports this: it stays out of the first page's bundle. */
export { requireList, requireRecord } from './answers';
export { type CloudCall, CloudError, callCloud, checkKeyAfter, reportFailure, timed } from './callCloud';
export { type ClientSource, createClient, regionOrHome } from './clients';
export { usePlace } from './place';
export { createSessionCache, isKeyGone, SessionCacheProvider, useKeyGone } from './sessionCache';
export { useClaims } from './useClaims';
export { type Page, useCloudPages } from './useCloudPages';
export { type CloudQuery, prefetchCloudQuery, useCloudQuery } from './useCloudQuery';
export { useTokenDead } from './useTokenDead';
