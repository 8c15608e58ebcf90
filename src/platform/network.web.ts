import type * as Phone from './network';

/** The browser needs no probe: it has `navigator.onLine`. */
export const probeInternetAt = (() => {}) satisfies typeof Phone.probeInternetAt;

export const fetchNetworkState = (async () => ({
  isConnected: navigator.onLine,
  isInternetReachable: navigator.onLine,
})) satisfies typeof Phone.fetchNetworkState;
