import { isValidElement, type ReactElement } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text } from 'src/components/Text';
import { Palette, styles } from 'src/foundation/theme';

interface Props {
  header: string;
  value?: string | number | ReactElement;
  /** The first line of a card has no separator above it. */
  first: boolean;
}

/** One line of a field card. */
export function ResourceElement({ header, value, first }: Props) {
  return (
    <View style={[styles.resourceDetailRow, !first && local.separator]}>
      <Text style={styles.detailsCardTitle}>{`${header}:`}</Text>
      {isValidElement(value) ? value : <FieldText value={value} />}
    </View>
  );
}

/** Wraps instead of being cut off: ids and addresses are there to be copied. */
export function FieldText({ value }: { value?: string | number }) {
  const text = String(value ?? '');
  return text === '' ? null : (
    <Text selectable style={styles.detailCardValue}>
      {text}
    </Text>
  );
}

const local = StyleSheet.create({
  separator: { borderTopWidth: 1, borderTopColor: Palette.border },
});
