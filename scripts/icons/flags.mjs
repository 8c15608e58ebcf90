// Flags in a 60 by 40 viewBox. Emblems are simplified, because flags are shown about 21 points wide.
const bands = (vertical, ...colours) => {
  // Splits the 60 by 40 area evenly: three columns get a `size` of 20 and start at 0, 20 and 40.
  // Each band is half a unit too wide, so that no gap shows at the seam. The next band is painted
  // over the surplus, and the last one's falls outside the viewBox.
  const size = (vertical ? 60 : 40) / colours.length;
  return colours
    .map((colour, i) =>
      vertical
        ? `<rect x="${i * size}" width="${size + 0.5}" height="40" fill="${colour}"/>`
        : `<rect y="${i * size}" width="60" height="${size + 0.5}" fill="${colour}"/>`,
    )
    .join('');
};
const columns = (...colours) => bands(true, ...colours);
const rows = (...colours) => bands(false, ...colours);
const background = (colour) => rows(colour);

/**
 * Two decimals keep the paths short: 11.3472 becomes 11.35.
 */
const round = (value) => Math.round(value * 100) / 100;

/** A star that points up; `inner` is its inner radius as a fraction of `radius`. */
const star = (x, y, radius, colour, points = 5, inner = 0.382) => {
  // Walks clockwise round twice `points` corners, alternating tips (even `i`) and notches (odd
  // `i`). Chile's star, at 10 10.5 with radius 6, starts at 10 4.5, straight above its centre. The
  // next corner is 36 degrees on at a distance of 6 × 0.382 = 2.292, which gives 11.35 8.65.
  const corners = Array.from({ length: points * 2 }, (_, i) => {
    const distance = i % 2 ? radius * inner : radius;
    const angle = (Math.PI * i) / points;
    // The cosine is subtracted because y grows downwards in SVG.
    return `${round(x + distance * Math.sin(angle))} ${round(y - distance * Math.cos(angle))}`;
  });
  return `<path d="M${corners.join('L')}z" fill="${colour}"/>`;
};

/** The clip path offsets the red diagonals from the centre of the white ones. */
const unionJack = (width, height, id) => {
  const [x, y] = [width / 2, height / 2];
  // Stroke widths are counted in thirtieths of the height, so the proportions hold at both sizes
  // used: the white cross, 10 units, is 6.67 wide for a height of 20 and 13.33 for 40.
  const unit = height / 30;
  // The painting order matters: white diagonals, red diagonals, white cross, red cross. The four
  // clip triangles meet in the centre and each keeps one side of half a diagonal, so 2 of the red
  // stroke's 4 units show. The inner `svg` cuts off stroke ends beyond its edges, which confines
  // the 30 by 20 version to Australia's top left quarter.
  return `<svg width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">
    <clipPath id="${id}"><path d="M${x} ${y}H${width}V${height}zM${x} ${y}V${height}H0zM${x} ${y}H0V0zM${x} ${y}V0H${width}z"/></clipPath>
    <rect width="${width}" height="${height}" fill="#012169"/>
    <path d="M0 0l${width} ${height}M${width} 0L0 ${height}" stroke="#FFF" stroke-width="${6 * unit}"/>
    <path d="M0 0l${width} ${height}M${width} 0L0 ${height}" stroke="#C8102E" stroke-width="${4 * unit}" clip-path="url(#${id})"/>
    <path d="M${x} 0v${height}M0 ${y}h${width}" stroke="#FFF" stroke-width="${10 * unit}"/>
    <path d="M${x} 0v${height}M0 ${y}h${width}" stroke="#C8102E" stroke-width="${6 * unit}"/></svg>`;
};

/**
 * Only the first point is absolute, so changing `M30 7` moves the whole leaf. It is symmetric
 * about x = 30 and reaches from 15.4 to 44.6, just inside Canada's white middle, which runs from
 * 15 to 45.
 */
const mapleLeaf =
  'M30 7l-3 5.6-3.2-1.7 1.8 9.2-4.3-4.5-1 2.5-4.7-1 1.8 5.3-2 1 8.5 6.8-1 3.2 6.5-1.2-.2 5.8h1.6l-.2-5.8 6.5 1.2-1-3.2 8.5-6.8-2-1 1.8-5.3-4.7 1-1-2.5-4.3 4.5 1.8-9.2-3.2 1.7z';

