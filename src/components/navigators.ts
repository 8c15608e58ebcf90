import type { NavigationProp, RouteProp } from '@react-navigation/native';
import { type ComponentType, createContext, useContext } from 'react';
import type { AppRoutes, LaunchStackRoutes, RouteName } from 'src/foundation/routes';

/** Navigation as any screen gets it, whatever navigator holds the screen. */
export type AppNavigation = NavigationProp<AppRoutes>;

/** The props that a navigator gives the screen of a route. */
export interface ScreenProps<Name extends RouteName> {
  navigation: AppNavigation;
  route: RouteProp<AppRoutes, Name>;
}

export interface Navigators {
  /** The pages before sign-in, in a navigation container of their own; opens on `defaultPath`. */
  LaunchNavigator: ComponentType<{ defaultPath?: keyof LaunchStackRoutes }>;
  /**
   * The signed-in session. A page of the launch stack renders it in its own place and passes its navigation.
   * `isCovered`: that page still shows its own loading view on top.
   */
  RootNavigator: ComponentType<{ navigation: AppNavigation; isCovered?: boolean }>;
}

const NavigatorsContext = createContext<Navigators | null>(null);

export const NavigatorsProvider = NavigatorsContext.Provider;

/** The two navigators, for the sign-in pages that show one in their own place. */
export function useNavigators(): Navigators {
  const navigators = useContext(NavigatorsContext);
  if (!navigators) throw new Error('useNavigators needs a NavigatorsProvider above it.');
  return navigators;
}
