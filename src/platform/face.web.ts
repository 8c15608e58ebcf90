import type { TextStyle } from 'react-native';

/** In the browser a text shows at once, in the system's face as long as its own is not there. */
export function face(name: string, weight: '300' | '400' | '600' | '700'): TextStyle {
  return { fontFamily: `"${name}", system-ui, sans-serif`, fontWeight: weight };
}
