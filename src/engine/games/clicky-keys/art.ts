import { BlendMode, ClipOp, type SkHostRect, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, fill, line, mottle, newPaint, shape } from '@/kit/canvas/brush';
import type { Dots } from '@/kit/canvas/dots';
import { loadImage } from '@/kit/canvas/paint';
import { newSoft, type Soft } from '@/kit/canvas/soft';
import { paintStill, type Still, stillOf } from '@/kit/canvas/still';
import { drawWindowLight } from '@/kit/canvas/windowLight';
import type { Looks } from '../../shared/stage/useToy';
import { BACK, CAPS, COLUMNS, DEPTH, DOWN, KEYS, RIM } from './keys';
import type { KeyPlace } from './places';
import { CAP_PARTS, CASE, FOOT, HEAD, type Part, SHARPNESS, SMALL_PARTS } from './sheet';
import { TYPE, TYPE_CELL, TYPE_COLUMNS } from './type';

const ROOM = {
  light: { far: '#F2BDBE', near: '#DE9A9D', deep: '#A8626E', lamp: '#FFF1E6', shine: 0.5 },
  dark: { far: '#43272F', near: '#33202A', deep: '#150C14', lamp: '#F5B79A', shine: 0.2 },
};
const SHADOW = '#5A2A3C';

export type Piece = { source: SkHostRect; midX: number; midY: number };
export type KeysArt = {
  room: Still;
  shades: Still;
  sheet: Still;
  /** Around the sheet, on the wall behind it. */
  dark: Soft;
  /** In the well, and under what hangs over the keys. */
  deep: Soft;
  /** On what is wanted. */
  glow: Soft;
  /** A knob's ridges, and what paper loses of its light where it bends. */
  ridge: SkPaint;
  fold: SkPaint;
  case: Still;
  parts: SkImage;
  caps: Piece[][];
  small: Record<keyof typeof SMALL_PARTS, Piece>;
  keys: Dots;
  letters: SkImage;
  type: Dots;
  cells: SkHostRect[];
  over: SkPaint;
};

const pieceOf = ({ x, y, width, height, midX, midY }: Part): Piece => ({
  source: Skia.XYWHRect(x * SHARPNESS, y * SHARPNESS, width * SHARPNESS, height * SHARPNESS),
  midX: midX * SHARPNESS,
  midY: midY * SHARPNESS,
});

/** Lines that a sheet has, if a hand has set them wide. */
const LINES = 15;

function paintRoom(place: KeyPlace, dark: boolean) {
  const { width, height, left, back, unit, post, slot } = place;
  const ink = ROOM[dark ? 'dark' : 'light'];
  const shade = dark ? '#0B0509' : SHADOW;
  const round = (x: number, y: number, wide: number, high: number, corner = 0.2) =>
    Skia.RRectXY(Skia.XYWHRect(x, y, wide * unit, high * unit), corner * unit, corner * unit);
  return paintStill(
    [0, 0, width, height],
    (canvas) => {
      canvas.drawPaint(across([0, 0], [0.3 * width, height], [[0, ink.far], [0.6, ink.near], [1, ink.near]])); // biome-ignore format: a table
      drawWindowLight(canvas, place, 0.1, ink.lamp, dark ? 0.07 : 0.4);
      canvas.drawPaint(around([0.1 * width, 0.12 * height], 0.8 * height, [[0, ink.lamp, ink.shine], [0.5, ink.lamp, 0.3 * ink.shine], [1, ink.lamp, 0]])); // biome-ignore format: a table
      canvas.drawPaint(around([0.25 * width, 0.35 * height], 0.95 * height, [[0.45, ink.deep, 0], [1, ink.deep, dark ? 0.7 : 0.42]])); // biome-ignore format: a table
      // the slot for letters: a lip that catches the light below, and the dark between
      const slit = [left - 0.02 * unit, post - 0.07 * unit] as const;
      canvas.drawRRect(round(slit[0] - 0.07 * unit, slit[1] - 0.07 * unit, COLUMNS + 0.18, 0.28, 0.14), across([0, slit[1]], [0, slit[1] + 0.2 * unit], [[0, ink.deep, 0.55], [1, ink.far, dark ? 0.5 : 0.9]])); // biome-ignore format: a table
      canvas.drawRRect(round(...slit, COLUMNS + 0.04, 0.14, 0.07), fill(dark ? '#0A0508' : '#5B2C3A'));
      // the shadow of the case: long and soft to the lower right, short and dark beneath it
      const tall = (DEPTH + BACK + RIM) * DOWN;
      const from = [left - RIM * unit, back - BACK * DOWN * unit] as const;
      canvas.drawRRect(round(from[0] + 0.26 * unit, from[1] + 0.42 * unit, COLUMNS + 2 * RIM, tall), fill(shade, 0.34, 0.26 * unit));
      canvas.drawRRect(round(from[0] + 0.08 * unit, from[1] + 0.25 * unit, COLUMNS + 2 * RIM, tall), fill(shade, 0.5, 0.07 * unit));
      canvas.drawRRect(round(left, slot + 0.1 * unit, COLUMNS + 0.3, 0.5), fill(shade, 0.4, 0.12 * unit));
      const arm = shape('M0 0 C 0.12 -0.3 0.12 -0.86 -0.38 -0.84', unit);
      canvas.translate(left + 5.12 * unit, slot + 0.2 * unit);
      canvas.drawPath(arm, line(dark ? '#8A6130' : '#B98438', 0.075 * unit));
      canvas.drawPath(arm, line('#F6D58B', 0.02 * unit, 0.8));
    },
    2,
  );
}

