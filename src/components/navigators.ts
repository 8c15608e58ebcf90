import type { NavigationProp, ParamListBase } from '@react-navigation/native';
import { type ComponentType, createContext, useContext } from 'react';

/** Navigation as any screen gets it, whatever navigator holds the screen. */
export type AppNavigation = NavigationProp<ParamListBase>;

export interface Navigators {
  /** The pages before sign-in, in a navigation container of their own; opens on `defaultPath`. */
  LaunchNavigator: ComponentType<{ defaultPath?: string }>;
  /**
   * The signed-in session. A page of the launch stack shows it in its own place and hands on its navigation. It may
   * cover the session with a picture of its own while that opens.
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