/** The bars around the circle of South Korea's flag: three lines, whole or broken. */
const trigram = (x, y, angle, ...broken) =>
  `<g transform="translate(${x} ${y}) rotate(${angle})" stroke="#222" stroke-width="1.7">${broken
    .map((gap, i) => {
      const at = round(2.5 * (i - 1));
      return `<path d="M${at} -4.5V${gap ? `-.5M${at} .5V` : ''}4.5"/>`;
    })
    .join('')}</g>`;

/**
 * Two units make one point here, so the corners are rounded by 2.5 points. The id `edge` shares an
 * SVG with the ids inside `shapes`, so those must differ from it, as `jack` does. Two flags may
 * use the same id because each is rendered as its own SVG.
 */
const flag = (file, shapes) => ({
  file,
  width: 30,
  height: 20,
  box: '60 40',
  shapes: `<clipPath id="edge"><rect width="60" height="40" rx="5"/></clipPath><g clip-path="url(#edge)">${shapes}</g>`,
});

/**
 * The keys become the names in `ImageCatalog.flag` and `file` names the PNG, so both must be
 * unique. Later shapes cover earlier ones. A repeated colour widens a band: Spain's two yellow
 * rows of 10 make one of 20. In South Korea's trigrams 1 is a broken bar and 0 a whole one. The US
 * has 13 rows of 40 / 13, and its blue field, 21.54 high, covers seven of them. Its star rows
 * alternate 5 and 4, which makes 23 stars.
 */
