import {
  BlendMode,
  FilterMode,
  MipmapMode,
  type SkCanvas,
  type SkImage,
  Skia,
  type SkPaint,
  type SkPath,
  type SkRect,
} from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { across, around, fill, line, newPaint } from '@/kit/canvas/brush';
import { drawFlame, FIRE, type FlamePlace, GHOST } from '@/kit/canvas/flame';
import { drawLight, softLight } from '@/kit/canvas/light';
import { loadImage } from '@/kit/canvas/paint';
import { drawStamp, drawStill, paintStill, type Still } from '@/kit/canvas/still';
import type { PlayArea } from '@/kit/frame/area';
import { grainPaint } from '../landscapes/grainPaint';
import { type CandleGeometry, candleGeometry, flick, ROOM, WAXES, type Wax } from './geometry';
import { CANDLE, FOOT, HEAD, type Part, TABLE, TALL, WALL } from './pictures';

const DARKNESS = '#020203';

/** What the scene is drawn with, made once for each size. */
export type CandleArt = {
  room: Still;
  candles: SkImage;
  /** Of the candle, its top and what is below it. */
  head: SkRect;
  body: SkRect;
  wick: SkPath;
  flame: FlamePlace;
  ghost: FlamePlace;
};

/** Pixels a point are enough for a dim room. */
const SOFT = 1.5;

export async function paintCandle({ width, height }: PlayArea, pixelRatio: number): Promise<CandleArt> {
  const [wall, table, candles] = await Promise.all(
    (['candle-wall', 'candle-table', 'candle-wax'] as const).map((name) => loadImage(artPictures[name])),
  );
  const g = candleGeometry(width, height);
  const room = paintStill(
    [0, 0, width, height],
    (canvas) => paintRoom(canvas, g, { width, height }, wall, table),
    Math.min(SOFT, pixelRatio),
  );
  wall.dispose();
  table.dispose();
  return { room, candles, ...placeCandle(g), ...placeFlames(g) };
}

export function freeCandle({ room, candles }: CandleArt) {
  'worklet';
  room.image.dispose();
  candles.dispose();
}

function drawPart(canvas: SkCanvas, image: SkImage, { left, top, width, height }: Part, x: number, y: number, unit: number) {
  const place = Skia.XYWHRect(x + left * unit, y + top * unit, width * unit, height * unit);
  canvas.drawImageRectOptions(
    image,
    Skia.XYWHRect(0, 0, image.width(), image.height()),
    place,
    FilterMode.Linear,
    MipmapMode.None,
    newPaint(),
  );
}

/** Wall and table as the flame lights them. They melt into the frame above and below. */
function paintRoom(canvas: SkCanvas, g: CandleGeometry, { width, height }: PlayArea, wall: SkImage, table: SkImage) {
  canvas.drawColor(Skia.Color(ROOM));
  drawPart(canvas, wall, WALL, g.cx, g.glowY, g.fh);
  const far = g.bottom - FOOT * g.cw;
  canvas.drawRect(Skia.XYWHRect(0, far, width, height - far), fill(ROOM));
  drawPart(canvas, table, TABLE, g.cx, far, g.cw);
  canvas.drawPaint(grainPaint(0.025));
  const melt = (from: number, to: number) => {
    const box = Skia.XYWHRect(0, Math.min(from, to), width, Math.abs(to - from));
    canvas.drawRect(
      box,
      across(
        [0, from],
        [0, to],
        [
          [0, ROOM],
          [1, ROOM, 0],
        ],
      ),
    );
  };
  melt(0, Math.min(120, 0.16 * height));
  melt(height, height - 0.09 * height);
}

const EDGE = 48;

const CELL = CANDLE.width * CANDLE.detail;
const CUT = (HEAD - CANDLE.top) * CANDLE.detail;

/** The candle is drawn as tall as it has to be, but its rim keeps its shape. */
function placeCandle({ cx, cw, ch, top }: CandleGeometry) {
  const [left, width] = [cx + CANDLE.left * cw, CANDLE.width * cw];
  const cut = top + HEAD * cw;
  const stretch = (ch - HEAD * cw) / (TALL - HEAD);
  return {
    head: Skia.XYWHRect(left, top + CANDLE.top * cw, width, (HEAD - CANDLE.top) * cw),
    body: Skia.XYWHRect(left, cut, width, (CANDLE.top + CANDLE.height - HEAD) * stretch),
  };
}

function placeFlames({ cx, top, ry, fh, fw, flameBase }: CandleGeometry) {
  const wick = Skia.PathBuilder.Make();
  wick.moveTo(cx - 1, top + 0.15 * ry).quadTo(cx - 1, top - 0.08 * fh, cx + 3, top - 0.16 * fh);
  const flame = { x: cx, y: flameBase, width: fw, height: fh, box: Skia.XYWHRect(cx - 2 * fw, flameBase - 1.25 * fh, 4 * fw, 1.35 * fh) };
  const box = Skia.XYWHRect(cx - 1.6 * fw, flameBase - 1.2 * fh, 3.2 * fw, 1.25 * fh);
  const ghost = { x: cx, y: flameBase - 0.05 * fh, width: 1.15 * fw, height: 1.08 * fh, box };
  return { wick: wick.detach(), flame, ghost };
}

