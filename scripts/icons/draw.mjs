// Draws every picture of the app and writes the catalogue through which screens reach them:
//   node scripts/icons/draw.mjs
// The artwork is in pictures.mjs, scenes.mjs and flags.mjs. What this writes is committed.
import { mkdirSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { fileURLToPath } from 'node:url';
import { initWasm, Resvg } from '@resvg/resvg-wasm';
import { app } from './app.mjs';
import { flags } from './flags.mjs';
import { pictures } from './pictures.mjs';
import { encodePng } from './png.mjs';

/**
 * Resolves against this script's own folder, so the working directory does not matter.
 */
const path = (relative) => fileURLToPath(new URL(relative, import.meta.url));
const icons = path('../../src/assets/icons');
const modules = path('../../node_modules');
const densities = { '': 1, '@2x': 2, '@3x': 3 };

// The WebAssembly module must be ready before `draw` constructs the first `Resvg`.
await initWasm(readFileSync(`${modules}/@resvg/resvg-wasm/index_bg.wasm`));
const faces = ['400Regular', '600SemiBold', '700Bold'].map((face) =>
  readFileSync(`${modules}/@expo-google-fonts/source-sans-3/${face}/SourceSans3_${face}.ttf`),
);

/**
 * `width` and `height` are in points, `box` gives the units that `shapes` is drawn in, and
 * `density` multiplies the points. An icon of 24 points comes out 24, 48 and 72 pixels wide at the
 * three densities. Text is set in the faces loaded above, so its weight should be 400, 600 or 700.
 */
function draw({ width, height, box, shapes }, density) {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${box}">${shapes}</svg>`;
  const image = new Resvg(svg, {
    fitTo: { mode: 'zoom', value: density },
    font: { fontBuffers: faces, defaultFontFamily: 'Source Sans 3' },
  }).render();
  return encodePng(image.width, image.height, image.pixels);
}

mkdirSync(`${icons}/flags`, { recursive: true });
mkdirSync(path('../../src/assets/app'), { recursive: true });
/**
 * Starts as every PNG present before the run, with flags as `flags/NAME.png`. Each file written is
 * struck off, and what remains after the loop belongs to no picture and is deleted.
 */
const left = new Set(readdirSync(icons, { recursive: true }).filter((file) => file.endsWith('.png')));
let bytes = 0;
const entries = { pictures: [], flags: [] };
for (const [group, table, folder] of [
  ['pictures', pictures, ''],
  ['flags', flags, 'flags/'],
]) {
  for (const [name, { file, ...picture }] of Object.entries(table)) {
    for (const [suffix, density] of Object.entries(densities)) {
      const png = draw(picture, density);
      bytes += png.length;
      writeFileSync(`${icons}/${folder}${file}${suffix}.png`, png);
      left.delete(`${folder}${file}${suffix}.png`);
    }
    entries[group].push(`${name}: () => require('./${folder}${file}.png'),`);
  }
}

// These go to their own folder at a single density, outside the catalogue, the byte count and the
// clean-up.
for (const [name, picture] of Object.entries(app)) {
  writeFileSync(path(`../../src/assets/app/${name}.png`), draw(picture, 1));
}

for (const file of left) rmSync(`${icons}/${file}`);

// Escaped backticks, dollar signs and backslashes in this template come out as plain TypeScript,
// while the unescaped placeholders for `entries` are filled in now.
writeFileSync(
  `${icons}/index.ts`,
  `// Written by scripts/icons/draw.mjs: change the artwork there.
import { type ImageSourcePropType, type ImageURISource, PixelRatio } from 'react-native';

const density = Math.min(Math.ceil(PixelRatio.get()), 3);

/**
 * On phones the system picks the file that suits the screen. The browser is only given the address of the
 * coarsest; the finer ones lie beside it.
 */
function sharp(picture: number | ImageURISource): ImageSourcePropType {
  if (typeof picture === 'number' || density === 1) return picture;
  return { ...picture, uri: picture.uri?.replace(/\\.png$/, \`@\${density}x.png\`) };
}

/** The first page needs three of the pictures: each is looked up when it is used. */
function catalogue<Name extends string>(table: Record<Name, () => number | ImageURISource>) {
  const pictures = {} as { readonly [name in Name]: ImageSourcePropType };
  for (const name in table) {
    let picture: ImageSourcePropType | undefined;
    Object.defineProperty(pictures, name, {
      enumerable: true,
      get() {
        picture ??= sharp(table[name]());
        return picture;
      },
    });
  }
  return pictures;
}

const flag = catalogue({
  ${entries.flags.join('\n  ')}
});

/** Every picture of the app by its name; \`flag\` holds the flags by country. */
export const ImageCatalog = Object.assign(
  catalogue({
    ${entries.pictures.join('\n    ')}
  }),
  { flag },
);

export type ImageName = Exclude<keyof typeof ImageCatalog, 'flag'>;
export type FlagName = keyof typeof flag;
`,
);
console.log(
  `${entries.pictures.length} pictures, ${entries.flags.length} flags, ${Math.round(bytes / 1024)} KB`,
);
