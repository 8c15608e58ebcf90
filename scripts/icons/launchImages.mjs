// The launch screen's background and carousel slides.
import * as c from './shapes.mjs';

const { textColour, line, embed, secondary, shapes, statuses, text, white } = c;

/**
 * The rectangle is inset by half a unit because a stroke of width 1 is centred on its path. With x
 * 17 and width 206 the border's outer edges fall exactly on 17 and 223, the stretch that `divider`
 * spans.
 */
const card = (x, y, width, height) =>
  `<rect x="${x + 0.5}" y="${y + 0.5}" width="${width - 1}" height="${height - 1}" rx="11" fill="${white}" stroke="${c.hairline}"/>`;
const divider = (y) => `<path d="M17 ${y}h206" stroke="${c.hairline}"/>`;

/** A phone frame around a mock-up of a screen. */
const phone = (file, content) => ({
  file,
  width: 240,
  height: 520,
  box: '240 520',
  shapes: `<rect width="240" height="520" rx="32" fill="#1B1917"/><rect x="7" y="7" width="226" height="506" rx="26" fill="${c.background}"/>${content}`,
});

/**
 * `active` is an index into the four shapes below. For 2 the pill starts at 126 and its icon at
 * 139, which leaves 13 units on either side of the icon's 16. The bar repeats the screen's bottom
 * corners of radius 26, because `phone` does not clip its content.
 */
const tabs = (active) =>
  `<path d="M7 466h226v21a26 26 0 0 1-26 26H33a26 26 0 0 1-26-26z" fill="${white}"/><path d="M7 466h226" stroke="${c.hairline}"/><rect x="${18 + 54 * active}" y="475" width="42" height="26" rx="13" fill="#E6EFE8"/>` +
  ['home', 'bell', 'stack', 'gauge']
    .map((shape, i) =>
      embed(31 + 54 * i, 480, 16, 24, line(i === active ? c.primary : secondary, shapes[shape])),
    )
    .join('');

/**
 * `y` is the top of the row. The home screen's two rows start at 60 and 113, on either side of the
 * divider at 111.
 */
const alarm = (y, kind, name, detail) =>
  embed(27, y + 11, 24, 30, statuses[kind]) +
  text(60, y + 21, 12, name, { weight: 600 }) +
  text(60, y + 36, 10.5, detail, { colour: secondary });

const billingCard = (x, value, name) =>
  card(x, 176, 100, 62) +
  text(x + 11, 203, 17, value) +
  text(x + 11, 222, 10, name, { colour: secondary, weight: 600 });

const tile = (i, shape, name) => {
  // Tiles run from the left, three to a row: tile 4 is in column 1 of row 1, counted from 0, at x
  // 87 and y 354. The third column ends at 17 + 140 + 66 = 223, level with the cards.
  const x = 17 + 70 * (i % 3);
  const y = 276 + 78 * Math.floor(i / 3);
  return (
    card(x, y, 66, 72) +
    embed(x + 22, y + 14, 22, 24, line(textColour, shapes[shape])) +
    text(x + 33, y + 56, 10, name, { anchor: 'middle', weight: 600 })
  );
};

const home =
  text(20, 46, 13, 'Alarms in production (2)', { weight: 700 }) +
  card(17, 58, 206, 106) +
  divider(111) +
  alarm(60, 'critical', 'CPU above 90 %', 'checkout-api-1') +
  alarm(113, 'warning', 'Disk nearly full', 'orders-db') +
  billingCard(17, '$412.08', 'Current charges') +
  billingCard(123, '26 days', 'Days elapsed') +
  text(20, 265, 12, 'Resources', { weight: 700 }) +
  [
    ['cpu', 'Compute'],
    ['cylinder', 'VTP'],
    ['warehouse', 'VDW'],
    ['tree', 'Balancers'],
    ['disk', 'Volumes'],
    ['bucket', 'Buckets'],
  ]
    .map(([shape, name], i) => tile(i, shape, name))
    .join('') +
  tabs(0);

