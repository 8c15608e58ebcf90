import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSession } from 'src/components/session';
import { inert } from 'src/platform/keyboard';

interface Props {
  /** Undefined while it loads, or when that has failed. */
  content?: ReactNode;
  /** As high as the content will be. It is invisible. */
  model: ReactNode;
  /** The placeholder or the failure to show instead, with the style `fillsHeight`. */
  children: ReactNode;
}

/** Props of a view that only takes room. */
const invisible = {
  ...inert,
  accessibilityElementsHidden: true,
  'aria-hidden': true,
  importantForAccessibility: 'no-hide-descendants',
  style: { opacity: 0, pointerEvents: 'none' },
} as const;

export const fillsHeight = { flexGrow: 1, flexShrink: 1 } as const;

/** What stands in for the content is just as high as that was or will be, so that nothing else moves under the finger. */
export function StableHeight({ content, model, children }: Props) {
  const [height, setHeight] = useState<number>();
  // The model would delay Home's first render, which nobody sees.
  const { isCovered } = useSession();
  if (content)
    return (
      // A view of its own, because in the browser, `onLayout` has no effect on one that has had none.
      // There, it has no height while its page is hidden.
      <View
        key="content"
        onLayout={({ nativeEvent }) => setHeight((last) => nativeEvent.layout.height || last)}
      >
        {content}
      </View>
    );
  return (
    <View style={{ height }}>
      {height === undefined && !isCovered && <View {...invisible}>{model}</View>}
      <View style={StyleSheet.absoluteFill}>{children}</View>
    </View>
  );
}
