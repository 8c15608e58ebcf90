/**
 * Build-time settings: the cloud's host names and the telemetry environment.
 *
 * Expo inlines `EXPO_PUBLIC_*` variables only where they are spelled out, so they can't be looked up
 * dynamically. The defaults use a reserved domain that only the development gateway and the tests can reach.
 */
import { NotSentError } from 'src/sdk/common/errors';
import { serviceEndpoint, hosts as serviceHosts } from 'src/sdk/common/hosts';
import { android, name } from '../../app.json';
import { version } from '../../package.json';

export const packageManifest = { name, version };

/** The platform's domain. Every host is derived from it unless its own variable is set. */
export const SecondLevelDomain = process.env.EXPO_PUBLIC_CLOUD_DOMAIN || 'kyr.example';

export const hosts = {
  /** The browser sign-on's host, the same for every region. */
  signOn: process.env.EXPO_PUBLIC_SIGN_ON_HOST || `login.${SecondLevelDomain}`,
  console: process.env.EXPO_PUBLIC_CONSOLE_HOST || `console.${SecondLevelDomain}`,
  /** An identity domain without its own URL is at `<id>.<this host>`. */
  identityDomains: process.env.EXPO_PUBLIC_IDENTITY_DOMAINS_HOST || `identity-domains.${SecondLevelDomain}`,
  /** Feature flags, unsupported versions and announcements. */
  configuration: process.env.EXPO_PUBLIC_CONFIGURATION_HOST || `mobile-config.${SecondLevelDomain}`,
  telemetry: process.env.EXPO_PUBLIC_TELEMETRY_HOST || `telemetry.${SecondLevelDomain}`,
  /** The web-analytics collector. */
  collector: process.env.EXPO_PUBLIC_COLLECTOR_HOST || `collector.${SecondLevelDomain}`,
  documentation: process.env.EXPO_PUBLIC_DOCUMENTATION_HOST || `docs.${SecondLevelDomain}`,
  /** The company's public website. */
  website: process.env.EXPO_PUBLIC_WEBSITE_HOST || `www.${SecondLevelDomain}`,
};

/** Regional hosts with their own setting, by service label. The SDK client with the same label uses it too. */
const regional = {
  signOn: process.env.EXPO_PUBLIC_REGIONAL_SIGN_ON_HOST || `login.{region}.${SecondLevelDomain}`,
  /** Renews security tokens. */
  authentication: process.env.EXPO_PUBLIC_REGIONAL_AUTH_HOST || `auth.{region}.${SecondLevelDomain}`,
  /** The console's private API for identity domains. */
  identityConsole:
    process.env.EXPO_PUBLIC_REGIONAL_IDENTITY_CONSOLE_HOST ||
    `identity-console.{region}.${SecondLevelDomain}`,
  commercial: process.env.EXPO_PUBLIC_REGIONAL_COMMERCIAL_HOST || `commercial.{region}.${SecondLevelDomain}`,
  /** The SDK's identity client, account capabilities, and usage and costs. */
  identity: process.env.EXPO_PUBLIC_REGIONAL_IDENTITY_HOST || `identity.{region}.${SecondLevelDomain}`,
  search: process.env.EXPO_PUBLIC_REGIONAL_SEARCH_HOST || `query.{region}.${SecondLevelDomain}`,
};

/** The hosts of further SDK clients, by the `host` in the client's row. */
const furtherServices: Record<string, string> = JSON.parse(process.env.EXPO_PUBLIC_SERVICE_HOSTS || '{}');

serviceHosts.secondLevelDomain = SecondLevelDomain;
for (const [label, host] of Object.entries({ ...regional, ...furtherServices }))
  serviceHosts.otherTemplates[label] = `https://${host}`;

/** The name of a service's host in a region: `regionalHost('commercial', 'de-fra-1')`. */
export function regionalHost(service: keyof typeof regional, region: string): string {
  if (!region) throw new NotSentError(`Without a region, the ${service} service has no host.`);
  return serviceEndpoint(service, region).replace('https://', '');
}

/** The redirect target of the browser sign-on and logout. */
export const consoleRootURL = `https://${hosts.console}/`;
/** A redirect to this URL also completes a logout. */
export const websiteURL = `https://${hosts.website}/`;

export const pages = {
  legalTerms: process.env.EXPO_PUBLIC_LEGAL_TERMS_URL || `${websiteURL}legal/`,
  privacyPolicy: process.env.EXPO_PUBLIC_PRIVACY_POLICY_URL || `${websiteURL}legal/privacy/`,
  appStore: process.env.EXPO_PUBLIC_APP_STORE_URL || `https://app-store.${SecondLevelDomain}/kyr-mobile`,
  playStore: `https://${process.env.EXPO_PUBLIC_PLAY_STORE_HOST || `play-store.${SecondLevelDomain}`}/store/apps/details?id=${android.package}`,
};

export const collectorAccountId = process.env.EXPO_PUBLIC_COLLECTOR_ACCOUNT_ID || 'kyr-mobile';

type TelemetryEnvironment = 'prod' | 'dev' | 'all' | (string & {});

/** Tags telemetry as production ("prod"), development ("dev") or both ("all"). */
export const buildEnvironment: Partial<
  Record<'enableMetrics' | 'enableLogging' | 'enableAnalytics', TelemetryEnvironment>
> = {
  enableMetrics: process.env.EXPO_PUBLIC_ENABLE_METRICS || 'prod',
  enableLogging: process.env.EXPO_PUBLIC_ENABLE_LOGGING || 'prod',
  enableAnalytics: process.env.EXPO_PUBLIC_ENABLE_ANALYTICS || 'prod',
};

/** A release build must not send users to a placeholder host to sign in. */
const placeholderHost = [...Object.values(hosts), ...Object.values(regional), ...Object.values(pages)].find(
  (name) => /\.example(\/|$)/.test(name),
);
if (placeholderHost && !__DEV__ && !process.env.EXPO_PUBLIC_GATEWAY) {
  throw new Error(
    `This release build has no real host names (${placeholderHost}). Set EXPO_PUBLIC_CLOUD_DOMAIN.`,
  );
}
