/** Data loading for screens. Import it only from signed-in code, so that it stays out of the start-up bundle. */

export {
  type CallContext,
  type CloudCall,
  CloudError,
  callCloud,
  checkKeyAfter,
  throwIfAborted,
  timed,
} from './callCloud';
export { type ClientSource, type CreateClient, clientFactory, regionOrHome } from './clients';
export { createSessionCache, isKeyGone, SessionCacheProvider, useKeyGone } from './sessionCache';
export { useActiveScope } from './useActiveScope';
export { useClaims } from './useClaims';
export { type CloudPages, type Page, useCloudPages } from './useCloudPages';
export { type CloudQuery, prefetchCloudQuery, useCloudQuery } from './useCloudQuery';
export { useTokenDead } from './useTokenDead';
export { requireList, requireRecord } from './validate';