/** Two parts of a picture meet without a seam only if neither has a soft edge. */
function hard(blend?: BlendMode) {
  const paint = newPaint(blend);
  paint.setAntiAlias(false);
  return paint;
}

const DARK = fill(ROOM);
const PLAIN = hard();
const LIT = newPaint();
const SHINE = hard(BlendMode.Plus);
const WICK = line('#2A1A12', 2.4);
const EMBER = softLight('#FF6A2A', [
  [0, '#FFB070'],
  [0.45, '#FF6A2A'],
  [1, '#FF6A2A', 0],
]);
/** What the flame gives to the air, around (0, 0) with a radius of 1. It is so large that a gradient would cost more than all the rest. */
const HALO = paintStill(
  [-1, -1, 2, 2],
  (canvas) =>
    canvas.drawPaint(
      around([0, 0], 1, [
        [0, '#FFB066', 0.34],
        [0.2, '#FF9A4A', 0.13],
        [0.5, '#FF8A3A', 0.035],
        [1, '#FF7828', 0],
      ]),
    ),
  64,
);
const AIR = newPaint(BlendMode.Plus);
const AFTERGLOW = softLight('#5AA0DC', [
  [0, '#5AC8DC', 0.35],
  [0.35, '#5AA0DC', 0.2],
  [0.7, '#505ADC', 0.05],
  [1, '#505ADC', 0],
]);
const VEIL = fill(DARKNESS);
const VEIL_EDGE = across(
  [0, 0],
  [0, EDGE],
  [
    [0, DARKNESS, 0],
    [1, DARKNESS],
  ],
);
const FLAME: SkPaint = newPaint();

function drawWax(canvas: SkCanvas, { candles, head, body }: CandleArt, column: number, paint: SkPaint) {
  'worklet';
  const rows = candles.height();
  const above = Skia.XYWHRect(column * CELL, 0, CELL, CUT);
  const below = Skia.XYWHRect(column * CELL, CUT, CELL, rows - CUT);
  canvas.drawImageRectOptions(candles, above, head, FilterMode.Linear, MipmapMode.Linear, paint);
  canvas.drawImageRectOptions(candles, below, body, FilterMode.Linear, MipmapMode.Linear, paint);
}

/** What closed eyes see. It melts into the frame above and below, which stays as it is. */
function drawVeil(canvas: SkCanvas, { width, height }: PlayArea, dim: number) {
  'worklet';
  VEIL.setAlphaf(dim);
  VEIL_EDGE.setAlphaf(dim);
  canvas.drawRect(Skia.XYWHRect(0, EDGE, width, height - 2 * EDGE), VEIL);
  const strip = Skia.XYWHRect(0, 0, width, EDGE);
  canvas.drawRect(strip, VEIL_EDGE);
  canvas.save();
  canvas.translate(0, height);
  canvas.scale(1, -1);
  canvas.drawRect(strip, VEIL_EDGE);
  canvas.restore();
}

/** How far the flame leans, how dark the room has become, and how strong the afterimage is. */
export type CandleMoment = { sway: number; dim: number; ghost: number };

export function drawCandle(canvas: SkCanvas, t: number, { sway, dim, ghost }: CandleMoment, area: PlayArea, wax: Wax, art: CandleArt) {
  'worklet';
  const { cx, top, fh, fw, flameBase } = candleGeometry(area.width, area.height);
  const glow = 0.82 + 0.12 * flick(t) - 0.15 * Math.abs(sway);
  const tip = 0.35 * sway * fw;

  canvas.drawPaint(DARK);
  LIT.setAlphaf(glow + 0.12);
  drawStill(canvas, art.room, LIT);
  drawWax(canvas, art, WAXES.indexOf(wax), PLAIN);
  SHINE.setAlphaf(0.55 + 0.15 * flick(t + 5));
  drawWax(canvas, art, WAXES.length, SHINE);
  AIR.setAlphaf(glow);
  drawStamp(canvas, HALO, cx + tip, flameBase - 0.45 * fh, fh * (2.6 + 0.12 * flick(0.8 * t + 3)), AIR);
  canvas.drawPath(art.wick, WICK);
  drawLight(canvas, cx + 3, top - 0.16 * fh, 2.6, 1, EMBER);
  FLAME.setAlphaf(1);
  drawFlame(canvas, art.flame, FIRE, t, sway, 0, FLAME);

  if (dim > 0) {
    drawVeil(canvas, area, dim);
  }
  if (ghost > 0.004) {
    drawLight(canvas, cx, flameBase - 0.4 * fh, 0.9 * fh, 0.5 * ghost * ghost, AFTERGLOW);
    FLAME.setAlphaf(ghost);
    drawFlame(canvas, art.ghost, GHOST, 0.25 * t, 0, 1, FLAME);
  }
}
