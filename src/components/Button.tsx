import type { Ref } from 'react';
import { Pressable, type StyleProp, type TextStyle, type View, type ViewStyle } from 'react-native';
import { Colors, Palette, PRESSED_OPACITY, styles, Typography } from 'src/foundation/theme';
import { Text } from './Text';

const DISABLED_OPACITY = 0.4;

interface Props {
  title: string;
  onPress: () => void;
  /** `danger` is for destructive actions; `outlined` and `plain` are for secondary actions. */
  variant?: 'primary' | 'danger' | 'outlined' | 'plain';
  disabled?: boolean;
  /** A dialog's buttons have smaller text and turn light grey while pressed. */
  inDialog?: boolean;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  testID?: string;
  ref?: Ref<View>;
}

export function Button({ ref, ...props }: Props) {
  const { title, onPress, variant = 'primary', disabled = false, inDialog, style, textStyle, testID } = props;
  const isFilled = variant === 'primary' || variant === 'danger';
  return (
    <Pressable
      ref={ref}
      accessibilityRole="button"
      accessibilityLabel={title}
      testID={testID}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        isFilled ? styles.primaryButton : variant === 'plain' ? styles.plainButton : styles.secondaryButton,
        variant === 'danger' && styles.primaryRedButton,
        style,
        disabled && (isFilled ? styles.primaryGreyButton : { opacity: DISABLED_OPACITY }),
        pressed && (inDialog ? { backgroundColor: Colors.lightgray } : { opacity: PRESSED_OPACITY }),
      ]}
    >
      {({ pressed }) => (
        <Text
          style={[
            inDialog ? styles.secondaryButtonText : Typography.button,
            isFilled && !(inDialog && pressed) && { color: Palette.card },
            textStyle,
          ]}
        >
          {title}
        </Text>
      )}
    </Pressable>
  );
}
