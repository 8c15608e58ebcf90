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
 * Starts to find out whether the cloud can be reached: any answer from `url` counts.
 *
 * The probe is our own because NetInfo's is overruled on Android by the system's verdict on the public internet, which
 * says nothing about a gateway on USB or a company network.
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
  // A success stands until it is refuted, so that nobody waits for its renewal.
  if (!isReachable) isReachable = null;

  const timeout = setTimeout(() => request.abort(), PROBE_TIMEOUT_MS);
  const isAnswered = await fetch(url, { method: 'HEAD', signal: request.signal }).then(
    () => true,
    () => false,
  );
  clearTimeout(timeout);

  if (runningProbe !== request) return;
  runningProbe = undefined;
  isReachable = isAnswered;
  validUntil = Date.now() + (isAnswered ? SUCCESS_VALID_MS : FAILURE_VALID_MS);
}

export async function fetchNetworkState(): Promise<NetworkState> {
  if (probeUrl && !runningProbe && Date.now() >= validUntil) void probe(probeUrl);
  const { isConnected } = await fetchNetInfo();
  // A phone that reaches the gateway over USB may have no connection that its system knows of.
  return { isConnected: isReachable || isConnected, isInternetReachable: isReachable };
}
