/**
 * What a build is told from outside: the names of the cloud's hosts, and how its telemetry is marked.
 *
 * `EXPO_PUBLIC_*` variables are written into the bundle when it is made, so each one stands here in full.
 * Without them the names lie on a reserved domain, which only the gateway on a desk and in tests can reach.
 */
import { serviceEndpoint, hosts as serviceHosts } from 'src/sdk/common/hosts';
import { android, name } from '../../app.json';
import { version } from '../../package.json';

export const packageManifest = { name, version };

/** The platform's domain. Every other name follows from it unless it has a variable of its own. */
export const SecondLevelDomain = process.env.EXPO_PUBLIC_CLOUD_DOMAIN || 'kyr.example';

export const hosts = {
  /** Answers the browser sign-on, whatever the customer's region. */
  signOn: process.env.EXPO_PUBLIC_SIGN_ON_HOST || `login.${SecondLevelDomain}`,
  console: process.env.EXPO_PUBLIC_CONSOLE_HOST || `console.${SecondLevelDomain}`,
  /** An identity domain without an address of its own is reached at its id in front of this name. */
  identityDomains: process.env.EXPO_PUBLIC_IDENTITY_DOMAINS_HOST || `identity-domains.${SecondLevelDomain}`,
  /** Feature flags, unsupported versions and announcements. */
  configuration: process.env.EXPO_PUBLIC_CONFIGURATION_HOST || `mobile-config.${SecondLevelDomain}`,
  telemetry: process.env.EXPO_PUBLIC_TELEMETRY_HOST || `telemetry.${SecondLevelDomain}`,
  /** The web-analytics collector. */
  collector: process.env.EXPO_PUBLIC_COLLECTOR_HOST || `collector.${SecondLevelDomain}`,
  documentation: process.env.EXPO_PUBLIC_DOCUMENTATION_HOST || `docs.${SecondLevelDomain}`,
  /** The maker's public web site. */
  website: process.env.EXPO_PUBLIC_WEBSITE_HOST || `www.${SecondLevelDomain}`,
};

/** Regional hosts that have a setting of their own, by label. A label that an SDK client uses moves that client too. */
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

serviceHosts.secondLevelDomain = SecondLevelDomain;
for (const [label, host] of Object.entries(regional)) serviceHosts.otherTemplates[label] = `https://${host}`;

/** The name of a service's host in a region: `regionalHost('commercial', 'de-fra-1')`. */
export function regionalHost(service: keyof typeof regional, region: string): string {
  return serviceEndpoint(service, region).replace('https://', '');
}

/** Where browser sign-on and logout lead back to. */
export const consoleRootURL = `https://${hosts.console}/`;
/** A logout that arrives here has ended. */
export const websiteURL = `https://${hosts.website}/`;

export const pages = {
  legalTerms: process.env.EXPO_PUBLIC_LEGAL_TERMS_URL || `${websiteURL}legal/`,
  privacyPolicy: process.env.EXPO_PUBLIC_PRIVACY_POLICY_URL || `${websiteURL}legal/privacy/`,
  appStore: process.env.EXPO_PUBLIC_APP_STORE_URL || `https://app-store.${SecondLevelDomain}/kyr-mobile`,
  playStore: `https://${process.env.EXPO_PUBLIC_PLAY_STORE_HOST || `play-store.${SecondLevelDomain}`}/store/apps/details?id=${android.package}`,
};

export const collectorAccountId = process.env.EXPO_PUBLIC_COLLECTOR_ACCOUNT_ID || 'kyr-mobile';

type TelemetryMark = 'prod' | 'dev' | 'all' | (string & {});

/** How telemetry is marked: as coming from customers, from developers, or (all) as both. */
export const buildEnvironment: Partial<
  Record<'enableMetrics' | 'enableLogging' | 'enableAnalytics', TelemetryMark>
> = {
  enableMetrics: process.env.EXPO_PUBLIC_ENABLE_METRICS || 'prod',
  enableLogging: process.env.EXPO_PUBLIC_ENABLE_LOGGING || 'prod',
  enableAnalytics: process.env.EXPO_PUBLIC_ENABLE_ANALYTICS || 'prod',
};

/** A release that would sign customers in at a made-up host must not start. */
const madeUp = [...Object.values(hosts), ...Object.values(regional), ...Object.values(pages)].find((name) =>
  /\.example(\/|$)/.test(name),
);
if (madeUp && !__DEV__ && !process.env.EXPO_PUBLIC_GATEWAY) {
  throw new Error(`This release build has no real host names (${madeUp}). Set EXPO_PUBLIC_CLOUD_DOMAIN.`);
}
