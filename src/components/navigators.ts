import type { NavigationProp, RouteProp } from '@react-navigation/native';
import { type ComponentType, createContext, useContext } from 'react';
import type { AppRoutes, LaunchStackRoutes, RouteName } from 'src/foundation/routes';

/** The `navigation` prop of any screen, in any navigator. */
export type AppNavigation = NavigationProp<AppRoutes>;

/** The props that a navigator gives the screen of a route. */
export interface ScreenProps<Name extends RouteName> {
  navigation: AppNavigation;
  route: RouteProp<AppRoutes, Name>;
}

export interface Navigators {
  /** The screens before sign-in, in their own navigation container. Opens on `defaultPath`. */
  LaunchNavigator: ComponentType<{ defaultPath?: keyof LaunchStackRoutes }>;
  /**
   * The signed-in session. A screen of the launch stack renders it instead of its own content and passes its
   * `navigation`. `isCovered` is true while that screen's loading view is still on top.
   */
  RootNavigator: ComponentType<{ navigation: AppNavigation; isCovered?: boolean }>;
  /** Loads the signed-in screens' code once the app is idle. Returns a cancel function. */
  preloadScreens?(): () => void;
}

const NavigatorsContext = createContext<Navigators | null>(null);

export const NavigatorsProvider = NavigatorsContext.Provider;

/** Gives the sign-in screens the navigators without an import cycle. */
export function useNavigators(): Navigators {
  const navigators = useContext(NavigatorsContext);
  if (!navigators) throw new Error('useNavigators needs a NavigatorsProvider above it.');
  return navigators;
}
