// The app icon, the splash image and the favicon: a wordmark on a dark background.
const background = '<rect width="100" height="100" fill="#222222"/>';

/** `scale` leaves a margin, which Android's adaptive icon mask needs. */
const wordmark = (scale) =>
  `<g transform="translate(50 50) scale(${scale}) translate(-50 -50)">
    <text x="49" y="60" text-anchor="middle" font-size="39" letter-spacing="2" font-weight="700" fill="#FFFFFF">KYR</text>
    <rect x="16.2" y="68" width="67.6" height="5" rx="2.5" fill="#4C835C"/>
  </g>`;

const square = (width, shapes) => ({ width, height: width, box: '100 100', shapes });

export const appIcons = {
  icon: square(1024, background + wordmark(0.9)),
  'icon-android': square(1024, wordmark(0.6)),
  splash: square(600, wordmark(1)),
  favicon: square(64, background + wordmark(1)),
};
