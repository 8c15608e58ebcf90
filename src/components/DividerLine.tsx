import { View } from 'react-native';
import { styles } from 'src/foundation/theme';

/** With `solidLine` it spans the page's margins; without, it fills its parent and has a vertical margin. */
export function DividerLine({ solidLine }: { solidLine?: boolean }) {
  if (solidLine) return <View style={styles.dividerCenterGray} />;
  return (
    <View style={styles.dividerWrapper}>
      <View style={styles.divider} />
    </View>
  );
}
