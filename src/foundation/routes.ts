import type { NavigatorScreenParams } from '@react-navigation/native';
import type { RESOURCEDETAILSROUTES } from './constants';
import { englishStrings } from './strings';

/** Every navigator's routes with their parameters. `src/navigation/Screens.ts` gives each route its screen. */

/**
 * The route of the first screen in a tab's or drawer entry's stack. The tab or entry has that screen's name ("Alarms"),
 * and React Navigation does not support the same name on two nested levels.
 */
export const STACK_ROOT = 'Root';

export interface SessionRouteParams {
  /** Set when switching to another account, so that the stored credentials are kept. */
  multiAccount?: boolean;
  /** The other account signs in with its key, which is loaded already. */
  switchToRootNav?: boolean;
  /** Set by the launch page, which ends the last user's browser session before a new sign-on. */
  tenantName?: string;
}

export interface AlarmDetailsParams {
  alarmId: string;
  /** The tab that "back" leads to. */
  parentScreen: 'Home' | 'Alarms';
}

const { instances, blockVolumes, objectStorage, loadBalancers, vtp, vdw } = englishStrings.ResourcesTypes;

/** A resource list's route is named by its title. */
export const resourceListRoutes = { instances, blockVolumes, objectStorage, loadBalancers, vtp, vdw };

export type ResourceListRoute = (typeof resourceListRoutes)[keyof typeof resourceListRoutes];
export type ResourceDetailsRoute = keyof typeof RESOURCEDETAILSROUTES;

export interface ResourceListParams {
  screenDisplayName: string;
  /** Opened from the home screen, to which "back" then leads. */
  homepageView?: boolean;
}

export interface ResourceDetailsParams {
  /** For a bucket, its namespace. */
  id: string;
  bucketName?: string;
  /** The region that the resource was listed in. An action goes on there even if the active region changes. */
  region: string;
  /** The compartment that was active when the screen was opened. */
  compartmentName?: string;
  /** The lifecycle state that the row showed. */
  listedState?: string;
}

export type LaunchStackRoutes = {
  LaunchPage: undefined;
  Accounts: undefined;
  EulaPage: undefined;
  Signin: undefined;
  Signout: SessionRouteParams | undefined;
  Unpair: SessionRouteParams | undefined;
};

export type HomeStackRoutes = { Root: undefined; Billing: undefined };
export type AlarmsStackRoutes = { Root: undefined; AlarmDetails: AlarmDetailsParams };
export type ResourcesStackRoutes = { Root: undefined } & Record<ResourceListRoute, ResourceListParams> &
  Record<ResourceDetailsRoute, ResourceDetailsParams>;
export type AboutStackRoutes = { Root: undefined; EulaPage: undefined };

export type TabRoutes = {
  Home: NavigatorScreenParams<HomeStackRoutes> | undefined;
  Alarms: NavigatorScreenParams<AlarmsStackRoutes> | undefined;
  Resources: NavigatorScreenParams<ResourcesStackRoutes> | undefined;
  Limits: undefined;
};

export type DrawerRoutes = {
  TabComponent: NavigatorScreenParams<TabRoutes> | undefined;
  About: NavigatorScreenParams<AboutStackRoutes> | undefined;
  Settings: undefined;
  Accounts: undefined;
};

/** An action that a navigator can't handle bubbles up to its parents, so a screen may name any of these. */
export type AppRoutes = LaunchStackRoutes &
  DrawerRoutes &
  TabRoutes &
  HomeStackRoutes &
  AlarmsStackRoutes &
  ResourcesStackRoutes &
  AboutStackRoutes;

export type RouteName = keyof AppRoutes;
export type TabName = keyof TabRoutes;

declare global {
  namespace ReactNavigation {
    /** Types `useNavigation()`. */
    interface RootParamList extends AppRoutes {}
  }
}
