import type { StackNavigationOptions } from '@react-navigation/stack';
import { Platform } from 'react-native';
import { IOS } from 'src/foundation/constants';
import { Colors, MIN_TOUCH_SIZE } from 'src/foundation/theme';

const IOS_HEADER_HEIGHT = 100;
const ANDROID_HEADER_HEIGHT = 70;

/** The height includes the status bar. Under a tall iOS status bar the buttons still get 44 points. */
export const headerBarOptions = (statusBarHeight: number): StackNavigationOptions => ({
  headerStyle: {
    backgroundColor: Colors.black1,
    height:
      Platform.OS === IOS
        ? Math.max(IOS_HEADER_HEIGHT, statusBarHeight + MIN_TOUCH_SIZE)
        : statusBarHeight + ANDROID_HEADER_HEIGHT,
  },
});

/** Without this, a page in the browser grows past the window instead of scrolling. */
export const fitToWindow: StackNavigationOptions = { cardStyle: { flex: 1, overflow: 'hidden' } };

export const authScreensHeaderOptions: StackNavigationOptions = { headerShown: false, ...fitToWindow };
