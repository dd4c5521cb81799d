// Cuts a font of signs down to a few of them. It keeps what shows one sign at a time: outlines, widths, and which sign a code stands for.

/** A TrueType font with the signs of these codes alone. */
export function cutFont(font, codes) {
  const tables = tablesOf(font);
  const signs = signsOf(tables.cmap);
  const kept = [...codes].sort((a, b) => a - b);
  const glyphs = [0, ...kept.map(signs)];

  const outlines = glyphs.map((glyph) => outlineOf(tables, glyph));
  let end = 0;
  const offsets = [0, ...outlines.map(({ length }) => (end += length))];
  const head = Buffer.from(tables.head);
  head.writeUInt32BE(0, 8); // the sum of the whole, which is known last
  head.writeInt16BE(1, 50); // places of outlines are 32 bits long
  const hhea = Buffer.from(tables.hhea);
  hhea.writeUInt16BE(glyphs.length, 34);
  const maxp = Buffer.from(tables.maxp);
  maxp.writeUInt16BE(glyphs.length, 4);
  const post = Buffer.from(tables.post.subarray(0, 32));
  post.writeUInt32BE(0x30000, 0); // without names
  const groups = kept.flatMap((code, i) => [code, code, i + 1]);
  return fontOf({
    'OS/2': tables['OS/2'],
    // One table, which could hold all of Unicode: signs have codes far behind those of letters.
    cmap: Buffer.concat([shorts(0, 1, 3, 10), longs(12), shorts(12, 0), longs(16 + 4 * groups.length, 0, kept.length, ...groups)]),
    glyf: Buffer.concat(outlines),
    head,
    hhea,
    hmtx: Buffer.concat(glyphs.map((glyph) => widthOf(tables, glyph))),
    loca: longs(...offsets),
    maxp,
    name: tables.name,
    post,
  });
}

const shorts = (...numbers) => Buffer.from(numbers.flatMap((n) => [n >> 8, n & 255]));
const longs = (...numbers) => Buffer.from(Uint32Array.from(numbers).buffer).swap32();

function tablesOf(font) {
  const rows = Array.from({ length: font.readUInt16BE(4) }, (_, i) => font.subarray(12 + 16 * i, 28 + 16 * i));
  return Object.fromEntries(
    rows.map((row) => {
      const [at, length] = [row.readUInt32BE(8), row.readUInt32BE(12)];
      return [row.toString('latin1', 0, 4), font.subarray(at, at + length)];
    }),
  );
}

/** Finds the glyph of a code in the table that knows all of Unicode. */
function signsOf(cmap) {
  const places = Array.from({ length: cmap.readUInt16BE(2) }, (_, i) => cmap.readUInt32BE(8 + 8 * i));
  const at = places.find((place) => cmap.readUInt16BE(place) === 12);
  const groups = Array.from({ length: cmap.readUInt32BE(at + 12) }, (_, i) =>
    [0, 4, 8].map((part) => cmap.readUInt32BE(at + 16 + 12 * i + part)),
  );
  return (code) => {
    const [first, , glyph] = groups.find(([from, to]) => code >= from && code <= to) ?? [];
    if (first === undefined) throw new Error(`The font has no sign for ${code.toString(16)}`);
    return glyph + code - first;
  };
}

function outlineOf({ head, loca, glyf }, glyph) {
  const place = (i) => (head.readInt16BE(50) ? loca.readUInt32BE(4 * i) : 2 * loca.readUInt16BE(2 * i));
  const outline = glyf.subarray(place(glyph), place(glyph + 1));
  if (outline.length && outline.readInt16BE(0) < 0) throw new Error(`Glyph ${glyph} is made of others, which would be missing`);
  return Buffer.concat([outline, Buffer.alloc(-outline.length & 3)]);
}

/** Its width and its left edge. The last glyphs of a font may share one width. */
function widthOf({ hhea, hmtx }, glyph) {
  const own = hhea.readUInt16BE(34);
  if (glyph < own) return hmtx.subarray(4 * glyph, 4 * glyph + 4);
  const edge = 4 * own + 2 * (glyph - own);
  return Buffer.concat([hmtx.subarray(4 * own - 4, 4 * own - 2), hmtx.subarray(edge, edge + 2)]);
}

function fontOf(tables) {
  const names = Object.keys(tables); // in the order of their names
  const power = 2 ** Math.floor(Math.log2(names.length));
  const header = [longs(0x10000), shorts(names.length, 16 * power, Math.log2(power), 16 * (names.length - power))];
  const bodies = [];
  let at = 12 + 16 * names.length;
  for (const name of names) {
    const body = Buffer.concat([tables[name], Buffer.alloc(-tables[name].length & 3)]);
    header.push(Buffer.from(name, 'latin1'), longs(sumOf(body), at, tables[name].length));
    bodies.push(body);
    at += body.length;
  }
  const font = Buffer.concat([...header, ...bodies]);
  const head = font.readUInt32BE(12 + 16 * names.indexOf('head') + 8);
  font.writeUInt32BE((0xb1b0afba - sumOf(font)) >>> 0, head + 8);
  return font;
}

function sumOf(data) {
  let sum = 0;
  for (let at = 0; at < data.length; at += 4) sum = (sum + data.readUInt32BE(at)) >>> 0;
  return sum;
}
