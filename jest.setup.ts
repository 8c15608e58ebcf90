/** In-memory mocks of the native modules, so that the app's own code runs unchanged. */

jest.mock('@react-native-async-storage/async-storage', () =>
  require('@react-native-async-storage/async-storage/jest/async-storage-mock'),
);
jest.mock('src/platform/network', () => ({
  probeInternetAt: () => {},
  fetchNetworkState: async () => ({ isConnected: true, isInternetReachable: true }),
}));
jest.mock('@preeternal/react-native-cookie-manager', () => ({ clearAllStores: jest.fn(async () => true) }));

jest.mock('react-native-webview', () => 'WebView');

jest.mock('react-native-keychain', () => {
  const entries = new Map<string, object>();
  return {
    // The real constants. The package's index can't load without its native module.
    ...jest.requireActual('./node_modules/react-native-keychain/src/enums'),
    getGenericPassword: jest.fn(async ({ service }) => entries.get(service) ?? false),
    setGenericPassword: jest.fn(async (username, password, { service }) => {
      entries.set(service, { service, username, password });
      return { service };
    }),
    resetGenericPassword: jest.fn(async ({ service }) => entries.delete(service)),
    isPasscodeAuthAvailable: jest.fn(async () => true),
  };
});

// The preset has a function there.
require('react-native').AppState.currentState = 'active';

// Dialogs show at once, also right after another one.
jest.mock('src/components/QueuedModal', () => ({ QueuedModal: require('react-native').Modal }));
