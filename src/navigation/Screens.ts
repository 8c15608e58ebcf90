import type { StackNavigationOptions } from '@react-navigation/stack';
import type { ComponentType, ReactElement } from 'react';
import type { AppNavigation } from 'src/components/navigators';
import {
  ABOUT,
  ACCOUNTS,
  ALARMSPAGE,
  AlarmDetailsPage,
  BILLINGPAGE,
  EULAPAGE,
  HOMEPAGE,
  LIMITSPAGE,
  RESOURCEDETAILSROUTES,
  RESOURCESPAGE,
  SETTINGS,
  SIGNIN,
  SIGNOUT,
  UNPAIR,
} from 'src/foundation/constants';
import { type RouteName, resourceListRoutes } from 'src/foundation/routes';
import { detailsScreenOptions } from './headerOptions';

export type HeaderOptions =
  StackNavigationOptions | ((screen: { navigation: AppNavigation }) => StackNavigationOptions);

export interface ScreenEntry {
  name: RouteName;
  // biome-ignore lint/suspicious/noExplicitAny: each screen declares its own props.
  getComponent: () => ComponentType<any>;
  options?: HeaderOptions;
  /** Wraps the screen. */
  layout?: (screen: { children: ReactElement }) => ReactElement;
}

/** Every screen except the launch page and `resourceScreens`, with its route. A screen's code runs when it is first shown. */
export const Screens = {
  HomeScreen: {
    name: HOMEPAGE,
    getComponent: () => require('src/screens/dashboard/home/HomeScreen').HomeScreen,
  },
  BillingScreen: {
    name: BILLINGPAGE,
    getComponent: () => require('src/screens/dashboard/billing/BillingScreen').BillingScreen,
  },
  AlarmsScreen: {
    name: ALARMSPAGE,
    getComponent: () => require('src/screens/dashboard/alarms/AlarmsScreen').AlarmsScreen,
  },
  AlarmsDetailsScreen: {
    name: AlarmDetailsPage,
    getComponent: () => require('src/screens/dashboard/alarms/AlarmsDetailsScreen').AlarmsDetailsScreen,
    options: detailsScreenOptions,
  },
  ResourcesScreen: {
    name: RESOURCESPAGE,
    getComponent: () => require('src/screens/resources/ResourcesScreen').ResourcesScreen,
  },
  LimitsScreen: {
    name: LIMITSPAGE,
    getComponent: () => require('src/screens/dashboard/limits/LimitsScreen').LimitsScreen,
  },
  EulaPageScreen: {
    name: EULAPAGE,
    getComponent: () => require('src/screens/eula/EulaPageScreen').EulaPageScreen,
  },
  SignInScreen: {
    name: SIGNIN,
    getComponent: () => require('src/screens/signin/SignInScreen').SignInScreen,
  },
  SignOutScreen: {
    name: SIGNOUT,
    getComponent: () => require('src/screens/signin/SessionEnd').SignOutScreen,
  },
  UnpairScreen: {
    name: UNPAIR,
    getComponent: () => require('src/screens/signin/SessionEnd').UnpairScreen,
  },
  AboutPageScreen: {
    name: ABOUT,
    getComponent: () => require('src/screens/about/AboutPageScreen').AboutPageScreen,
  },
  SettingsPage: {
    name: SETTINGS,
    getComponent: () => require('src/screens/settings/SettingsPage').SettingsPage,
  },
  AccountsPage: {
    name: ACCOUNTS,
    getComponent: () => require('src/screens/accounts/AccountsPage').AccountsPage,
  },
} satisfies Record<string, ScreenEntry>;

/** A screen for each route that a resource kind can name. */
export const resourceScreens: ScreenEntry[] = [
  ...Object.values(resourceListRoutes).map((name) => ({
    name,
    getComponent: () => require('src/screens/resources/screens').ResourceListScreen,
  })),
  ...Object.values(RESOURCEDETAILSROUTES).map((name) => ({
    name,
    getComponent: () => require('src/screens/resources/screens').ResourceDetailsScreen,
    options: detailsScreenOptions,
  })),
];
