// The theme's colours that the images use.
export const textColour = '#222222';
/**
 * Like the other colours here, a plain hex string, because it goes into SVG attributes as it is.
 */
export const secondary = '#615C55';
/**
 * One step lighter in each channel than `stopped`, but a constant of its own: changing one leaves
 * the other as it is.
 */
export const disabled = '#8D8881';
/**
 * Fills the inside of the hollow status icons (`terminated`, `nearlyFull`, `free`) and draws the
 * marks on the dark ones, so it has to contrast with `ok`, `critical`, `failed`, `info` and
 * `stopped`.
 */
export const white = '#FFFFFF';
export const background = '#F9F7F4';
export const hairline = '#E4E0D9';
export const panel = '#312D2A';
/**
 * In the status icons, this is the tick of `free`, inside a ring of the lighter `ok`.
 */
export const primary = '#4C835C';
/**
 * The status icons take their reds from `critical` and `failed`, so a change here doesn't reach
 * them.
 */
export const danger = '#D0543F';
/**
 * The disc of `running` and the ring of `free`. The two stay distinct without the colour, because
 * one is filled and the other hollow.
 */
export const ok = '#6A9D67';
/**
 * Light enough that `transitioning` and `warning` draw their marks on it in `textColour` instead
 * of white. A darker value would need another look at both. It is also the ring of `nearlyFull`,
 * whose sector has a darker shade written out in place.
 */
export const pending = '#DEB068';
/**
 * Fills the square of `stopped` and outlines the circle of `terminated`, whose cross has a darker
 * grey of its own.
 */
export const stopped = '#8C8780';
/**
 * Shared by the octagon of `critical` and the disc of `full`, so a change recolours both. Like the
 * other colours in `statuses`, it has to be declared above that object, whose template strings are
 * evaluated as soon as the module loads.
 */
export const critical = '#B3311F';
/**
 * The disc of the `error` status: the key there and the colour's name differ.
 */
export const failed = '#C0533F';
/**
 * The square behind the `info` status. The outline icon `shapes.info` is separate, and takes
 * whatever colour is passed to `line`.
 */
export const info = '#0E7295';

/** Outline icons in a 24 by 24 viewBox; `line` gives them their stroke. */
export const shapes = {
  alert: '<path d="M12 7v6M12 16.5h.01"/>',
  alertCircle: '<circle cx="12" cy="12" r="10"/><path d="M12 7v6M12 16.7h.01" stroke-width="2"/>',
  restart: '<path d="M19 12a7 7 0 1 1-2-5M19 4v4h-4"/>',
  bell: '<path d="M6 16V11a6 6 0 0 1 12 0v5l2 2H4zM10 21h4"/>',
  trashCan: '<path d="M5 7h14M9 7V4h6v3M7 7l1 13h8l1-13M10.5 11v5.5M13.5 11v5.5"/>',
  bucket: '<path d="M4 7h16l-2 13H6zM4 7c0-2 3.6-3 8-3s8 1 8 3"/>',
  calendar: '<rect x="4" y="5" width="16" height="15" rx="2"/><path d="M4 10h16M8 3v4M16 3v4"/>',
  card: '<rect x="3" y="6" width="18" height="12" rx="2"/><path d="M3 10h18M7 15h3"/>',
  check: '<path d="m5 12.5 4.5 4.5L19 7.5"/>',
  coins:
    '<ellipse cx="9" cy="7" rx="6" ry="2.5"/><path d="M3 7v5c0 1.4 2.7 2.5 6 2.5M3 12v5c0 1.4 2.7 2.5 6 2.5M15 7v2"/><ellipse cx="15" cy="13" rx="6" ry="2.5"/><path d="M9 13v5c0 1.4 2.7 2.5 6 2.5s6-1.1 6-2.5v-5"/>',
  cpu: '<rect x="6" y="6" width="12" height="12" rx="2"/><rect x="10" y="10" width="4" height="4"/><path d="M9 3v3M15 3v3M9 18v3M15 18v3M3 9h3M3 15h3M18 9h3M18 15h3"/>',
  cross: '<path d="m6 6 12 12M18 6 6 18"/>',
  cylinder:
    '<ellipse cx="12" cy="6" rx="7" ry="3"/><path d="M5 6v12c0 1.7 3 3 7 3s7-1.3 7-3V6M5 12c0 1.7 3 3 7 3s7-1.3 7-3"/>',
  disk: '<rect x="4" y="4" width="16" height="16" rx="3"/><circle cx="12" cy="12" r="4"/><path d="M12 12h.01"/>',
  dots: '<path d="M12 5.5h.01M12 12h.01M12 18.5h.01" stroke-width="2.8"/>',
  down: '<path d="m7 10 5 5 5-5"/>',
  doubleLeft: '<path d="m12 6-6 6 6 6M18 6l-6 6 6 6"/>',
  gauge: '<path d="M4 18a9 9 0 1 1 16 0M12 15l4-5"/>',
  headset: '<path d="M5 13v-1a7 7 0 0 1 14 0v1M5 13h3v5H5zM16 13h3v5h-3z"/>',
  home: '<path d="M4 11 12 4l8 7v9h-5v-6H9v6H4z"/>',
  info: '<circle cx="12" cy="12" r="8.5"/><path d="M12 11v5M12 8h.01"/>',
  left: '<path d="m14 6-6 6 6 6"/>',
  signOut: '<path d="M14 4H5v16h9M10 12h10M17 8l4 4-4 4"/>',
  menu: '<path d="M4 7h16M4 12h16M4 17h10"/>',
  octagon: '<path d="M8.3 3.2h7.4l5.1 5.1v7.4l-5.1 5.1H8.3l-5.1-5.1V8.3zM12 8v5M12 16.3h.01"/>',
  person: '<circle cx="12" cy="8" r="4"/><path d="M4 20c1-4 4-6 8-6s7 2 8 6"/>',
  play: '<path d="M8 5v14l11-7z"/>',
  question:
    '<circle cx="12" cy="12" r="8.5"/><path d="M9.5 9.5a2.5 2.5 0 1 1 3.5 2.3c-.7.3-1 .8-1 1.7M12 16.5h.01"/>',
  right: '<path d="m10 7 5 5-5 5"/>',
  search: '<circle cx="11" cy="11" r="6"/><path d="m16 16 4 4"/>',
  shield: '<path d="M12 3l7 2.5V11c0 4.5-2.8 8-7 10-4.2-2-7-5.5-7-10V5.5zM8.5 11.8l2.5 2.5 4.5-5"/>',
  sliders:
    '<path d="M4 8h9M19 8h1M4 16h1M11 16h9"/><circle cx="16" cy="8" r="2.5"/><circle cx="8" cy="16" r="2.5"/>',
  square: '<rect x="6" y="6" width="12" height="12" rx="2"/>',
  stack: '<path d="M4 5h16v5H4zM4 14h16v5H4zM8 7.5h.01M8 16.5h.01"/>',
  tables: '<rect x="4" y="4" width="16" height="16" rx="2"/><path d="M4 9.5h16M4 14.8h16M10 9.5V20"/>',
  tree: '<circle cx="12" cy="5" r="2.5"/><circle cx="5" cy="19" r="2.5"/><circle cx="19" cy="19" r="2.5"/><path d="M12 7.5v4M5 16.5V13a1.5 1.5 0 0 1 1.5-1.5h11A1.5 1.5 0 0 1 19 13v3.5"/>',
  triangle: '<path d="M12 4 2.5 20h19zM12 10v4M12 17h.01"/>',
  warehouse: '<path d="M4 20V9l8-5 8 5v11M8 20v-7M12 20v-7M16 20v-7M3 20h18"/>',
};

