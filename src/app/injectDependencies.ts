import { fetchTokenDetails, SDKAuthProvider, SDKHttpClient } from 'src/auth';
import { hosts } from 'src/foundation/settings';
import { probeInternetAt } from 'src/platform/network';
import { connectTelemetry } from 'src/telemetry';

/** Injects dependencies into lower layers, which may not import from higher ones. */
export function injectDependencies() {
  // Either may be down, and a deployment may give both the same name.
  probeInternetAt([...new Set([hosts.configuration, hosts.signOn])].map((host) => `https://${host}/`));
  connectTelemetry({
    signedFetch: () => SDKHttpClient.getInstance().getFetchApi(),
    fetchTokenDetails,
    getToken: async () => (await SDKAuthProvider.getInstance()).getToken(),
    getKeySession: SDKAuthProvider.getKeySession,
  });
}
