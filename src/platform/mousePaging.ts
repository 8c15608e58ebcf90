import type { ScrollView } from 'react-native';

/** Lets a mouse drag turn the pages of a horizontal ScrollView; returns the clean-up. Not needed on phones. */
export function pageOnMouseDrag(_pager: ScrollView | null): () => void {
  return () => {};
}
