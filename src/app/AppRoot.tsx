import { lazy, Suspense } from 'react';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { type Navigators, NavigatorsProvider } from 'src/components/navigators';
import { store } from 'src/foundation/store';
import { LaunchNavigator } from 'src/navigation/LaunchNavigator';
import { AppErrorBoundary } from './AppErrorBoundary';
import { connect } from './connect';

connect();

/** What comes after sign-in is not needed before it. */
const LazyRootNavigator = lazy(async () => {
  const { RootNavigator } = await import('src/navigation/RootNavigator');
  return { default: RootNavigator };
});

const navigators: Navigators = {
  LaunchNavigator,
  RootNavigator: (props) => (
    <Suspense>
      <LazyRootNavigator {...props} />
    </Suspense>
  ),
};

export function AppRoot() {
  return (
    <Provider store={store}>
      <SafeAreaProvider initialMetrics={initialWindowMetrics}>
        <NavigatorsProvider value={navigators}>
          <AppErrorBoundary />
        </NavigatorsProvider>
      </SafeAreaProvider>
    </Provider>
  );
}
