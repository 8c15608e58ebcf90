import type { Ref } from 'react';
import { Pressable, type PressableProps, type StyleProp, type View, type ViewStyle } from 'react-native';
import { PRESSED_OPACITY } from 'src/foundation/theme';

interface Props extends Omit<PressableProps, 'style'> {
  style?: StyleProp<ViewStyle>;
  activeOpacity?: number;
  ref?: Ref<View>;
}

/** Dims while pressed. Use it instead of TouchableOpacity, which drops out of a browser's Tab order after a dialog. */
export function Touchable({ style, activeOpacity = PRESSED_OPACITY, ...pressable }: Props) {
  return <Pressable {...pressable} style={({ pressed }) => [style, pressed && { opacity: activeOpacity }]} />;
}
