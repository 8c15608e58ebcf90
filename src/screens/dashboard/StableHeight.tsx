import { type ReactNode, useState } from 'react';
import { View } from 'react-native';

interface Props {
  /** Undefined while it loads, or when that has failed. */
  content?: ReactNode;
  /** The placeholder or the failure to show instead, with the style `fillsHeight`. */
  children: ReactNode;
}

export const fillsHeight = { flexGrow: 1, flexShrink: 1 } as const;

/** What replaces the content is just as high as that was, so that nothing else moves under the finger. */
export function StableHeight({ content, children }: Props) {
  const [height, setHeight] = useState<number>();
  if (!content) return <View style={{ height }}>{children}</View>;
  return (
    // A view of its own, because in the browser, `onLayout` has no effect on one that has had none.
    <View key="content" onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}>
      {content}
    </View>
  );
}
