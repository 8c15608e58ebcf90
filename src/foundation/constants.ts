import { collectorAccountId, hosts, pages } from './settings';

// Routes. Navigation finds the screens under these names.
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

/** No route: how log texts call a resource list. */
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

// Sections of the store and the actions that change them.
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

// Keys of the local store; `LocalStorageKey` in storage.ts holds the rest.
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

// Members of the unsupported-versions document.
export const iosUnsupportedVersions = 'ios-unsupported-versions';
export const androidUnsupportedVersions = 'android-unsupported-versions';

// Addresses.
export const FeatureFlagsURL = `https://${hosts.configuration}/prod/featureflags.json`;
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
/** A stored key of this age is retired instead of used. */
export const KEY_ROTATION_DAYS = 120;
export const ResourcePollingTimeInterval = {
  Small_Interval_1000: 1000,
  Medium_Interval_7000: 7000,
  Large_Interval_10000: 10_000,
} as const;
export const DAY_MILLISECONDS = 86_400_000;
/** How long a telemetry session id lives, from its making. */
export const SESSION_MAXLIFETIME_MILLISECONDS = 1_800_000;
/** Milliseconds between two sends of queued metrics. */
export const telemetryPurgeInterval = 10_000;
/** The service limits have a tab of their own. */
export const enableLimits = true;
/** 2^63 held as a double: the limits service sends it for a figure that it cannot state. */
export const limitNotAvailableValue = 2 ** 63;
export const DEFAULT_CURRENCY_CODE = 'USD';
export const DEFAULT_CURRENCY_SYMBOL = '$';

// Fixed words.
/** Shown for an absent value; in the compartment tree the mark of an open node. */
export const NODATA = '-';
/** The compartment tree's mark of a closed node. */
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

/** Where the monitoring service keeps each kind of resource. */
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
  NotFound: 404,
} as const;

/** Members of the feature-flags document that the app reads. */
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
