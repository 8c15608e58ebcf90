import { type StyleProp, View, type ViewStyle } from 'react-native';
import { styles } from 'src/foundation/theme';
import { Text } from './Text';

/** The introductory paragraph at the top of a screen. */
export function InfoText({ message, style }: { message: string; style?: StyleProp<ViewStyle> }) {
  return (
    <View style={style}>
      <Text adjustsFontSizeToFit style={styles.infoText}>
        {message}
      </Text>
    </View>
  );
}
