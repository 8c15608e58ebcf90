import type { Ref } from 'react';
import { Text as KitText, type TextProps } from 'react-native';

/** Any text of the app. It follows the system's font size by at most a tenth, so that pages keep their shape. */
export function Text(props: TextProps & { ref?: Ref<KitText> }) {
  return <KitText maxFontSizeMultiplier={1.1} {...props} />;
}