export const flags = {
  Australia: flag(
    'australia-au',
    background('#012169') +
      unionJack(30, 20, 'jack') +
      star(15, 30, 5.5, '#FFF', 7, 0.45) +
      [
        [45, 6.5],
        [38.5, 16.5],
        [51.5, 14],
        [45, 33],
      ]
        .map(([x, y]) => star(x, y, 3, '#FFF', 7, 0.45))
        .join('') +
      star(48.5, 21.5, 1.8, '#FFF'),
  ),
  Brazil: flag(
    'brazil-br',
    `${background('#009739')}<path d="M30 4.5L54 20 30 35.5 6 20z" fill="#FEDD00"/><circle cx="30" cy="20" r="8.5" fill="#012169"/><path d="M21.8 18.3a21 21 0 0 1 15.8 5.4" fill="none" stroke="#FFF" stroke-width="2"/>`,
  ),
  Canada: flag(
    'canada-ca',
    `${background('#FFF')}<path d="M0 0h15v40H0zM45 0h15v40H45z" fill="#D80621"/><path d="${mapleLeaf}" fill="#D80621"/>`,
  ),
  Chile: flag(
    'chile-cl',
    `${rows('#FFF', '#DA291C')}<path d="M0 0h20v20H0z" fill="#0033A0"/>${star(10, 10.5, 6, '#FFF')}`,
  ),
  France: flag('france-fr', columns('#002654', '#FFF', '#CE1126')),
  Germany: flag('germany-de', rows('#1D1D1B', '#DD0000', '#FFCC00')),
  India: flag(
    'india-in',
    `${rows('#FF8F1C', '#FFF', '#138808')}<g fill="none" stroke="#000088"><circle cx="30" cy="20" r="5" stroke-width="1.2"/>${[0, 30, 60, 90, 120, 150].map((angle) => `<path d="M25 20h10" stroke-width=".5" transform="rotate(${angle} 30 20)"/>`).join('')}</g>`,
  ),
  Israel: flag(
    'israel-il',
    `${background('#FFF')}<path d="M0 5h60v6H0zM0 29h60v6H0z" fill="#0038B8"/><path d="M30 13l6.1 10.5H23.9zM30 27l6.1-10.5H23.9z" fill="none" stroke="#0038B8" stroke-width="1.5"/>`,
  ),
  Italy: flag('italy-it', columns('#009246', '#FFF', '#CE2B37')),
  Japan: flag('japan-jp', `${background('#FFF')}<circle cx="30" cy="20" r="12" fill="#BC002D"/>`),
  Mexico: flag(
    'mexico-mx',
    `${columns('#006341', '#FFF', '#C8102E')}<path d="M25 21a5.2 5.2 0 0 0 10 0" fill="none" stroke="#3E7D4B" stroke-width="1.6"/><path d="M27 14.5c2.5-1.5 6 .2 6 3.5 0 2.5-1.5 4.5-3.5 4.5s-2.7-1.5-2-3 1.7-1.5 1.5-2.5-1.2-1-2-2.5z" fill="#7A4A22"/>`,
  ),
  Netherlands: flag('netherlands-nl', rows('#AE1C28', '#FFF', '#21468B')),
  SaudiArabia: flag(
    'saudi-arabia-sa',
    `${background('#006C35')}<g fill="none" stroke="#FFF" stroke-linecap="round"><path d="M16 12v6.5c0 1.5 3 1.5 3 0V13M22.5 11.5v7.5M26 14c0 6 5 6 5 1v-3M34.5 11.5v7.5M38 13v4c0 2.5 6 2.5 6 0v-5.5M18 22.5h10M31 22.5h9" stroke-width="1.8"/><path d="M17 29h26M40 27.2v3.6" stroke-width="1.5"/></g>`,
  ),
  Singapore: flag(
    'singapore-sg',
    `${rows('#EF3340', '#FFF')}<circle cx="13" cy="10" r="7" fill="#FFF"/><circle cx="16" cy="10" r="7" fill="#EF3340"/>${[
      [17.5, 5.5],
      [21.8, 8.6],
      [20.2, 13.6],
      [14.8, 13.6],
      [13.2, 8.6],
    ]
      .map(([x, y]) => star(x, y, 1.7, '#FFF'))
      .join('')}`,
  ),
  SouthAfrica: flag(
    'south-africa-za',
    `${rows('#E03C31', '#001489')}<path d="M0 0l30 20L0 40M30 20h30" fill="none" stroke="#FFF" stroke-width="13.3"/><path d="M0 3.5L24.7 20 0 36.5z" fill="#FFB81C"/><path d="M0 0l30 20L0 40M30 20h30" fill="none" stroke="#007749" stroke-width="8"/><path d="M0 9.5L15.8 20 0 30.5z" fill="#000" stroke="#FFB81C" stroke-width="2.6"/><path d="M0 11L13.5 20 0 29z" fill="#000"/>`,
  ),
  SouthKorea: flag(
    'south-korea-kr',
    `${background('#FFF')}<g transform="rotate(33.7 30 20)"><circle cx="30" cy="20" r="9.5" fill="#0047A0"/><path d="M20.5 20a9.5 9.5 0 0 1 19 0 4.75 4.75 0 0 1-9.5 0 4.75 4.75 0 0 0-9.5 0z" fill="#CD2E3A"/></g>` +
      trigram(13, 8.7, 33.7, 0, 0, 0) +
      trigram(47, 8.7, -33.7, 1, 0, 1) +
      trigram(13, 31.3, -33.7, 0, 1, 0) +
      trigram(47, 31.3, 33.7, 1, 1, 1),
  ),
  Spain: flag(
    'spain-es',
    `${rows('#AA151B', '#F1BF00', '#F1BF00', '#AA151B')}<path d="M15.5 15h8v6.5a4 4 0 0 1-8 0z" fill="#AA151B"/><path d="M16 12.5h7v1.8h-7z" fill="#C8912A"/><path d="M13 14.5V25M26 14.5V25" stroke="#D8D2C4" stroke-width="1.7"/>`,
  ),
  Sweden: flag(
    'sweden-se',
    `${background('#006AA7')}<path d="M18.8 0h7.5v40h-7.5zM0 16h60v8H0z" fill="#FECC02"/>`,
  ),
  Switzerland: flag(
    'switzerland-ch',
    `${background('#DA291C')}<path d="M26 8h8v8h8v8h-8v8h-8v-8h-8v-8h8z" fill="#FFF"/>`,
  ),
  UAE: flag(
    'united-arab-emirates-ae',
    `${rows('#009739', '#FFF', '#1D1D1B')}<path d="M0 0h15v40H0z" fill="#EF3340"/>`,
  ),
  UnitedKingdom: flag('united-kingdom-gb', unionJack(60, 40, 'jack')),
  US: flag(
    'united-states-of-america-us',
    `${rows(...Array.from({ length: 13 }, (_, i) => (i % 2 ? '#FFF' : '#B31942')))}<path d="M0 0h26v21.54H0z" fill="#0A3161"/>` +
      Array.from({ length: 5 }, (_, row) =>
        Array.from({ length: row % 2 ? 4 : 5 }, (_, column) =>
          star(3.4 + 4.8 * column + (row % 2 ? 2.4 : 0), 3.2 + 3.8 * row, 1.5, '#FFF'),
        ).join(''),
      ).join(''),
  ),
};
