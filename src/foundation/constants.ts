import { collectorAccountId, hosts, pages } from './settings';

// Route names.
export const HOMEPAGE = 'Home';
export const BILLINGPAGE = 'Billing';
export const ALARMSPAGE = 'Alarms';
export const AlarmDetailsPage = 'AlarmDetails';
export const RESOURCESPAGE = 'Resources';
export const LIMITSPAGE = 'Limits';
export const TABCOMPONENT = 'TabComponent';
export const ABOUT = 'About';
export const ACCOUNTS = 'Accounts';
export const SETTINGS = 'Settings';
export const LAUNCHPAGE = 'LaunchPage';
export const SIGNIN = 'Signin';
export const SIGNOUT = 'Signout';
export const UNPAIR = 'Unpair';
export const EULAPAGE = 'EulaPage';

/** Not a route: the name of a resource list in log messages. */
export const RESOURCELISTPAGE = 'ResourceList';

export const RESOURCEDETAILSROUTES = {
  VDWDetails: 'VDWDetails',
  VTPDetails: 'VTPDetails',
  BlockStorageDetails: 'BlockStorageDetails',
  ComputeDetails: 'ComputeDetails',
  LoadBalancerDetails: 'LoadBalancerDetails',
  ObjectStorageDetails: 'ObjectStorageDetails',
} as const;

/** The lists' names in analytics. */
export const RESOURCELISTROUTES = {
  VDWList: 'VDWList',
  VTPList: 'VTPList',
  BlockStorageList: 'BlockStorageList',
  ComputeList: 'ComputeList',
  LoadBalancerList: 'LoadBalancerList',
  ObjectStorageList: 'ObjectStorageList',
} as const;

// Redux store sections and action types.
export const ACTIONS = {
  Billing: 'Billing',
  RegionsSubscribed: 'RegionsSubscribed',
  ActiveRegion: 'ActiveRegion',
  CompartmentList: 'CompartmentList',
  ActiveCompartment: 'ActiveCompartment',
  Timezone: 'Timezone',
  APIKeySession: 'APIKeySession',
  StoreUserToken: 'StoreUserToken',
  AuthErrorMessage: 'AuthErrorMessage',
  Caller: 'Caller',
  AddFeatureFlags: 'AddFeatureFlags',
  PerformResourcesAction: 'PerformResourcesAction',
} as const;

export const HomePage = 'HomePageState';
export const HomePageBanner = 'HomePageStateBanner';
export const AlarmsReducer = 'AlarmsReducer';
export const FeatureFlags = 'FeatureFlags';

// Local storage keys. `LocalStorageKey` in storage.ts has the rest.
export const EulaAccepted = 'EulaAccepted';
export const AvoidLaunchPages = 'AvoidLaunchPages';
export const AnnouncementClosed = 'announcementClosed';
export const appId = 'AppId';
export const AUTH_PERSISTENCE_ENABLED = 'authPersistenceEnabled';
export const AUTH_PERSISTENCE_DIALOG = 'persistAuthDialog';
export const AUTH_PERSISTENCE_USER_KYRID = 'activeKeyStoreKYRID';
export const lastActiveUserKYRID = 'lastactiveuserKYRID';
export const AddAccount = 'AddAccount';

/** The service name of the account records in the secure store. */
export const AUTH_SECURE_STORE = 'secureStore';

// Keys in the unsupported-versions document.
export const iosUnsupportedVersions = 'ios-unsupported-versions';
export const androidUnsupportedVersions = 'android-unsupported-versions';

// URLs.
export const FeatureFlagsURL = `https://${hosts.configuration}/prod/featureflags.json`;
/** Despite its name, lists the versions that are no longer supported. */
export const supportedVersionsURL = `https://${hosts.configuration}/prod/unsupported-versions.json`;
export const AnnouncementURL = `https://${hosts.configuration}/prod/announcements.json`;
export const BrontideURL = `https://${hosts.collector}/v3/${collectorAccountId}?dcsverbose=true`;
export const VelkorSupportURL = `https://${hosts.documentation}/en-us/iaas/Content/GSG/Tasks/contactingsupport.htm`;
export const DocumentationURL = `https://${hosts.documentation}/en-us/iaas/Content/GSG/Concepts/mobile.htm`;
export const SupportURL = `${DocumentationURL}#support`;
export const AuthDocUrl = `${DocumentationURL}#authentication`;
export const CopyrightURL = pages.legalTerms;
export const PrivacyURL = pages.privacyPolicy;
export const iosAppStoreURL = pages.appStore;
export const androidPlayStoreURL = pages.playStore;

