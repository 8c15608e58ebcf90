import type * as phone from './PressBlocker';

/** The z-index is above react-native-web's modals, which render outside the app's root. */
const OVERLAY_CSS = 'position: fixed; inset: 0; z-index: 10000';

let releasedAt = -Infinity;
window.addEventListener('pointerup', ({ timeStamp }) => (releasedAt = timeStamp), true);

export const lastReleaseTime = (() => releasedAt) satisfies typeof phone.lastReleaseTime;

export const ignorePresses = ((milliseconds) => {
  const element = document.createElement('div');
  element.style.cssText = OVERLAY_CSS;
  document.body.append(element);
  setTimeout(() => element.remove(), milliseconds);
}) satisfies typeof phone.ignorePresses;

export const PressBlocker = (({ children }) => children) satisfies typeof phone.PressBlocker;
