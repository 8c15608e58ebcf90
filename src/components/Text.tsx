import type { Ref } from 'react';
import { Text as NativeText, type TextProps } from 'react-native';

/** Use this instead of React Native's `Text`: it caps the system's font scale so that layouts don't break. */
export function Text(props: TextProps & { ref?: Ref<NativeText> }) {
  return <NativeText maxFontSizeMultiplier={1.1} {...props} />;
}
