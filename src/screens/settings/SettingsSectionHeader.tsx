import { View } from 'react-native';
import { Text } from 'src/components/Text';
import { styles } from 'src/foundation/theme';

export function SettingsSectionHeader(props: { mainHeader: string; secondaryHeader: string }) {
  return (
    <View style={{ gap: 4, paddingHorizontal: 20, paddingVertical: 16 }}>
      <Text accessibilityRole="header" style={styles.boldText14}>
        {props.mainHeader}
      </Text>
      <Text style={styles.settingItemDescription}>{props.secondaryHeader}</Text>
    </View>
  );
}
