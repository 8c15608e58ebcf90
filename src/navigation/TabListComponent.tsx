import { type BottomTabNavigationOptions, createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { Image, StyleSheet, View } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import { ImageCatalog } from 'src/assets/icons';
import type { AppNavigation } from 'src/components/navigators';
import { enableLimits } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { Colors } from 'src/foundation/theme';
import { barWithDrawer } from './headerOptions';
import { RegionPicker } from './RegionPicker';
import { Screens } from './Screens';
import { StackNavigationComponent } from './StackNavigationComponent';

const HomeStack = [Screens.HomeScreen, Screens.BillingScreen];
const AlarmsStack = [Screens.AlarmsScreen, Screens.AlarmsDetailsScreen];
const LimitsStack = [Screens.LimitsScreen];

const globalHeaderOptions = (screen: { navigation: AppNavigation }) =>
  barWithDrawer(screen, () => <RegionPicker />, 'sideDrawerMenu');

const HomeStackNavigationComponent = () => (
  <StackNavigationComponent screenList={HomeStack} stackScreenOptions={globalHeaderOptions} />
);
const AlarmsStackNavigationComponent = () => (
  <StackNavigationComponent screenList={AlarmsStack} stackScreenOptions={globalHeaderOptions} />
);
const LimitsStackNavigationComponent = () => (
  <StackNavigationComponent screenList={LimitsStack} stackScreenOptions={globalHeaderOptions} />
);

const tabs = [
  {
    name: t('ScreenRoutes.Home'),
    component: HomeStackNavigationComponent,
    icons: [ImageCatalog.toolbarHomeActive, ImageCatalog.toolbarHomeInactive],
  },
  {
    name: t('ScreenRoutes.Alarms'),
    component: AlarmsStackNavigationComponent,
    icons: [ImageCatalog.toolbarAlarmsActive, ImageCatalog.toolbarAlarmsInactive],
  },
  ...(enableLimits
    ? [
        {
          name: t('ScreenRoutes.Limits'),
          component: LimitsStackNavigationComponent,
          icons: [ImageCatalog.toolbarLimitsActive, ImageCatalog.toolbarLimitsInactive],
        },
      ]
    : []),
];

const footerTabOptions: BottomTabNavigationOptions = {
  headerShown: false,
  tabBarShowLabel: false,
  tabBarStyle: {
    height: 60 + (initialWindowMetrics?.insets.bottom ?? 0),
    backgroundColor: Colors.white,
    borderTopColor: Colors.lightgray2,
    elevation: 0,
  },
  tabBarIconStyle: { width: 64, height: 40 },
};

const Tab = createBottomTabNavigator();

export function TabListComponent() {
  return (
    <Tab.Navigator screenOptions={footerTabOptions}>
      {tabs.map(({ name, component, icons: [active, inactive] }) => (
        <Tab.Screen
          key={name}
          name={name}
          component={component}
          options={{
            tabBarAccessibilityLabel: name,
            tabBarIcon: ({ focused }) => (
              <View style={[look.icon, focused && look.iconOfFocused]}>
                <Image source={focused ? active : inactive} />
              </View>
            ),
          }}
        />
      ))}
    </Tab.Navigator>
  );
}

const look = StyleSheet.create({
  icon: { width: 64, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  iconOfFocused: { backgroundColor: '#E6EFE8' },
});
