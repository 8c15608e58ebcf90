import type { TextStyle } from 'react-native';

const files: Record<string, string> = {
  'VelkorSans-Light': require('src/assets/fonts/VelkorSans-Light.ttf'),
  'VelkorSans-Regular': require('src/assets/fonts/VelkorSans-Regular.ttf'),
  'VelkorSans-SemiBold': require('src/assets/fonts/VelkorSans-SemiBold.ttf'),
  'VelkorSans-Bold': require('src/assets/fonts/VelkorSans-Bold.ttf'),
};

/** Registers the web font. With `display: 'swap'`, text renders in the system font until it has loaded. */
export function fontStyle(name: string, weight: '300' | '400' | '600' | '700'): TextStyle {
  const file = files[name];
  if (file) document.fonts.add(new FontFace(name, `url("${file}")`, { weight, display: 'swap' }));
  return { fontFamily: `"${name}", system-ui, sans-serif`, fontWeight: weight };
}
