import type * as Phone from './network';

/** The browser knows by itself. */
export const probeInternetAt = (() => {}) satisfies typeof Phone.probeInternetAt;

export const fetchNetworkState = (async () => ({
  isConnected: navigator.onLine,
  isInternetReachable: navigator.onLine,
})) satisfies typeof Phone.fetchNetworkState;
