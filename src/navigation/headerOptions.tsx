import { DrawerActions } from '@react-navigation/native';
import type { StackNavigationOptions } from '@react-navigation/stack';
import { Image, Platform, Pressable } from 'react-native';
import { initialWindowMetrics } from 'react-native-safe-area-context';
import { ImageCatalog } from 'src/assets/icons';
import { HeaderLogo } from 'src/components/HeaderLogo';
import type { AppNavigation } from 'src/components/navigators';
import { IOS } from 'src/foundation/constants';
import { t } from 'src/foundation/i18n';
import { Colors, styles } from 'src/foundation/theme';

const statusBar = initialWindowMetrics?.insets.top ?? 0;

/** The height includes the status bar. Under a tall iOS status bar the buttons still get 44 points. */
const bar: StackNavigationOptions = {
  headerStyle: {
    backgroundColor: Colors.black1,
    height: Platform.OS === IOS ? Math.max(100, statusBar + 44) : statusBar + 70,
  },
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

function BackArrow({ onPress }: { onPress: () => void }) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t('ErrorMessages.goBack')}
      onPress={onPress}
      style={styles.touchArea}
    >
      <Image source={ImageCatalog.backButton} tintColor={Colors.white} />
    </Pressable>
  );
}

/** Without this, a page in the browser grows past the window instead of scrolling. */
const withinScreen: StackNavigationOptions = { cardStyle: { flex: 1, overflow: 'hidden' } };

/** For what the drawer opens beside the tabs. */
export const outerHeaderOptions: StackNavigationOptions = {
  ...bar,
  ...withinScreen,
  headerTitle: () => <HeaderLogo source={ImageCatalog.headerLogoWhite} />,
  // The default arrow is too small to touch in the browser.
  headerLeft: ({ onPress }) => onPress && <BackArrow onPress={onPress} />,
};

export const authScreensHeaderOptions: StackNavigationOptions = { headerShown: false, ...withinScreen };
