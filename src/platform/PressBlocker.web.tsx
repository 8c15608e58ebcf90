import type * as phone from './PressBlocker';

/** Above the dialogs, which a browser draws outside the app. */
const cover = 'position: fixed; inset: 0; z-index: 10000';

export const ignorePresses = ((milliseconds) => {
  const element = document.createElement('div');
  element.style.cssText = cover;
  document.body.append(element);
  setTimeout(() => element.remove(), milliseconds);
}) satisfies typeof phone.ignorePresses;

export const PressBlocker = (({ children }) => children) satisfies typeof phone.PressBlocker;
