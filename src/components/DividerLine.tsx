import { View } from 'react-native';
import { styles } from 'src/foundation/theme';

/** Parts what stands above from what stands below; without `solidLine` it keeps its own distance from both. */
export function DividerLine({ solidLine }: { solidLine?: boolean }) {
  if (solidLine) return <View style={styles.dividerCenterGray} />;
  return (
    <View style={styles.dividerWrapper}>
      <View style={styles.divider} />
    </View>
  );
}
