/*
 * Turns raw pixels into a complete PNG file, held in one buffer. The encoder counts the colours,
 * builds a palette of at most 256, maps each pixel to a palette index, packs the indexes into rows
 * of bits and compresses those. A small helper frames each section with its length, type and
 * checksum. The sections follow the order that PNG requires: header, palette, transparency, image
 * data, end.
 */
import { crc32, deflateSync } from 'node:zlib';

function chunk(type, data) {
  const body = Buffer.concat([Buffer.from(type), data]);
  const frame = Buffer.alloc(body.length + 8);
  frame.writeUInt32BE(data.length, 0);
  body.copy(frame, 4);
  // The checksum covers the type and the data, but not the length in front of them.
  frame.writeUInt32BE(crc32(body) >>> 0, body.length + 4);
  return frame;
}

/**
 * Encodes premultiplied RGBA pixels as an indexed PNG, about a quarter of the size of a true-colour one. Beyond
 * 256 colours, the rarest (anti-aliased edges) are replaced by the nearest palette entry.
 */
export function encodePng(width, height, rgba) {
  // The slice copies the bytes to offset 0, because a Uint32Array can't start at an offset that
  // isn't a multiple of 4.
  const pixels = new Uint32Array(rgba.buffer.slice(rgba.byteOffset, rgba.byteOffset + rgba.length));
  const counts = new Map();
  for (const pixel of pixels) counts.set(pixel, (counts.get(pixel) ?? 0) + 1);
  const byFrequency = [...counts.keys()].sort((a, b) => counts.get(b) - counts.get(a) || a - b);

  const channels = (pixel) => [pixel & 255, (pixel >>> 8) & 255, (pixel >>> 16) & 255, pixel >>> 24];
  const distance = (a, b) => a.reduce((sum, channel, i) => sum + (channel - b[i]) ** 2, 0);
  // Colours with transparency first: the tRNS chunk can then be shorter.
  const palette = byFrequency.slice(0, 256).sort((a, b) => (a >>> 24) - (b >>> 24));
  const paletteChannels = palette.map(channels);
  const index = new Map(palette.map((pixel, i) => [pixel, i]));
  for (const pixel of byFrequency.slice(256)) {
    const own = channels(pixel);
    const distances = paletteChannels.map((other) => distance(own, other));
    index.set(pixel, distances.indexOf(Math.min(...distances)));
  }

  const depth = palette.length <= 2 ? 1 : palette.length <= 4 ? 2 : palette.length <= 16 ? 4 : 8;
  // Each row starts with a filter byte, which stays 0 for "no filter".
  const stride = 1 + Math.ceil((width * depth) / 8);
  const rows = Buffer.alloc(stride * height);
  pixels.forEach((pixel, i) => {
    const x = i % width;
    const at = stride * Math.floor(i / width) + 1 + Math.floor((x * depth) / 8);
    // The leftmost pixel takes the highest bits: at depth 2, pixel 1 is shifted by 8 - 2 - 2 = 4.
    rows[at] |= index.get(pixel) << (8 - depth - ((x * depth) % 8));
  });

  const header = Buffer.alloc(13);
  header.writeUInt32BE(width, 0);
  header.writeUInt32BE(height, 4);
  header.set([depth, 3], 8);
  // PNG wants colours that aren't premultiplied: 64 at alpha 128 becomes 128.
  const colours = paletteChannels.flatMap(([r, g, b, a]) =>
    [r, g, b].map((channel) => (a ? Math.min(255, Math.round((channel * 255) / a)) : 0)),
  );
  const transparency = paletteChannels.map(([, , , a]) => a).filter((a) => a < 255);
  return Buffer.concat([
    Buffer.from([137, 80, 78, 71, 13, 10, 26, 10]),
    chunk('IHDR', header),
    chunk('PLTE', Buffer.from(colours)),
    ...(transparency.length ? [chunk('tRNS', Buffer.from(transparency))] : []),
    chunk('IDAT', deflateSync(rows, { level: 9, memLevel: 9 })),
    chunk('IEND', Buffer.alloc(0)),
  ]);
}
