import { type BottomTabNavigationOptions, createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import type { ComponentProps, ComponentType } from 'react';
import { Image, type ImageSourcePropType, StyleSheet, View } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { useInsets } from 'src/components/insets';
import type { AppNavigation } from 'src/components/navigators';
import { ALARMSPAGE, enableLimits, HOMEPAGE, LIMITSPAGE, RESOURCESPAGE } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import type { TabName, TabRoutes } from 'src/foundation/routes';
import { Colors, Palette } from 'src/foundation/theme';
import { headerWithDrawerButton } from './headerOptions';
import { RegionPicker } from './RegionPicker';
import { resourceScreens, Screens } from './Screens';
import { nestedStack, StackNavigationComponent } from './StackNavigationComponent';

const HomeStack = nestedStack(Screens.HomeScreen, Screens.BillingScreen);
const AlarmsStack = nestedStack(Screens.AlarmsScreen, Screens.AlarmsDetailsScreen);
const ResourcesStack = nestedStack(Screens.ResourcesScreen, ...resourceScreens);
const LimitsStack = nestedStack(Screens.LimitsScreen);

const globalHeaderOptions = (screen: { navigation: AppNavigation }) =>
  headerWithDrawerButton(screen, () => <RegionPicker />, 'sideDrawerMenu');

/**
 * Android's back button and an error page's "Go Back" lead from a page that Home has opened to Home, as the page's arrow does.
 * Beneath the page lies one that the user may never have seen.
 */
const backToHome: ComponentProps<typeof StackNavigationComponent>['screenListeners'] = ({
  navigation,
  route: { params = {} },
}) => ({
  beforeRemove({ data }) {
    const isOpenedFromHome =
      ('homepageView' in params && params.homepageView) ||
      ('parentScreen' in params && params.parentScreen === HOMEPAGE);
    if (isOpenedFromHome && data.action.type === 'GO_BACK') navigation.navigate(HOMEPAGE);
  },
});

const HomeStackNavigationComponent = () => (
  <StackNavigationComponent screenList={HomeStack} stackScreenOptions={globalHeaderOptions} />
);
const AlarmsStackNavigationComponent = () => (
  <StackNavigationComponent
    screenList={AlarmsStack}
    stackScreenOptions={globalHeaderOptions}
    screenListeners={backToHome}
  />
);
const ResourcesStackNavigationComponent = () => (
  <StackNavigationComponent
    screenList={ResourcesStack}
    stackScreenOptions={globalHeaderOptions}
    screenListeners={backToHome}
  />
);
const LimitsStackNavigationComponent = () => (
  <StackNavigationComponent screenList={LimitsStack} stackScreenOptions={globalHeaderOptions} />
);

interface TabEntry {
  name: TabName;
  component: ComponentType;
  icons: [active: ImageSourcePropType, inactive: ImageSourcePropType];
}

const allTabs: TabEntry[] = [
  {
    name: HOMEPAGE,
    component: HomeStackNavigationComponent,
    icons: [ImageCatalog.toolbarHomeActive, ImageCatalog.toolbarHomeInactive],
  },
  {
    name: ALARMSPAGE,
    component: AlarmsStackNavigationComponent,
    icons: [ImageCatalog.toolbarAlarmsActive, ImageCatalog.toolbarAlarmsInactive],
  },
  {
    name: RESOURCESPAGE,
    component: ResourcesStackNavigationComponent,
    icons: [ImageCatalog.toolbarResourcesActive, ImageCatalog.toolbarResourcesInactive],
  },
  {
    name: LIMITSPAGE,
    component: LimitsStackNavigationComponent,
    icons: [ImageCatalog.toolbarLimitsActive, ImageCatalog.toolbarLimitsInactive],
  },
];

const tabs = allTabs.filter(({ name }) => enableLimits || name !== LIMITSPAGE);

const TAB_BAR_HEIGHT = 60;
const TAB_ICON_SIZE = { width: 64, height: 40 };

const footerTabOptions = (bottomInset: number): BottomTabNavigationOptions => ({
  headerShown: false,
  tabBarShowLabel: false,
  tabBarStyle: {
    height: TAB_BAR_HEIGHT + bottomInset,
    backgroundColor: Colors.white,
    borderTopColor: Colors.lightgray2,
    elevation: 0,
  },
  tabBarIconStyle: TAB_ICON_SIZE,
});

const Tab = createBottomTabNavigator<TabRoutes>();

export function TabListComponent() {
  const { bottom } = useInsets();
  return (
    <Tab.Navigator screenOptions={footerTabOptions(bottom)}>
      {tabs.map(({ name, component, icons: [active, inactive] }) => (
        <Tab.Screen
          key={name}
          name={name}
          component={component}
          options={{
            tabBarAccessibilityLabel: t(`ScreenRoutes.${name}`),
            tabBarIcon: ({ focused }) => (
              <View style={[local.icon, focused && local.focusedIcon]}>
                <Image source={focused ? active : inactive} />
              </View>
            ),
          }}
        />
      ))}
    </Tab.Navigator>
  );
}

const local = StyleSheet.create({
  icon: {
    ...TAB_ICON_SIZE,
    borderRadius: TAB_ICON_SIZE.height / 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  focusedIcon: { backgroundColor: Palette.actionTint },
});
