import { Text } from 'src/components/Text';
import { styles } from 'src/foundation/theme';

export function SectionTitle({ title }: { title: string }) {
  return (
    <Text accessibilityRole="header" style={styles.sectionListHeader}>
      {title}
    </Text>
  );
}
