import { fetchTokenDetails, SDKAuthProvider, SDKHttpClient } from 'src/auth';
import { hosts } from 'src/foundation/settings';
import { probeInternetAt } from 'src/platform/network';
import { connectTelemetry } from 'src/telemetry';

/** Hands lower rooms what they need of higher ones. */
export function connect() {
  probeInternetAt(`https://${hosts.configuration}/`);
  connectTelemetry({
    signedFetch: () => SDKHttpClient.getInstance().getFetchApi(),
    fetchTokenDetails,
    getToken: async () => (await SDKAuthProvider.getInstance()).getToken(),
    getKeySession: SDKAuthProvider.getKeySession,
  });
}
