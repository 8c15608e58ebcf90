import type { StyleProp, TextStyle } from 'react-native';
import { openLink } from 'src/foundation/links';
import { MIN_TOUCH_SIZE } from 'src/foundation/theme';
import { pressOnEnter } from 'src/platform/keyboard';
import { Text } from './Text';
import { Touchable } from './Touchable';

interface Props {
  url: string;
  style?: StyleProp<TextStyle>;
  testID?: string;
  children?: string;
}

/** A link to a web page, on a line of its own. */
export function Link({ url, style, testID, children }: Props) {
  return (
    <Touchable
      {...linkProps(() => openLink(url))}
      testID={testID}
      style={{ minHeight: MIN_TOUCH_SIZE, justifyContent: 'center' }}
    >
      <Text style={style}>{children}</Text>
    </Touchable>
  );
}

/** A link to a web page, inside a sentence. */
export function InlineLink({ url, ...text }: Props) {
  return <Text accessible {...linkProps(() => openLink(url))} {...text} />;
}

/** Makes a Pressable or Text a link that touch, keyboard and screen reader can follow. */
export function linkProps(onPress: () => void) {
  return { accessibilityRole: 'link', onPress, ...pressOnEnter(onPress) } as const;
}
