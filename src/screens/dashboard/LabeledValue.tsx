import { CardItemValue } from 'src/components/CardItemValue';
import { Text } from 'src/components/Text';
import { styles } from 'src/foundation/theme';

interface Props {
  name: string;
  value: string;
  /** Longer text is truncated. */
  lines?: number;
}

/** A "name: value" line, such as "Severity: Critical". */
export const LabeledValue = ({ name, value, lines }: Props) => (
  <Text numberOfLines={lines}>
    <CardItemValue header message={name} lines={0} style={styles.baseText} />
    <CardItemValue message={value} lines={0} style={styles.itemText} />
  </Text>
);
