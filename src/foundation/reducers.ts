/*
 * Defines the shapes of the store's sections and the functions that compute their next states. An
 * action's `type` fixes the shape of its `payload`, so a reducer can test the type and then read
 * the payload without a cast. A handled action gives a new object, and any other action gives back
 * the old one, so a comparison by reference shows whether a section may have changed.
 */
import { ACTIONS, AlarmsReducer, HomePage, HomePageBanner } from './constants';
import { t } from './i18n';
import type {
  Alarm,
  Announcement,
  CompartmentTreeItem,
  FeatureFlagsDocument,
  RegionMapping,
  TenancyUsage,
  TokenClaims,
} from './types';

/**
 * The state of three sections: `Caller`, `APIKeySession` and `StoreUserToken`. Each sign-in action
 * replaces one of the fields and keeps the other two.
 */
interface SignInState {
  /** Why a stored key was rejected. */
  errorMessage: string;
  /** "AddAccount" while the user adds an account, else empty. */
  caller?: string;
  /** The account to sign in as. */
  userToken?: TokenClaims;
}

/**
 * The list and the choice arrive in separate actions, so `regions` can be filled while
 * `activeRegion` is still undefined.
 */
interface RegionsState {
  regions: RegionMapping[];
  homeRegion?: Partial<RegionMapping>;
  activeRegion?: RegionMapping;
}

interface CompartmentsState {
  compartmentItems: CompartmentTreeItem[];
  activeCompartment?: CompartmentTreeItem;
}

interface HomePageState {
  items: unknown[];
  homeState: {
    loading: boolean;
    announcement?: Announcement[];
    announcementFail: boolean;
    homeRegionNotSupported?: boolean;
  };
  /** Whether the announcements have loaded. */
  bannerStatus?: boolean;
}

interface AlarmsState {
  alarms: Alarm[];
}

interface ResourceActionState {
  performResourcesAction?: boolean;
  /** Kinds of resources with an action pending. */
  resourceType?: Set<string>;
  /** The kinds whose lists have to clear their search. */
  shouldClearSearchValue?: Set<string> | false;
}

/** Every section of the store. Sections that share a reducer still have separate states. */
export interface Sections {
  Caller: SignInState;
  APIKeySession: SignInState;
  StoreUserToken: SignInState;
  FeatureFlags: FeatureFlagsDocument;
  RegionsSubscribed: RegionsState;
  ActiveRegion: RegionsState;
  CompartmentList: CompartmentsState;
  ActiveCompartment: CompartmentsState;
  Timezone: { timezone: 'Local' | 'UTC' };
  PerformResourcesAction: ResourceActionState;

  // These are written, but no screen reads them: screens get this data from the query cache.
  HomePageState: HomePageState;
  HomePageStateBanner: HomePageState;
  AlarmsReducer: AlarmsState;
  Billing: { usage?: TenancyUsage };
}

/**
 * The payload by action type. The keys are not those of `Sections`: `AuthErrorMessage` and
 * `AddFeatureFlags` are actions without a section of that name, while `APIKeySession` and
 * `FeatureFlags` are sections without such an action.
 */
interface Payloads {
  Caller: Pick<SignInState, 'caller'>;
  StoreUserToken: Pick<SignInState, 'userToken'>;
  AuthErrorMessage: Pick<SignInState, 'errorMessage'>;
  AddFeatureFlags: { featureFlags: FeatureFlagsDocument };
  RegionsSubscribed: Pick<RegionsState, 'regions' | 'homeRegion'>;
  ActiveRegion: Pick<RegionsState, 'activeRegion'>;
  CompartmentList: Pick<CompartmentsState, 'compartmentItems'>;
  ActiveCompartment: Pick<CompartmentsState, 'activeCompartment'>;
  Timezone: Sections['Timezone'];
  HomePageState: Pick<HomePageState, 'homeState'>;
  HomePageStateBanner: Pick<HomePageState, 'bannerStatus'>;
  AlarmsReducer: AlarmsState;
  Billing: Sections['Billing'];
  PerformResourcesAction: ResourceActionState;
}

/**
 * Turns each entry of `Payloads` into a `{ type, payload }` pair and joins the pairs into a union.
 * A new entry there is enough to make its action valid here, and `type: 'Timezone'` with a billing
 * payload does not compile.
 */
export type StoreAction = {
  [Type in keyof Payloads]: { type: Type; payload: Payloads[Type] };
}[keyof Payloads];

// Every reducer receives every action, and must return the same state object for actions that it doesn't
// handle.

const initialSignInState: SignInState = { errorMessage: t('Auth.keyPairingFailureMessage'), caller: '' };

