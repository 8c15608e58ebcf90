import { DrawerActions } from '@react-navigation/native';
import type { StackNavigationOptions } from '@react-navigation/stack';
import { Image, Pressable } from 'react-native';
import { ImageCatalog } from 'src/assets/icons';
import { HeaderLogo } from 'src/components/HeaderLogo';
import type { AppNavigation } from 'src/components/navigators';
import { t } from 'src/foundation/i18n';
import { Colors, styles } from 'src/foundation/theme';
import { fitToWindow } from './stackOptions';

const baseHeaderOptions: StackNavigationOptions = {
  headerShadowVisible: false,
  headerTintColor: Colors.white,
  headerTitleAlign: 'center',
  // Else iOS keeps space beside the title for the text of a back button, and the region's name is cut off.
  headerBackButtonDisplayMode: 'minimal',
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

/** The header of the screens inside the tabs. */
export function headerWithDrawerButton(
  { navigation }: { navigation: AppNavigation },
  headerTitle: StackNavigationOptions['headerTitle'],
  testID?: string,
): StackNavigationOptions {
  return {
    ...baseHeaderOptions,
    headerLeft: () => <DrawerButton navigation={navigation} testID={testID} />,
    headerTitle,
  };
}

/** A details screen belongs to one region, so it has no region picker. */
export const detailsScreenOptions = (screen: { navigation: AppNavigation }) =>
  headerWithDrawerButton(screen, '');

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

/** The header of the Accounts, Settings and About screens. */
export const outerHeaderOptions: StackNavigationOptions = {
  ...baseHeaderOptions,
  ...fitToWindow,
  headerTitle: () => <HeaderLogo source={ImageCatalog.headerLogoWhite} />,
  // The default arrow is too small to touch in the browser.
  headerLeft: ({ onPress }) => onPress && <BackArrow onPress={onPress} />,
};
