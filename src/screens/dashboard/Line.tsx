import { CardItemValue } from 'src/components/CardItemValue';
import { Text } from 'src/components/Text';
import { styles } from 'src/foundation/theme';

/** "Severity: Critical" on a card. A time with its zone takes a second line; what is longer gives way. */
export const Line = ({ name, value }: { name: string; value: string }) => (
  <Text numberOfLines={2}>
    <CardItemValue header message={name} lines={0} style={styles.baseText} />
    <CardItemValue message={value} lines={0} style={styles.itemText} />
  </Text>
);