export function accountsAuthReducer(state = initialSignInState, { type, payload }: StoreAction): SignInState {
  switch (type) {
    case ACTIONS.AuthErrorMessage:
      return { ...state, errorMessage: payload.errorMessage };
    case ACTIONS.StoreUserToken:
      return { ...state, userToken: payload.userToken };
    case ACTIONS.Caller:
      return { ...state, caller: payload.caller };
    default:
      return state;
  }
}

const initialFeatureFlags: FeatureFlagsDocument = {};

export function featureFlagsReducer(
  state = initialFeatureFlags,
  { type, payload }: StoreAction,
): FeatureFlagsDocument {
  if (type !== ACTIONS.AddFeatureFlags) return state;
  // Spreading undefined would add nothing and raise no error, so a missing document is reported
  // here instead.
  if (!payload.featureFlags) throw new TypeError('There are no feature flags to add.');
  // A shallow merge: new values win, and flags that the new document lacks keep their old value.
  // With `{ a: true, b: 1 }` stored, adding `{ b: 2 }` gives `{ a: true, b: 2 }`.
  return { ...state, ...payload.featureFlags };
}

const initialRegionsState: RegionsState = { regions: [] };

export function regionsReducer(state = initialRegionsState, { type, payload }: StoreAction): RegionsState {
  switch (type) {
    case ACTIONS.RegionsSubscribed:
      // Both fields are replaced, so a payload without `homeRegion` clears the stored one.
      // `activeRegion` stays as it was.
      return { ...state, regions: payload.regions, homeRegion: payload.homeRegion };
    case ACTIONS.ActiveRegion:
      return { ...state, activeRegion: payload.activeRegion };
    default:
      return state;
  }
}

const initialCompartmentsState: CompartmentsState = { compartmentItems: [] };

export function compartmentsListReducer(
  state = initialCompartmentsState,
  { type, payload }: StoreAction,
): CompartmentsState {
  switch (type) {
    case ACTIONS.CompartmentList:
      // Replaces the whole tree and leaves `activeCompartment` alone, which only its own action
      // changes.
      return { ...state, compartmentItems: payload.compartmentItems };
    case ACTIONS.ActiveCompartment:
      return { ...state, activeCompartment: payload.activeCompartment };
    default:
      return state;
  }
}

const initialTimezoneState: Sections['Timezone'] = { timezone: 'Local' };

export function settingsReducer(
  state = initialTimezoneState,
  { type, payload }: StoreAction,
): Sections['Timezone'] {
  return type === ACTIONS.Timezone ? { ...state, timezone: payload.timezone } : state;
}

/**
 * `loading` is true from the start, and stays so until the first `HomePageState` action brings
 * another `homeState`.
 */
const initialHomePageState: HomePageState = {
  items: [],
  homeState: { loading: true, announcement: [], announcementFail: false, homeRegionNotSupported: false },
};

export function homePageReducer(state = initialHomePageState, { type, payload }: StoreAction): HomePageState {
  switch (type) {
    case HomePage:
      // `homeState` is replaced, not merged, so the sender has to pass all of its fields: one left
      // out does not keep its earlier value.
      return { ...state, homeState: payload.homeState };
    case HomePageBanner:
      return { ...state, bannerStatus: payload.bannerStatus };
    default:
      return state;
  }
}

const initialAlarmsState: AlarmsState = { alarms: [] };

export function alarmsReducer(state = initialAlarmsState, { type, payload }: StoreAction): AlarmsState {
  // Needs no spread of the old state, because `alarms` is the only field. A second field would be
  // lost here.
  return type === AlarmsReducer ? { alarms: payload.alarms } : state;
}

const initialBillingState: Sections['Billing'] = {};

export function billingReducer(
  state = initialBillingState,
  { type, payload }: StoreAction,
): Sections['Billing'] {
  return type === ACTIONS.Billing ? { ...state, usage: payload.usage } : state;
}

const initialResourceActionState: ResourceActionState = {
  performResourcesAction: false,
  resourceType: new Set(),
  shouldClearSearchValue: false,
};

export function resourceActionReducer(
  state = initialResourceActionState,
  { type, payload }: StoreAction,
): ResourceActionState {
  if (type !== ACTIONS.PerformResourcesAction) return state;
  // Takes all three fields from the payload, so one that the action omits becomes undefined
  // instead of keeping its value. The sets are stored as passed, without a copy, so a sender that
  // changes its set later also changes the state.
  const { performResourcesAction, resourceType, shouldClearSearchValue } = payload;
  return { ...state, performResourcesAction, resourceType, shouldClearSearchValue };
}
