import { View } from 'react-native';
import { Text } from 'src/components/Text';
import { styles } from 'src/foundation/theme';

/** Stands in until the page arrives. */
export function Placeholder({ route }: { route: { name: string } }) {
  return (
    <View style={[styles.container, styles.justifyAlignCenter]}>
      <Text style={styles.boldCenterText}>{route.name}</Text>
    </View>
  );
}
