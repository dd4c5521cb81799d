import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  TileMode,
} from '@shopify/react-native-skia';
import { fill, line, newPaint, stroke } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { type Rand, randRange, rng } from '@/kit/numbers/random';
import { CELL } from './board';

/** The pattern of the honeycomb repeats after so many cells across, and twice as many rows down. */
const CELLS = 4;
const ROWS = 4;
export const TILE_WIDE = CELLS * CELL;
export const TILE_HIGH = ROWS * CELL * Math.sqrt(0.75);

export type Dust = {
  /** Filings that come up for any magnet, for a near one, and only right below it: each with how far it reaches beside the pen. */
  layers: { paint: SkPaint; reach: number }[];
  hairs: SkPaint[];
  tiles: SkImage[];
};

const INKS = {
  light: { deep: '#3B3541', mid: '#554E5B', pale: '#7A7281', glint: '#B3ABB8' },
  dark: { deep: '#17151D', mid: '#2A2731', pale: '#47424F', glint: '#7F7887' },
};

/** The walls between the cells of one tile. */
export function combPath(): SkPath {
  const comb = Skia.PathBuilder.Make();
  const side = CELL / Math.sqrt(3);
  for (let row = 0; row < ROWS; row++) {
    for (let col = 0; col < CELLS; col++) {
      const [x, y] = [(col + (row % 2) / 2) * CELL, row * CELL * Math.sqrt(0.75)];
      comb.moveTo(x, y - side);
      comb.lineTo(x + CELL / 2, y - side / 2);
      comb.lineTo(x + CELL / 2, y + side / 2);
      comb.lineTo(x, y + side);
    }
  }
  return comb.detach();
}

/** Splinters of iron, strewn over a tile. Those at an edge lie at the other side too. */
function strew(canvas: SkCanvas, random: Rand, count: number, inks: readonly string[], long: number, wide: number) {
  for (const ink of inks) {
    const some = Skia.PathBuilder.Make();
    for (let n = 0; n < count / inks.length; n++) {
      const [x, y] = [random() * TILE_WIDE, random() * TILE_HIGH];
      const [angle, reach] = [random() * Math.PI, randRange(random, 0.4, 1) * long];
      for (const left of x < 3 ? [x, x + TILE_WIDE] : x > TILE_WIDE - 3 ? [x, x - TILE_WIDE] : [x]) {
        for (const top of y > TILE_HIGH - 3 ? [y, y - TILE_HIGH] : [y]) {
          some.moveTo(left, top);
          some.lineTo(left + reach * Math.cos(angle), top + reach * Math.sin(angle));
        }
      }
    }
    const path = some.detach();
    canvas.drawPath(path, line(ink, wide));
    path.dispose();
  }
}

/** Iron dust as it lies behind the honeycomb: lines take from it what they need, so that it has its grain and its walls everywhere. */
export function newDust(detail: number, dark: boolean): Dust {
  const { deep, mid, pale, glint } = INKS[dark ? 'dark' : 'light'];
  const [columns, rows] = [Math.round(TILE_WIDE * detail), Math.round(TILE_HIGH * detail)];
  const random = rng(41);
  const comb = combPath();
  const wall = line('#000000', 1.1, 0.62);
  wall.setBlendMode(BlendMode.DstOut);
  const tile = (draw: (canvas: SkCanvas) => void) =>
    paintImage(columns, rows, (canvas) => {
      canvas.scale(columns / TILE_WIDE, rows / TILE_HIGH);
      draw(canvas);
      for (const [left, top] of [
        [0, 0],
        [-TILE_WIDE, 0],
        [0, TILE_HIGH],
      ]) {
        canvas.save();
        canvas.translate(left, top);
        canvas.drawPath(comb, wall);
        canvas.restore();
      }
    });
  const tiles = [
    tile((canvas) => strew(canvas, random, 340, [pale, mid], 2.1, 0.8)),
    tile((canvas) => strew(canvas, random, 1600, [pale, mid, deep, mid], 2.4, 0.9)),
    tile((canvas) => {
      canvas.drawPaint(fill(mid));
      strew(canvas, random, 980, [deep, pale, mid, deep], 2.4, 0.7);
      strew(canvas, random, 106, [glint], 1.2, 0.42);
    }),
  ];
  return { ...inked(tiles, FilterMode.Linear), hairs: [deep, mid, pale].map((ink) => fill(ink)), tiles };
}

/** How far each layer reaches beside the pen, the sparse one the furthest. */
const REACHES = [2.3, 0.9, -0.9];

const inked = (tiles: readonly SkImage[], filter: FilterMode) => ({
  layers: tiles.map((tile, n) => {
    const paint = newPaint();
    const place = Skia.Matrix().scale(TILE_WIDE / tile.width(), TILE_HIGH / tile.height());
    paint.setShader(tile.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, filter, MipmapMode.None, place));
    return { paint: stroke(paint, 1), reach: REACHES[n] };
  }),
});

/** The same dust for a picture in which a pixel is about one of the dust: without a graphics card that is three times as quick. */
export const plainly = (dust: Dust): Dust => ({ ...dust, ...inked(dust.tiles, FilterMode.Nearest) });

export function freeDust({ tiles }: Dust) {
  'worklet';
  for (const tile of tiles) tile.dispose();
}

/** Pulls up the dust along a path, with half the width of the magnet. */
export function drawAlong(canvas: SkCanvas, path: SkPath, half: number, { layers }: Dust) {
  'worklet';
  for (const { paint, reach } of layers) {
    if (half + reach <= 0.2) continue;
    paint.setStrokeWidth(2 * (half + reach));
    canvas.drawPath(path, paint);
  }
}

/** A line of places with their half widths, x, y and half one after another. Where the width differs by no more than `same`, it is one path. */
export function drawLine(canvas: SkCanvas, points: readonly number[], dust: Dust, same = 0.3) {
  'worklet';
  for (let i = 0; i < points.length; ) {
    const half = points[i + 2];
    const some = Skia.PathBuilder.Make();
    some.moveTo(points[i], points[i + 1]);
    if (i + 3 >= points.length) some.lineTo(points[i] + 0.01, points[i + 1]);
    for (i += 3; i < points.length; i += 3) {
      some.lineTo(points[i], points[i + 1]);
      if (Math.abs(points[i + 2] - half) > same) break;
    }
    const path = some.detach();
    drawAlong(canvas, path, half, dust);
    path.dispose();
    some.dispose();
    if (i + 3 >= points.length) return;
  }
}

/** Hairs of filings, thick at their root. Each shade has its share, the pale ones on top. */
export function drawHairs(canvas: SkCanvas, hairs: readonly number[], { hairs: paints }: Dust) {
  'worklet';
  const shades = paints.length;
  for (let shade = 0; shade < shades; shade++) {
    const some = Skia.PathBuilder.Make();
    for (let i = 4 * shade; i < hairs.length; i += 4 * shades) {
      const [x, y, tipX, tipY] = [hairs[i], hairs[i + 1], hairs[i + 2], hairs[i + 3]];
      const [dx, dy] = [(tipX - x) * 0.075, (tipY - y) * 0.075];
      some.moveTo(x - dy, y + dx);
      some.quadTo((x + tipX) / 2 - 2.2 * dy, (y + tipY) / 2 + 2.2 * dx, tipX, tipY);
      some.quadTo((x + tipX) / 2 + 0.4 * dy, (y + tipY) / 2 - 0.4 * dx, x + dy, y - dx);
      some.close();
    }
    const path = some.detach();
    canvas.drawPath(path, paints[shade]);
    path.dispose();
    some.dispose();
  }
}
