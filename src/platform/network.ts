import { configure, fetch } from '@react-native-community/netinfo';

/** Null: not known yet. */
export type NetworkState = { isConnected: boolean | null; isInternetReachable: boolean | null };

/** Names the server whose answer, whatever it is, shows that the internet can be reached. */
export function probeInternetAt(url: string): void {
  // Without one the library asks a third party's, again and again.
  configure({ reachabilityUrl: url, reachabilityTest: async () => true });
}

export async function fetchNetworkState(): Promise<NetworkState> {
  const { isConnected, isInternetReachable } = await fetch();
  return { isConnected, isInternetReachable };
}
