import { Dimensions } from 'react-native';
import type * as phone from './appWindow';

const MAX_COLUMN_WIDTH = 430;

const { width, height } = Dimensions.get('window');

/** In a desktop browser the app is a centred column as wide as a large phone. */
export const appWindow = {
  width: Math.min(width, MAX_COLUMN_WIDTH),
  height,
} satisfies typeof phone.appWindow;

document.documentElement.style.background = '#E4E0D9';
// Modals are `position: fixed` children of the body; `contain` keeps them inside the column.
Object.assign(document.body.style, { maxWidth: `${appWindow.width}px`, margin: '0 auto', contain: 'strict' });
