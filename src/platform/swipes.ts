import type { RefObject } from 'react';
import type { View } from 'react-native';

/** Not needed on phones: the swipe gesture cancels the press on the row's content. */
export function suppressClickAfterSwipe(_content: View | null, _wasSwiped: RefObject<boolean>): () => void {
  return () => {};
}
