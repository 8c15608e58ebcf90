import {
  DefaultTheme,
  NavigationContainer,
  NavigationIndependentTree,
  type Theme,
} from '@react-navigation/native';
import { StatusBar } from 'react-native';
import { ACCOUNTS, EULAPAGE, LAUNCHPAGE, SIGNIN, SIGNOUT, UNPAIR } from 'src/foundation/constants';
import type { LaunchStackRoutes } from 'src/foundation/routes';
import { Colors } from 'src/foundation/theme';
import { displayName } from '../../app.json';
import { lazyScreen } from './lazyScreen';
import type { ScreenEntry, Screens } from './Screens';
import { StackNavigationComponent } from './StackNavigationComponent';
import { authScreensHeaderOptions } from './stackOptions';

/** The status bar is drawn over the screen, so its icons need to contrast with the screen's background. */
const darkBackgroundLayout: ScreenEntry['layout'] = ({ children }) => (
  <>
    <StatusBar barStyle="light-content" />
    {children}
  </>
);
const lightBackgroundLayout: ScreenEntry['layout'] = ({ children }) => (
  <>
    <StatusBar barStyle="dark-content" />
    {children}
  </>
);

const lazyEntry = (name: keyof LaunchStackRoutes, key: keyof typeof Screens): ScreenEntry => {
  const Page = lazyScreen(({ Screens }) => Screens[key].getComponent());
  return { name, getComponent: () => Page, layout: lightBackgroundLayout };
};

const getLaunchPage = () => require('src/screens/signin/LaunchPageScreen').LaunchPageScreen;

/** Evaluates the modules that the first render needs; inline requires would leave that to the render itself. */
export function preloadLaunchPage(): void {
  require('./StackNavigationComponent');
  require('src/screens/signin/LaunchCarousel');
  getLaunchPage();
}

const LaunchStack: ScreenEntry[] = [
  { name: LAUNCHPAGE, getComponent: getLaunchPage, layout: darkBackgroundLayout },
  { ...lazyEntry(ACCOUNTS, 'AccountsPage'), layout: darkBackgroundLayout },
  lazyEntry(EULAPAGE, 'EulaPageScreen'),
  lazyEntry(SIGNIN, 'SignInScreen'),
  lazyEntry(SIGNOUT, 'SignOutScreen'),
  lazyEntry(UNPAIR, 'UnpairScreen'),
];

const theme: Theme = {
  ...DefaultTheme,
  colors: { ...DefaultTheme.colors, background: Colors.grey3, border: Colors.lightgray2, text: Colors.black },
};

/**
 * The screens before sign-in. It has an independent `NavigationContainer`, so it can be nested in another navigator.
 * The session that one of its screens renders has none, so the session's resets reach this stack.
 */
export function LaunchNavigator({ defaultPath = LAUNCHPAGE }: { defaultPath?: keyof LaunchStackRoutes }) {
  return (
    <NavigationIndependentTree>
      <NavigationContainer theme={theme} documentTitle={{ formatter: () => displayName }}>
        <StackNavigationComponent
          screenList={LaunchStack}
          stackScreenOptions={authScreensHeaderOptions}
          initialRoute={defaultPath}
        />
      </NavigationContainer>
    </NavigationIndependentTree>
  );
}
