import { type StyleProp, View, type ViewStyle } from 'react-native';
import { styles } from 'src/foundation/theme';
import { Text } from './Text';

/** Says at the top of a page what it is for. */
export function InfoText({ message, style }: { message: string; style?: StyleProp<ViewStyle> }) {
  return (
    <View style={style}>
      <Text adjustsFontSizeToFit style={styles.infoText}>
        {message}
      </Text>
    </View>
  );
}
