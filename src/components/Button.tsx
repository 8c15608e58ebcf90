import { Pressable, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';
import { styles } from 'src/foundation/theme';
import { Text } from './Text';

interface Props {
  title: string;
  onPress: () => void;
  /** Stands back behind the button that leads on. */
  secondary?: boolean;
  disabled?: boolean;
  /** Laid over the button's own look. */
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  testID?: string;
}

export function Button({ title, onPress, secondary, disabled = false, style, textStyle, testID }: Props) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={title}
      accessibilityState={{ disabled }}
      testID={testID}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        secondary ? styles.secondaryButton : styles.eulaWarningButton,
        style,
        pressed && { opacity: 0.7 },
      ]}
    >
      <Text style={[secondary ? styles.secondaryButtonText : styles.eulawarningbuttonText, textStyle]}>
        {title}
      </Text>
    </Pressable>
  );
}
