import { AlphaType, ColorType, type SkImage, Skia } from '@shopify/react-native-skia';
import { channels } from '@/kit/canvas/brush';
import { COLUMNS } from './bottles';
import { ALL, landIn, type Sand, sandFrom } from './grains';
import { SANDS } from './sands';
import type { Bottle, Table } from './table';

const COLOURS = SANDS.map(([, colour]) => channels(colour));

/** Which sand lies where, as a picture: a pixel for each cell. */
type Tones = { sand: Sand; bytes: Uint8Array; image?: SkImage };

/** Below the cells, after a free line, two lines say how high the sand lies, smoothly: whole cells, and what is more. */
const ROWS = COLUMNS + 3;

function writeTops(bytes: Uint8Array, { tops }: Sand) {
  'worklet';
  for (let column = 0; column < COLUMNS; column++) {
    const [one, two] = [Math.max(0, column - 1), Math.max(0, column - 2)];
    const [next, last] = [Math.min(COLUMNS - 1, column + 1), Math.min(COLUMNS - 1, column + 2)];
    const high = 0.3 * tops[column] + 0.22 * (tops[one] + tops[next]) + 0.13 * (tops[two] + tops[last]);
    const whole = Math.floor(high);
    for (let line = COLUMNS + 1; line < ROWS; line++) {
      const to = 4 * (line * COLUMNS + column);
      bytes[to] = whole;
      bytes[to + 1] = 255 * (high - whole);
      bytes[to + 3] = 255;
    }
  }
}

/** What the drawing thread has made of the world: of the bottle on the table, and of those on the sill. */
/** `far` is the same seen from afar, where single cells run together. */
export type Shelved = { bottle: Bottle; image: SkImage; far: SkImage; land: ReturnType<typeof landIn> };
export type Sheets = { tones?: Tones; shelf: Shelved[] };
export type TableWorld = Table & { sheets: Sheets };
export const newSheets = (): Sheets => ({ tones: undefined, shelf: [] });

export function freeSheets({ sheets }: TableWorld) {
  'worklet';
  sheets.tones?.image?.dispose();
  sheets.tones = undefined;
  for (const { image, far } of sheets.shelf) {
    image.dispose();
    far.dispose();
  }
  sheets.shelf = [];
}

function write(bytes: Uint8Array, { cells }: Sand, at: number) {
  'worklet';
  const tone = cells[at];
  const column = Math.floor(at / COLUMNS);
  const to = 4 * ((COLUMNS - 1 - (at - column * COLUMNS)) * COLUMNS + column);
  if (tone === 0) {
    bytes[to] = 0;
    bytes[to + 1] = 0;
    bytes[to + 2] = 0;
    bytes[to + 3] = 0;
    return;
  }
  const colour = COLOURS[tone - 1];
  bytes[to] = colour[0];
  bytes[to + 1] = colour[1];
  bytes[to + 2] = colour[2];
  bytes[to + 3] = 255;
}

const imageOf = (bytes: Uint8Array, width: number, height: number) => {
  'worklet';
  const format = { width, height, colorType: ColorType.RGBA_8888, alphaType: AlphaType.Premul };
  return Skia.Image.MakeImage(format, Skia.Data.fromBytes(bytes), 4 * width) as SkImage;
};

function writeAll(bytes: Uint8Array, sand: Sand) {
  'worklet';
  for (let at = 0; at < sand.cells.length; at++) if (sand.cells[at]) write(bytes, sand, at);
  writeTops(bytes, sand);
}

/** Only what has changed is written anew. */
export function tonesOf({ sand, sheets }: TableWorld) {
  'worklet';
  let { tones } = sheets;
  if (tones?.sand !== sand || sand.changed.length > ALL) {
    tones?.image?.dispose();
    tones = { sand, bytes: new Uint8Array(4 * COLUMNS * ROWS), image: undefined };
    sheets.tones = tones;
    writeAll(tones.bytes, sand);
  } else if (sand.changed.length) {
    for (const at of sand.changed) write(tones.bytes, sand, at);
    writeTops(tones.bytes, sand);
    tones.image?.dispose();
    tones.image = undefined;
  }
  sand.changed = [];
  tones.image ??= imageOf(tones.bytes, COLUMNS, ROWS);
  return tones.image;
}

/** So many pixels for each cell, from afar. */
export const FAR = 0.5;
const SIDE = Math.floor(COLUMNS * FAR);

/** Four cells become one, whose colours are as strong as there is sand in them. */
function farOf(bytes: Uint8Array) {
  'worklet';
  const far = new Uint8Array(4 * SIDE * SIDE);
  for (let row = 0; row < SIDE; row++)
    for (let column = 0; column < SIDE; column++) {
      const from = 8 * (row * COLUMNS + column);
      const below = from + 4 * COLUMNS;
      const to = 4 * (row * SIDE + column);
      for (let k = 0; k < 4; k++) far[to + k] = (bytes[from + k] + bytes[from + 4 + k] + bytes[below + k] + bytes[below + 4 + k]) / 4;
    }
  return imageOf(far, SIDE, SIDE);
}

export function tonesOn({ sheets }: TableWorld, bottle: Bottle) {
  'worklet';
  const there = sheets.shelf.find((one) => one.bottle.sand === bottle.sand && one.bottle.shape === bottle.shape);
  if (there) return there;
  const bytes = new Uint8Array(4 * COLUMNS * ROWS);
  const sand = sandFrom(bottle.sand, bottle.shape);
  writeAll(bytes, sand);
  const image = imageOf(bytes, COLUMNS, ROWS);
  const fresh = { bottle, image, far: farOf(bytes), land: landIn(sand) };
  sheets.shelf.push(fresh);
  return fresh;
}
