import type { RefObject } from 'react';
import type { View } from 'react-native';

/** On phones a swipe takes the touch away from what lies under the finger. */
export function keepFromClicks(_content: View | null, _wasSwiped: RefObject<boolean>): () => void {
  return () => {};
}
