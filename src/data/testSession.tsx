import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { store } from 'src/foundation/store';
import { createSessionCache, SessionCacheProvider } from './sessionCache';

/** For tests: a `wrapper` with the store and the cache of a new session. */
export function sessionWrapper(cache = createSessionCache()) {
  return ({ children }: { children: ReactNode }) => (
    <Provider store={store}>
      <SessionCacheProvider cache={cache}>{children}</SessionCacheProvider>
    </Provider>
  );
}
