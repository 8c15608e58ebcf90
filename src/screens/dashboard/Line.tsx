import { CardItemValue } from 'src/components/CardItemValue';
import { Text } from 'src/components/Text';
import { styles, windowWidth } from 'src/foundation/theme';

/** On the narrowest phones even a time needs a second line. */
const lines = windowWidth < 360 ? 2 : 1;

/** "Severity: Critical" on a card. A long value gives way. */
export const Line = ({ name, value }: { name: string; value: string }) => (
  <Text numberOfLines={lines}>
    <CardItemValue header message={name} lines={0} style={styles.baseText} />
    <CardItemValue message={value} lines={0} style={styles.itemText} />
  </Text>
);
