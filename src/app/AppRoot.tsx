/*
 * Puts the app's shared providers around the launch content. The error boundary is innermost, so
 * its error screen still has the store, insets and navigators, but an error thrown by a provider
 * is not caught by it.
 */
import { initialWindowMetrics, type Metrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { NavigatorsProvider } from 'src/components/navigators';
import { store } from 'src/foundation/store';
import { windowHeight, windowWidth } from 'src/foundation/theme';
import { PressBlocker } from 'src/platform/PressBlocker';
import { AppErrorBoundary } from './AppErrorBoundary';
import { injectDependencies } from './injectDependencies';
import { navigators } from './navigators';

// Runs once when this module loads, after its imports and before `AppRoot` can render.
injectDependencies();

/** On the web, `SafeAreaProvider` would render nothing until it has measured the insets, so give it defaults. */
const metrics: Metrics = initialWindowMetrics ?? {
  frame: { x: 0, y: 0, width: windowWidth, height: windowHeight },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

export function AppRoot() {
  return (
    <Provider store={store}>
      <SafeAreaProvider initialMetrics={metrics}>
        <NavigatorsProvider value={navigators}>
          <PressBlocker>
            <AppErrorBoundary />
          </PressBlocker>
        </NavigatorsProvider>
      </SafeAreaProvider>
    </Provider>
  );
}
