import type { StyleProp, TextStyle } from 'react-native';
import { Text } from './Text';

interface Props {
  message: string;
  style?: StyleProp<TextStyle>;
  /** The message names the value that follows it. */
  header?: boolean;
  lines?: number;
}

/** One name or one value on a card. */
export function CardItemValue({ message, style, header, lines = 5 }: Props) {
  return (
    <Text
      accessible
      accessibilityRole="text"
      adjustsFontSizeToFit
      ellipsizeMode="tail"
      numberOfLines={lines}
      style={style}
    >
      {header ? `${message}: ` : message}
    </Text>
  );
}
