import type { StyleProp, TextStyle } from 'react-native';
import { Text } from './Text';

interface Props {
  message: string;
  style?: StyleProp<TextStyle>;
  /** Renders the message as a label, with a colon. */
  header?: boolean;
  lines?: number;
}

/** A label or a value on a card. */
export function CardItemValue({ message, style, header, lines = 5 }: Props) {
  return (
    <Text accessibilityRole="text" ellipsizeMode="tail" numberOfLines={lines} style={style}>
      {header ? `${message}: ` : message}
    </Text>
  );
}
