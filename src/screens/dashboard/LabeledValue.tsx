import { CardItemValue } from 'src/components/CardItemValue';
import { Text } from 'src/components/Text';
import { styles } from 'src/foundation/theme';

interface Props {
  name: string;
  value: string;
  /** What needs more lines gives way. */
  lines?: number;
}

/** "Severity: Critical" on a card. */
export const LabeledValue = ({ name, value, lines }: Props) => (
  <Text numberOfLines={lines}>
    <CardItemValue header message={name} lines={0} style={styles.baseText} />
    <CardItemValue message={value} lines={0} style={styles.itemText} />
  </Text>
);