const action = (i, shape, name, isDisabled) => {
  // Four buttons of 48 with gaps of 4.6 fill the width of a card: the last ends at 222.8.
  const x = 17 + 52.6 * i;
  const colour = isDisabled ? c.disabled : textColour;
  return (
    (isDisabled
      ? `<rect x="${x}" y="126" width="48" height="52" rx="11" fill="#EFEFEF"/>`
      : card(x, 126, 48, 52)) +
    embed(x + 15, 134, 18, 24, line(colour, shapes[shape])) +
    text(x + 24, 170, 9.5, name, { anchor: 'middle', weight: 600, colour })
  );
};

/**
 * The value is anchored at its end, so a longer one grows leftwards from 212, which is as far from
 * the card's edge as the name at 28.
 */
const detailRow = (y, name, value) =>
  text(28, y, 10.5, name, { colour: secondary }) + text(212, y, 10.5, value, { anchor: 'end', weight: 600 });

/**
 * Order is depth here: the `c.ok` panel is painted over the card's left part, and the tick over
 * the panel.
 */
const resources =
  embed(16, 31, 18, 24, line(textColour, shapes.left, 2)) +
  text(36, 45, 14, 'checkout-api-1', { weight: 700 }) +
  card(17, 58, 206, 56) +
  `<path d="M69 58.5H28.5a11 11 0 0 0-11 11v33a11 11 0 0 0 11 11H69z" fill="${c.ok}"/>` +
  embed(31, 73, 26, 24, line(white, shapes.check, 2.2)) +
  text(81, 85, 17, 'Running', { weight: 600 }) +
  text(81, 101, 10, 'since 8:12 AM', { colour: secondary }) +
  action(0, 'play', 'Start', true) +
  action(1, 'square', 'Stop') +
  action(2, 'restart', 'Restart') +
  action(3, 'trashCan', 'Delete') +
  card(17, 190, 206, 86) +
  divider(218) +
  divider(247) +
  detailRow(208, 'Compartment', 'production') +
  detailRow(237, 'Shape', '4 cores, 64 GB') +
  detailRow(266, 'Region', 'Frankfurt') +
  card(17, 288, 206, 132) +
  text(28, 308, 11.5, 'CPU Utilization (%)', { weight: 600 }) +
  `<path d="M28 326h184M28 353h184M28 380h184M28 407h184" stroke="${c.hairline}"/>` +
  line(
    '#0081EB',
    '<path d="M28 388c14-3 20-8 33-6s20 4 32 0 20-19 34-24 19 6 32 1 21-19 33-17 13 6 20 4"/>',
    2,
  ) +
  line(c.danger, '<path d="M28 367h184" stroke-dasharray="4 5"/>', 1.4) +
  tabs(2);

/**
 * The words neither wrap nor widen the bubble, so each `width` has to fit its text. The `own`
 * bubbles end at 223, as in 85 + 138, and the other one starts at 17.
 */
const bubble = (x, y, width, words, own) =>
  `<rect x="${x}" y="${y}" width="${width}" height="34" rx="14" fill="${own ? c.primary : white}"/>` +
  text(x + 13, y + 21.5, 11.5, words, { colour: own ? white : textColour });

const ask =
  text(20, 46, 13, 'Support', { weight: 700 }) +
  bubble(85, 66, 138, 'Which alarm fires?', true) +
  bubble(17, 112, 172, 'CPU above 90 % since 10:42') +
  bubble(108, 158, 115, 'Restart it, then', true) +
  tabs(0);

export const slides = {
  home: phone('launchPage-HomeView', home),
  resources: phone('launchPage-ResourcesView', resources),
  ask: phone('ask-velkor', ask),
};

/** The arc has little contrast, so that text on top of it stays readable. */
export const launchBackground = {
  file: 'launchbackground',
  width: 390,
  height: 844,
  box: '390 844',
  shapes: `<rect width="390" height="844" fill="${c.panel}"/><circle cx="195" cy="1010" r="700" fill="#3A3531"/>`,
};
