import { View } from 'react-native';
import { styles } from 'src/foundation/theme';
import { Text } from './Text';

export function BadgeLabel({ badgeText }: { badgeText: string }) {
  return (
    <View style={styles.badgeLabelBody}>
      <Text numberOfLines={1} style={styles.badgeLabelContent}>
        {badgeText}
      </Text>
    </View>
  );
}
