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
import { authScreensHeaderOptions } from './headerOptions';
import { lazyScreen } from './lazyScreen';
import type { ScreenEntry, Screens } from './Screens';
import { StackNavigationComponent } from './StackNavigationComponent';

/** The status bar lies over the page: its signs have to stand out from the page's upper edge. */
const onDark: ScreenEntry['layout'] = ({ children }) => (
  <>
    <StatusBar barStyle="light-content" />
    {children}
  </>
);
const onLight: ScreenEntry['layout'] = ({ children }) => (
  <>
    <StatusBar barStyle="dark-content" />
    {children}
  </>
);

const page = (name: keyof LaunchStackRoutes, key: keyof typeof Screens): ScreenEntry => {
  const Page = lazyScreen(({ Screens }) => Screens[key].getComponent());
  return { name, getComponent: () => Page, layout: onLight };
};

const LaunchStack: ScreenEntry[] = [
  {
    name: LAUNCHPAGE,
    getComponent: () => require('src/screens/signin/LaunchPageScreen').LaunchPageScreen,
    layout: onDark,
  },
  { ...page(ACCOUNTS, 'AccountsPage'), layout: onDark },
  page(EULAPAGE, 'EulaPageScreen'),
  page(SIGNIN, 'SignInScreen'),
  page(SIGNOUT, 'SignOutScreen'),
  page(UNPAIR, 'UnpairScreen'),
];

const theme: Theme = {
  ...DefaultTheme,
  colors: { ...DefaultTheme.colors, background: Colors.grey3, border: Colors.lightgray2, text: Colors.black },
};

/**
 * The pages before sign-in. A navigation container of its own, also inside another: what runs around it neither sees
 * nor moves it. The session that one of its pages shows is no container, so its resets arrive here.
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
