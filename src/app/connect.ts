import { fetchTokenDetails, SDKAuthProvider, SDKHttpClient } from 'src/auth';
import { SecondLevelDomain } from 'src/foundation/settings';
import { kyrSdkIndex } from 'src/sdk';
import { connectTelemetry } from 'src/telemetry';

/** Hands lower rooms what they need of higher ones. */
export function connect() {
  kyrSdkIndex.common.hosts.secondLevelDomain = SecondLevelDomain;
  connectTelemetry({
    signedFetch: () => SDKHttpClient.getInstance().getFetchApi(),
    fetchTokenDetails,
    getToken: async () => (await SDKAuthProvider.getInstance()).getToken(),
    getKeySession: SDKAuthProvider.getKeySession,
  });
}
