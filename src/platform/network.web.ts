import type { fetchNetworkState as Type } from './network';

export const fetchNetworkState = (async () => ({
  isConnected: navigator.onLine,
  isInternetReachable: navigator.onLine,
})) satisfies typeof Type;