// Limits and times.
export const MAX_ACCOUNT_LIMIT = 10;
export const API_KEY_LIMIT = 3;
/** A stored key of this age is deleted instead of used. */
export const KEY_ROTATION_DAYS = 120;
export const ResourcePollingTimeInterval = {
  Small_Interval_1000: 1000,
  Medium_Interval_7000: 7000,
  Large_Interval_10000: 10_000,
} as const;
export const DAY_MILLISECONDS = 86_400_000;
/** How long a telemetry session id is valid after its creation. */
export const SESSION_MAXLIFETIME_MILLISECONDS = 1_800_000;
/** How often queued metrics are sent, in milliseconds. */
export const telemetryPurgeInterval = 10_000;
/** Shows the Limits tab. */
export const enableLimits = true;
/** The limits service sends this (2^63 as a double) when a value is not available. */
export const limitNotAvailableValue = 2 ** 63;
export const DEFAULT_CURRENCY_CODE = 'USD';
export const DEFAULT_CURRENCY_SYMBOL = '$';

// Fixed strings.
/** Shown for a missing value. Also marks an expanded node in the compartment tree. */
export const NODATA = '-';
/** Marks a collapsed node in the compartment tree. */
export const Closed = '+';
export const ChildrenSpace = '  ';
export const NoChildrenSpace = '    ';
export const zeroObjects = '0 Objects';
export const zeroBytes = '0 Bytes';
export const None = 'None';
export const IOS = 'ios';
export const appName = 'KYRMobile';
export const BILLINGWIDGET = 'Billing Widget';
export const SEARCHLIMITS = 'Search Limits';
export const TovrelUser = 'TovrelUser';
export const VelkorSupport = 'Velkor Support';
/** Namespace and key of the system tag that marks a free-tier resource. */
export const VlkrCloud = 'vlkr-cloud';
export const FreeTierRetained = 'free-tier-retained';
/** The service's code for an API key that no longer exists. */
export const keyNotFound = 'KeyNotFound';
export const domain = 'domain';
export const CLOUDCM = 'CLOUDCM';

// Kinds of metrics.
export const PageVisit = 'page_visit';
export const ErrorMetric = 'error';
export const LoadTime = 'load_time';

/** The monitoring namespace of each resource kind. */
export const GRAPHNAMESPACES = {
  VantorDatabase: 'kyr_vantor_database',
  BlockStorage: 'kyr_blockstore',
  Compute: 'kyr_computeagent',
  LoadBalancer: 'kyr_lbaas',
  ObjectStorage: 'kyr_objectstorage',
} as const;

export const HttpMethods = {
  POST: 'POST',
  GET: 'GET',
  DELETE: 'DELETE',
  PUT: 'PUT',
} as const;

export const ErrorCodes = {
  UnAuthorized: 401,
  Forbidden: 403,
  NotFound: 404,
  Conflict: 409,
} as const;

/** Nothing reads these. A flag is read by its name in `FeatureFlagsDocument` (`types.ts`), which is where to add one. */
export const featureFlags = {
  EnableBatchTelemetry: 'enableBatchTelemetry',
  EnableSendErrorToAnalytics: 'enableSendErrorToAnalytics',
  EnableDevBrowserstackTelemetry: 'enableDevBrowserstackTelemetry',
  ShowBillingError: 'showBillingError',
  DisableBillingWidget: 'disableBillingWidget',
  EnableNewUsage: 'enableNewUsage',
  EnableZelt: 'enableZelt',
  HandleDeletionWithHeaders: 'handleDeletionWithHeaders',
  PollingDuration: 'pollingDuration',
  RerouteErrorsBasedOnMsg: 'rerouteErrorsBasedOnMsg',
} as const;
