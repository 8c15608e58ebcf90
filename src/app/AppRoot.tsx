import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';
import { Provider } from 'react-redux';
import { NavigatorsProvider } from 'src/components/navigators';
import { store } from 'src/foundation/store';
import { Presses } from 'src/platform/presses';
import { AppErrorBoundary } from './AppErrorBoundary';
import { connect } from './connect';
import { navigators } from './navigators';

connect();

export function AppRoot() {
  return (
    <Provider store={store}>
      <SafeAreaProvider initialMetrics={initialWindowMetrics}>
        <NavigatorsProvider value={navigators}>
          <Presses>
            <AppErrorBoundary />
          </Presses>
        </NavigatorsProvider>
      </SafeAreaProvider>
    </Provider>
  );
}
