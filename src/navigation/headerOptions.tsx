import { DrawerActions } from '@react-navigation/native';
import type { StackNavigationOptions } from '@react-navigation/stack';
import { Image, Platform, Pressable, View } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import { ImageCatalog } from 'src/assets/icons';
import type { AppNavigation } from 'src/components/navigators';
import { IOS } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { Colors, styles } from 'src/foundation/theme';

const statusBar = initialWindowMetrics?.insets.top ?? 0;

/** On iOS the height holds the status bar too, which grew over the years: what can be touched keeps its 44. */
const bar: StackNavigationOptions = {
  headerStyle: {
    backgroundColor: Colors.black1,
    height: Platform.OS === IOS ? Math.max(100, statusBar + 44) : statusBar + 70,
  },
  headerBackButtonDisplayMode: 'minimal',
  headerBackAccessibilityLabel: t('ErrorMessages.goBack'),
  headerShadowVisible: false,
  headerTintColor: Colors.white,
  headerTitleAlign: 'center',
  headerLeftContainerStyle: styles.headerLeftPos,
};

function DrawerButton({ navigation, testID }: { navigation: AppNavigation; testID?: string }) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t('AccessibilityLabelsAndHints.profileIcon')}
      accessibilityHint={t('AccessibilityLabelsAndHints.profileHint')}
      testID={testID}
      onPress={() => navigation.dispatch(DrawerActions.toggleDrawer())}
      style={styles.drawerMenuButton}
    >
      <Image source={ImageCatalog.hamburgerMenu} />
    </Pressable>
  );
}

/** The bar of the tabs' pages, around a title of theirs. */
export function barWithDrawer(
  { navigation }: { navigation: AppNavigation },
  headerTitle: StackNavigationOptions['headerTitle'],
  testID?: string,
): StackNavigationOptions {
  return { ...bar, headerLeft: () => <DrawerButton navigation={navigation} testID={testID} />, headerTitle };
}

/** Details belong to one region, so there is none to pick. */
export const detailsScreenOptions = (screen: { navigation: AppNavigation }) => barWithDrawer(screen, '');

function HeaderLogo() {
  return (
    <View
      accessible
      accessibilityRole="text"
      accessibilityLabel={t('AccessibilityLabelsAndHints.headerLogo')}
    >
      <Image source={ImageCatalog.headerLogoWhite} />
    </View>
  );
}

/** In a browser a page would else grow beyond the screen instead of scrolling, and take its buttons along. */
const withinScreen: StackNavigationOptions = { cardStyle: { flex: 1, overflow: 'hidden' } };

/** For what the drawer opens beside the tabs. */
export const outerHeaderOptions: StackNavigationOptions = {
  ...bar,
  ...withinScreen,
  headerTitle: () => <HeaderLogo />,
};

export const authScreensHeaderOptions: StackNavigationOptions = { headerShown: false, ...withinScreen };