/** What keys at rest keep the light from, in the well between them. */
const paintShades = ({ left, back, unit }: KeyPlace) =>
  paintStill(
    [left - 0.3 * unit, back - 0.3 * unit, (COLUMNS + 0.7) * unit, (DEPTH * DOWN + 0.7) * unit],
    (canvas) => {
      for (const { cap, x, z } of KEYS) {
        const { wide, deep } = CAPS[cap];
        const box = Skia.XYWHRect(
          left + (x - wide / 2 + 0.07) * unit,
          back + (z - deep / 2 + 0.04) * DOWN * unit,
          (wide - 0.03) * unit,
          deep * DOWN * unit,
        );
        canvas.drawRRect(Skia.RRectXY(box, 0.12 * unit, 0.12 * unit), fill('#39345E', 0.52, 0.055 * unit));
      }
    },
    2,
  );

function paintSheet({ sheet: { width, line: high } }: KeyPlace) {
  const tall = (HEAD + FOOT + LINES) * high;
  return paintStill(
    [0, 0, width, tall],
    (canvas) => {
      const paper = Skia.RRectXY(Skia.XYWHRect(0, 0, width, tall + 20), 3, 3);
      canvas.drawRRect(paper, across([0, 0], [width, 0.6 * tall], [[0, '#FFFEFA'], [0.5, '#FBF6EE'], [1, '#F0E7DF']])); // biome-ignore format: a table
      canvas.clipRRect(paper, ClipOp.Intersect, true);
      canvas.drawPaint(mottle('#B89E92', [3, 1.2], 0.1, 4));
      canvas.drawPaint(mottle('#B89E92', [60, 40], 0.08, 8));
      canvas.drawRRect(paper, line('#FFFFFF', 1.2, 0.9));
      canvas.drawLine(width - 0.4, 2, width - 0.4, tall, line('#B9A29B', 0.8, 0.6));
    },
    2.5,
  );
}

const COPIES = 2;

export async function paintKeys(place: KeyPlace, { dark }: Looks): Promise<KeysArt> {
  const [parts, base, letters] = await Promise.all(
    (['clicky-keys', 'clicky-keys-case', 'clicky-keys-type'] as const).map((name) => loadImage(artPictures[name])),
  );
  const { unit, left, back } = place;
  const most = COPIES * 260;
  const shades = (count: number) => Array.from({ length: count }, () => Float32Array.of(1, 1, 1, 1));
  const places = (count: number) => Array.from({ length: count }, () => Skia.RSXform(1, 0, 0, 0));
  const caps = CAP_PARTS.map((row) => row.map(pieceOf));
  return {
    room: paintRoom(place, dark),
    shades: paintShades(place),
    sheet: paintSheet(place),
    dark: newSoft(dark ? '#0B0509' : SHADOW, 60),
    deep: newSoft('#2C2850', 60),
    glow: newSoft('#FFF3C9', 60, BlendMode.Screen),
    ridge: line('#1D6A55', 0.035 * unit, 0.5),
    fold: fill('#8A6A6E'),
    case: stillOf(base, [left + CASE.x * unit, back + CASE.y * unit, CASE.width * unit, CASE.height * unit]),
    parts,
    caps,
    small: { stem: pieceOf(SMALL_PARTS.stem), ball: pieceOf(SMALL_PARTS.ball), bell: pieceOf(SMALL_PARTS.bell) },
    keys: {
      image: parts,
      sprites: KEYS.map(({ cap }) => caps[0][cap].source),
      places: places(KEYS.length),
      shades: shades(KEYS.length),
      paint: newPaint(),
    },
    letters,
    type: { image: letters, sprites: [], places: places(most), shades: shades(most), paint: newPaint() },
    cells: Array.from(TYPE, (_, n) =>
      Skia.XYWHRect(
        (n % TYPE_COLUMNS) * TYPE_CELL.width,
        Math.floor(n / TYPE_COLUMNS) * TYPE_CELL.height,
        TYPE_CELL.width,
        TYPE_CELL.height,
      ),
    ),
    over: newPaint(),
  };
}

export function freeKeys({ room, shades, sheet, dark, deep, glow, case: base, parts, letters }: KeysArt) {
  'worklet';
  for (const image of [
    room.image,
    shades.image,
    sheet.image,
    dark.spot.image,
    deep.spot.image,
    glow.spot.image,
    base.image,
    parts,
    letters,
  ])
    image.dispose();
}
