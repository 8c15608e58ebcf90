import { View } from 'react-native';
import { styles } from 'src/foundation/theme';
import { Text } from './Text';

/** A word that marks what stands beside it. */
export function BadgeLabel({ badgeText }: { badgeText: string }) {
  return (
    <View style={styles.badgeLabelBody}>
      <Text numberOfLines={1} style={styles.badgeLabelContent}>
        {badgeText}
      </Text>
    </View>
  );
}
