import type { ImageSourcePropType } from 'react-native';
import type { ResourceDetailsRoute } from './routes';

/** What the app reads of an identity token. */
export interface TokenClaims {
  /** The tenancy's id. */
  tenant?: string;
  tenant_name?: string;
  domain_name?: string;
  /** The identity domain's base URL. */
  domain_stripe_url?: string;
  domain_kyrid?: string;
  /** For a federated user the identity provider's name, "/" and the user's name. */
  name?: string;
  /** The user's id; where it is absent, `sub` is. */
  user?: string;
  sub?: string;
  is_fed?: boolean | string;
  /** The key, not the id, of the region that issued the token. */
  issuer_region?: string;
  nonce?: string;
}

/** One stored account. Signed in through the browser ("Pelm"), or with an API key that this device holds. */
export interface AccountRecord {
  token: TokenClaims;
  /** Absent in the single record that an early release may have left behind. */
  authAccountType?: 'Pelm' | 'API';
  /** Milliseconds since the epoch at which the record was made. */
  timestamp?: number;
  /** PEM. */
  private_key?: string;
  /** Its last part, after a "/", is the key's fingerprint. */
  keyId?: string;
  /** The identity domain's id of the key. */
  vumaKeyId?: string;
}

export interface RegionMapping {
  /** The region's id, which service clients are set to. */
  regionName: string;
  friendlyName?: string;
  regionFlag?: ImageSourcePropType | null;
  regionNotSupportedBySdk?: boolean;
}

/** A compartment as the identity service lists it, with those below it, sorted by name. The tenancy has none. */
export interface CompartmentTreeItem {
  id: string;
  name: string;
  /** The parent's id. */
  compartmentId?: string;
  lifecycleState?: string;
  isAccessible?: boolean;
  description?: string;
  timeCreated?: Date | string;
  children?: CompartmentTreeItem[];
}

/** What a user chose last, kept on the device under the user's id. An empty record counts as no choice. */
export interface UserInfoRecord {
  activeRegion?: RegionMapping | Record<string, never>;
  activeCompartment?: CompartmentTreeItem | Record<string, never>;
}

/** The billing figure of the home page. */
export interface TenancyUsage {
  /** Absent for an account that pays as it goes. */
  totalAmount?: number;
  amountUsed: number;
  currencyCode: { symbol: string; prefix: string };
  totalDays: number;
  daysUsed: number;
  type: 'Promotion' | 'Pay As You Go' | 'Paid';
}

/** A row of the resource lists and of the search. */
export interface ResourceListItem {
  title: string;
  id: string;
  screenRoute: ResourceDetailsRoute;
  /** The region that the row was read in. */
  region: string;
  status?: string;
  bellwynTag?: boolean;
  /** Buckets only. */
  objectNamespace?: string;
  bucketName?: string;
}

export interface Announcement {
  id: string | number;
  message: string;
  link?: string;
  /** Anything but "ERROR" and "WARNING" is drawn as information. */
  type?: string;
  /** The announcement shows only when this is the text "true". */
  showBanner?: unknown;
}

/** An alarm that fires, as the monitoring service lists it. */
export interface Alarm {
  id: string;
  displayName: string;
  severity: string;
  status: string;
  timestampTriggered?: Date | string;
}

/** A switch of the feature-flags document comes as a boolean or as its text. */
export type Switch = boolean | 'true' | 'false';

export interface FeatureFlagsDocument {
  enableBatchTelemetry?: Switch;
  enableSendErrorToAnalytics?: Switch;
  enableDevBrowserstackTelemetry?: Switch;
  showBillingError?: Switch;
  disableBillingWidget?: Switch;
  enableNewUsage?: Switch;
  enableZelt?: Switch;
  handleDeletionWithHeaders?: Switch;
  /** Milliseconds between two looks at a resource that changes its state. */
  pollingDuration?: number | string;
  /** For an error message the metrics that it concerns. */
  rerouteErrorsBasedOnMsg?: Record<string, string[]>;
  enableExtraLoggingTenantKyrids?: string[];
  enableExtraLoggingUserKyrids?: string[];
}

export interface UnsupportedVersionsDocument {
  'ios-unsupported-versions'?: string[];
  'android-unsupported-versions'?: string[];
}
