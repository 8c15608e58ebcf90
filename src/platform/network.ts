import { addEventListener, configure } from '@react-native-community/netinfo';
import { startStopwatch, timeoutSignal } from './timeouts';

/** Null: not known yet. */
export type NetworkState = { isConnected: boolean | null; isInternetReachable: boolean | null };

const PROBE_TIMEOUT_MS = 15_000;
const SUCCESS_VALID_MS = 60_000;

let probeUrls: string[] = [];
/** Tells the milliseconds since the last successful probe. Absent while none has succeeded on this network. */
let sinceSuccess: (() => number) | undefined;
let runningProbe: { request: AbortController; ended: Promise<void> } | undefined;

const isKnownReachable = () => sinceSuccess !== undefined && sinceSuccess() < SUCCESS_VALID_MS;

/**
 * Starts checking whether the cloud is reachable: any response from any of the URLs counts. NetInfo's own check isn't
 * used because Android overrides it with the system's public-internet check, which says nothing about a gateway over
 * USB or a company network.
 */
export function probeInternetAt(urls: string[]): void {
  probeUrls = urls;
  configure({ reachabilityShouldRun: () => false });
  startProbe();

  let connectionType: string | undefined;
  addEventListener(({ type }) => {
    if (connectionType !== undefined && connectionType !== type) startProbe();
    connectionType = type;
  });
}

function startProbe(): void {
  runningProbe?.request.abort();
  sinceSuccess = undefined;

  const request = new AbortController();
  timeoutSignal(PROBE_TIMEOUT_MS).addEventListener('abort', () => request.abort());
  const ended = new Promise<void>((resolve) => {
    let failures = 0;
    function end(hasResponse: boolean) {
      request.abort();
      if (runningProbe?.request === request) {
        runningProbe = undefined;
        if (hasResponse) sinceSuccess = startStopwatch();
      }
      resolve();
    }
    for (const url of probeUrls) {
      // Without cookies, which the sign-on host might replace while the user signs on.
      fetch(url, { method: 'HEAD', credentials: 'omit', signal: request.signal }).then(
        () => end(true),
        () => ++failures === probeUrls.length && end(false),
      );
    }
  });
  runningProbe = { request, ended };
}

/**
 * Unless a probe has succeeded lately, waits for one, so that a slow network doesn't count as none. The probe alone
 * decides: a phone that reaches the gateway over USB may have no connection that its system knows of.
 */
export async function fetchNetworkState(): Promise<NetworkState> {
  if (!probeUrls.length) return { isConnected: null, isInternetReachable: null };
  if (!runningProbe && !isKnownReachable()) startProbe();
  // A change of network replaces the running probe.
  while (runningProbe) await runningProbe.ended;
  return { isConnected: isKnownReachable(), isInternetReachable: isKnownReachable() };
}
