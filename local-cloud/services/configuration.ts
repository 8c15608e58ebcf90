import { hosts } from 'src/foundation/settings';
import { type Cloud, type Service, stateOf } from '../cloud';

/** The three remote configuration documents. Change them before the app launches. */
export const remoteConfig = stateOf(() => ({
  // A switch may be given as a boolean or as text.
  featureFlags: {
    enableBatchTelemetry: true,
    enableSendErrorToAnalytics: 'false',
    handleDeletionWithHeaders: 'true',
    showBillingError: true,
    disableBillingWidget: false,
  } as Record<string, unknown>,
  unsupportedVersions: {
    'ios-unsupported-versions': ['1.0.0'],
    'android-unsupported-versions': ['1.0.0'],
  },
  announcements: [
    {
      id: 'maintenance-1',
      message: 'Network maintenance in Frankfurt on Sunday',
      link: `https://${hosts.documentation}/maintenance`,
      type: 'INFO',
      showBanner: 'true',
    },
  ],
}));

/** Sets feature flags, such as `{ pollingDuration: 50 }`. The app reads them at launch. */
export function setFeatureFlags(cloud: Cloud, flags: Record<string, unknown>): void {
  Object.assign(remoteConfig(cloud).featureFlags, flags);
}

export const configuration: Service = {
  host: hosts.configuration,
  routes: {
    // The phones' reachability probe.
    'HEAD /': () => undefined,
    'GET /prod/featureflags.json': (_, cloud) => remoteConfig(cloud).featureFlags,
    'GET /prod/unsupported-versions.json': (_, cloud) => remoteConfig(cloud).unsupportedVersions,
    'GET /prod/announcements.json': (_, cloud) => ({ announcements: remoteConfig(cloud).announcements }),
  },
};
