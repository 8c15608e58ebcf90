import { fetch } from '@react-native-community/netinfo';

/** Null: not known yet. */
export type NetworkState = { isConnected: boolean | null; isInternetReachable: boolean | null };

export async function fetchNetworkState(): Promise<NetworkState> {
  const { isConnected, isInternetReachable } = await fetch();
  return { isConnected, isInternetReachable };
}
