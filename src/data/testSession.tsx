import { NavigationContext, type NavigationProp } from '@react-navigation/native';
import type { ReactNode } from 'react';
import { Provider } from 'react-redux';
import { store } from 'src/foundation/store';
import { createSessionCache, SessionCacheProvider } from './sessionCache';

const pageInFront = {
  isFocused: () => true,
  addListener: () => () => {},
} as unknown as NavigationProp<Record<string, undefined>>;

/** For tests: a `wrapper` with the store and the cache of a new session, around a page that is in front. */
export function sessionWrapper(cache = createSessionCache()) {
  return ({ children }: { children: ReactNode }) => (
    <Provider store={store}>
      <SessionCacheProvider cache={cache}>
        <NavigationContext value={pageInFront}>{children}</NavigationContext>
      </SessionCacheProvider>
    </Provider>
  );
}
