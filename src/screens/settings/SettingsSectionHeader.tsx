/*
 * Renders the title and the explanatory line above a group of settings. Only the title has the
 * header role, so screen readers can jump between groups.
 */
import { View } from 'react-native';
import { Text } from 'src/components/Text';
import { PAGE_MARGIN, Spacing, styles } from 'src/foundation/theme';

export function SettingsSectionHeader(props: { mainHeader: string; secondaryHeader: string }) {
  return (
    <View style={{ gap: Spacing.xs, paddingHorizontal: PAGE_MARGIN, paddingVertical: Spacing.l }}>
      <Text accessibilityRole="header" style={styles.boldText14}>
        {props.mainHeader}
      </Text>
      <Text style={styles.settingItemDescription}>{props.secondaryHeader}</Text>
    </View>
  );
}
