import { createDrawerNavigator, useDrawerStatus } from '@react-navigation/drawer';
import type { ReactNode } from 'react';
import { View } from 'react-native';
import { enableScreens } from 'react-native-screens';
import { ABOUT, ACCOUNTS, SETTINGS, TABCOMPONENT } from 'src/foundation/constants';
import type { DrawerRoutes } from 'src/foundation/routes';
import { styles } from 'src/foundation/theme';
import { inert } from 'src/platform/keyboard';
import { DrawerContent } from './DrawerContent';
import { outerHeaderOptions } from './headerOptions';
import { Screens } from './Screens';
import { nestedStack, StackNavigationComponent } from './StackNavigationComponent';
import { TabListComponent } from './TabListComponent';

const AboutStack = nestedStack(Screens.AboutPageScreen, Screens.EulaPageScreen);
const SettingsStack = nestedStack(Screens.SettingsPage);
const AccountsStack = nestedStack(Screens.AccountsPage);

const AboutStackNavigationComponent = () => (
  <StackNavigationComponent screenList={AboutStack} stackScreenOptions={outerHeaderOptions} />
);
const SettingsStackNavigationComponent = () => (
  <StackNavigationComponent screenList={SettingsStack} stackScreenOptions={outerHeaderOptions} />
);
const AccountsStackNavigationComponent = () => (
  <StackNavigationComponent screenList={AccountsStack} stackScreenOptions={outerHeaderOptions} />
);

const Drawer = createDrawerNavigator<DrawerRoutes>();

// In the browser too, this hides inactive screens from the keyboard and screen readers.
enableScreens();

/** While the drawer is open, Tab does not reach the page behind it. */
function BehindDrawer({ children }: { children: ReactNode }) {
  const isOpen = useDrawerStatus() === 'open';
  return (
    <View {...(isOpen && inert)} style={styles.flexContainerView}>
      {children}
    </View>
  );
}

/** All signed-in screens. It has no `NavigationContainer`, so a reset to a launch route leaves the session. */
export function DrawerListComponent() {
  return (
    <Drawer.Navigator
      screenLayout={({ children }) => <BehindDrawer>{children}</BehindDrawer>}
      drawerContent={(drawer) => <DrawerContent {...drawer} />}
      // The status bar's white text would be invisible on the white drawer.
      screenOptions={{ drawerType: 'slide', drawerHideStatusBarOnOpen: true, headerShown: false }}
    >
      <Drawer.Screen name={TABCOMPONENT} component={TabListComponent} />
      <Drawer.Screen name={ABOUT} component={AboutStackNavigationComponent} />
      <Drawer.Screen name={SETTINGS} component={SettingsStackNavigationComponent} />
      <Drawer.Screen name={ACCOUNTS} component={AccountsStackNavigationComponent} />
    </Drawer.Navigator>
  );
}
