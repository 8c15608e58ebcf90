import { addEventListener, configure, fetch as fetchNetInfo } from '@react-native-community/netinfo';

/** Null: not known yet. */
export type NetworkState = { isConnected: boolean | null; isInternetReachable: boolean | null };

const PROBE_TIMEOUT_MS = 15_000;
const SUCCESS_VALID_MS = 60_000;
/** Long enough for a caller that polls to read the failure before the next probe replaces it. */
const FAILURE_VALID_MS = 1000;

let probeUrl: string | undefined;
let isReachable: boolean | null = null;
let validUntil = 0;
let runningProbe: AbortController | undefined;

/**
 * Starts checking whether the cloud is reachable: any response from `url` counts. NetInfo's own check isn't used
 * because Android overrides it with the system's public-internet check, which says nothing about a gateway over USB or
 * a company network.
 */
export function probeInternetAt(url: string): void {
  probeUrl = url;
  configure({ reachabilityShouldRun: () => false });
  void probe(url);

  let connectionType: string | undefined;
  addEventListener(({ type }) => {
    if (connectionType !== undefined && connectionType !== type) {
      if (type === 'none') isReachable = null;
      void probe(url);
    }
    connectionType = type;
  });
}

async function probe(url: string): Promise<void> {
  runningProbe?.abort();
  const request = new AbortController();
  runningProbe = request;
  // Keep the last success while probing again, so that callers don't have to wait.
  if (!isReachable) isReachable = null;

  const timeout = setTimeout(() => request.abort(), PROBE_TIMEOUT_MS);
  const hasResponse = await fetch(url, { method: 'HEAD', signal: request.signal }).then(
    () => true,
    () => false,
  );
  clearTimeout(timeout);

  if (runningProbe !== request) return;
  runningProbe = undefined;
  isReachable = hasResponse;
  validUntil = Date.now() + (hasResponse ? SUCCESS_VALID_MS : FAILURE_VALID_MS);
}

export async function fetchNetworkState(): Promise<NetworkState> {
  if (probeUrl && !runningProbe && Date.now() >= validUntil) void probe(probeUrl);
  const { isConnected } = await fetchNetInfo();
  // A phone that reaches the gateway over USB may have no connection that its system knows of.
  return { isConnected: isReachable || isConnected, isInternetReachable: isReachable };
}
