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

// Phones draw scroll bars over the content. A desktop browser's would take 15 pixels of the column.
const hiddenScrollBars = document.createElement('style');
hiddenScrollBars.textContent = '* { scrollbar-width: none } ::-webkit-scrollbar { display: none }';
document.head.append(hiddenScrollBars);

// Styles are computed once, for this width. The phone view of the developer tools scales the page to fit it.
document
  .querySelector('meta[name=viewport]')
  ?.setAttribute('content', `width=${appWindow.width}, initial-scale=1`);