/** Applies the stroke style that all outline icons share. */
export const line = (colour, strokes, width = 1.7) =>
  `<g fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round">${strokes}</g>`;

/** Status icons in a 30 by 30 viewBox. They differ in shape too, for colour-blind users. */
export const statuses = {
  running: `<circle cx="15" cy="15" r="14" fill="${ok}"/>${line(white, '<path d="m9 15.3 4.2 4.2L21 11"/>', 2.8)}`,
  transitioning: `<path d="M15 .8 29.2 15 15 29.2.8 15z" fill="${pending}"/>${line(textColour, '<path d="M15 9v7M15 20.5h.01"/>', 2.8)}`,
  stopped: `<rect x="2" y="2" width="26" height="26" rx="6" fill="${stopped}"/><rect x="10" y="10" width="10" height="10" rx="1.6" fill="${white}"/>`,
  terminated: `<circle cx="15" cy="15" r="12.7" fill="${white}" stroke="${stopped}" stroke-width="2.6"/>${line('#6C675F', '<path d="m10.8 10.8 8.4 8.4M19.2 10.8l-8.4 8.4"/>', 2.7)}`,
  critical: `<path d="M9 1h12l8 8v12l-8 8H9l-8-8V9z" fill="${critical}"/>${line(white, '<path d="M15 8v8M15 21h.01"/>', 2.6)}`,
  error: `<circle cx="15" cy="15" r="13.5" fill="${failed}"/>${line(white, '<path d="m10.5 10.5 9 9M19.5 10.5l-9 9"/>', 2.6)}`,
  info: `<rect x="2" y="2" width="26" height="26" rx="7" fill="${info}"/>${line(white, '<path d="M15 13.5V22M15 8.5h.01"/>', 2.6)}`,
  warning: `<path d="M15 2 29 27H1z" fill="${pending}" stroke="${pending}" stroke-width="1.5" stroke-linejoin="round"/>${line(textColour, '<path d="M15 11v7M15 22.5h.01"/>', 2.4)}`,
  full: `<circle cx="15" cy="15" r="14" fill="${critical}"/><rect x="7" y="12.5" width="16" height="5" rx="1.5" fill="${white}"/>`,
  nearlyFull: `<circle cx="15" cy="15" r="12.5" fill="${white}" stroke="${pending}" stroke-width="3"/><path d="M15 15V5.5A9.5 9.5 0 1 1 5.5 15z" fill="#B98636"/>`,
  free: `<circle cx="15" cy="15" r="12.5" fill="${white}" stroke="${ok}" stroke-width="3"/>${line(primary, '<path d="m10 15.3 3.5 3.5L20 12"/>', 2.6)}`,
};

/** Nests SVG content with a square viewBox of `box` units at the given position and size. */
export const embed = (x, y, size, box, content) =>
  `<svg x="${x}" y="${y}" width="${size}" height="${size}" viewBox="0 0 ${box} ${box}">${content}</svg>`;

/**
 * A line of text whose `y` is the baseline, not the top edge. `anchor` decides what `x` means: the
 * left end of the English text for 'start', its centre for 'middle', its right end for 'end'. The
 * words go into the markup as they are, so characters such as an ampersand must arrive escaped.
 * The renderer has to know the font by this family name, or it falls back to another one with
 * other widths. The last argument can be left out altogether, or name just the settings that
 * differ.
 */
export const text = (x, y, size, words, { colour = textColour, weight = 400, anchor = 'start' } = {}) =>
  `<text x="${x}" y="${y}" font-family="Source Sans 3" font-size="${size}" font-weight="${weight}" fill="${colour}" text-anchor="${anchor}">${words}</text>`;
