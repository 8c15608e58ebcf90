import type { ImageSourcePropType } from 'react-native';
import type { ResourceDetailsRoute } from './routes';

/** The identity token claims that the app reads. */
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
  /** The user's id. Some tokens have only `sub`, so use `userIdOf`. */
  user?: string;
  sub?: string;
  is_fed?: boolean | string;
  /** The key, not the id, of the region that issued the token. */
  issuer_region?: string;
  nonce?: string;
}

/** A stored account. It signs in through the browser ("Pelm") or with this device's API key ("API"). */
export interface AccountRecord {
  token: TokenClaims;
  /** Absent in the single record that an early release may have left behind. */
  authAccountType?: 'Pelm' | 'API';
  /** The creation time, in milliseconds since the epoch. */
  timestamp?: number;
  /** PEM. */
  private_key?: string;
  /** Its last part, after a "/", is the key's fingerprint. */
  keyId?: string;
  /** The identity domain's id of the key. */
  vumaKeyId?: string;
  /** The service was asked to delete the key, and may have done so: it never signs in again. False if the user may not delete it. */
  isDeletionSent?: boolean;
}

export interface RegionMapping {
  /** The region's id, which service clients are set to. */
  regionName: string;
  friendlyName?: string;
  regionFlag?: ImageSourcePropType | null;
  regionNotSupportedBySdk?: boolean;
}

/** A compartment with its children, sorted by name. The tenancy's item has no children. */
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

/** What Home showed last. It opens at the same height, so that nothing moves when the data arrives. */
export interface HomeRecord {
  shownAnnouncements?: number;
  shownAlarms?: number;
  hasCharges?: boolean;
}

/** Stored under the user's id. An empty region or compartment means that none was chosen. */
export interface UserInfoRecord extends Omit<HomeRecord, 'shownAnnouncements'> {
  activeRegion?: RegionMapping | Record<string, never>;
  activeCompartment?: CompartmentTreeItem | Record<string, never>;
}

/** The usage summary in the home screen's billing widget. */
export interface TenancyUsage {
  /** Absent for a pay-as-you-go account. */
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
  /** The region that the resource was listed in. */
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
  /** Anything but "ERROR" and "WARNING" is rendered as information. */
  type?: string;
  /** The announcement shows only when this is the text "true". */
  showBanner?: unknown;
}

/** A firing alarm, as the monitoring service lists it. */
export interface Alarm {
  id: string;
  displayName: string;
  severity: string;
  status: string;
  timestampTriggered?: Date | string;
}

/** A feature flag may be a boolean or a string. Read it with `isFlagOn`. */
export type BooleanFlag = boolean | 'true' | 'false';

export interface FeatureFlagsDocument {
  enableBatchTelemetry?: BooleanFlag;
  enableSendErrorToAnalytics?: BooleanFlag;
  enableDevBrowserstackTelemetry?: BooleanFlag;
  showBillingError?: BooleanFlag;
  disableBillingWidget?: BooleanFlag;
  enableNewUsage?: BooleanFlag;
  enableZelt?: BooleanFlag;
  handleDeletionWithHeaders?: BooleanFlag;
  /** The polling interval, in milliseconds, for a resource whose state is changing. */
  pollingDuration?: number | string;
  /** Maps an error message to the metrics that get the "NO_OP_" prefix when they fail with it. */
  rerouteErrorsBasedOnMsg?: Record<string, string[]>;
  enableExtraLoggingTenantKyrids?: string[];
  enableExtraLoggingUserKyrids?: string[];
}

export interface UnsupportedVersionsDocument {
  'ios-unsupported-versions'?: string[];
  'android-unsupported-versions'?: string[];
}
