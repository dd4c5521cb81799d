import { FilterMode, MipmapMode, type SkCanvas, type SkImage, type SkPaint } from '@shopify/react-native-skia';
import { clamp, lerp } from '@/kit/numbers/random';
import { folded, PARTS, trots } from './dogs';
import { type Balloon, type Dog, LONG, SMALLER, THIN, type World } from './world';

/** A long piece of balloon in each colour, one below the other: round ends, and a middle that can be drawn out. */
export type Sausages = { image: SkImage; over: SkPaint };
/** As its maker paints it, in pixels. */
const PIECE = { width: 192, height: 66, radius: 30, cap: 36 };

/** How far a piece reaches over its ends, for each point that it is thick: at a twist two of them just touch. */
const WAIST = 0.12;

/** One piece, from here to there. */
function drawPiece(
  canvas: SkCanvas,
  { image, over }: Sausages,
  ink: number,
  x0: number,
  y0: number,
  x1: number,
  y1: number,
  thick: number,
  joint: number,
) {
  'worklet';
  const size = thick / PIECE.radius;
  const high = PIECE.height * size;
  const half = Math.hypot(x1 - x0, y1 - y0) / 2 + joint * thick;
  const cap = Math.min(PIECE.cap * size, half);
  canvas.save();
  canvas.translate((x0 + x1) / 2, (y0 + y1) / 2);
  // The light stays at the upper left, however it lies.
  let turn = Math.atan2(y1 - y0, x1 - x0);
  if (turn > 0.8) turn -= Math.PI;
  if (turn <= -2.35) turn += Math.PI;
  canvas.rotate((turn * 180) / Math.PI, 0, 0);
  const top = ink * PIECE.height;
  const piece = (from: number, width: number, at: number, wide: number) =>
    canvas.drawImageRectOptions(
      image,
      { x: from, y: top, width, height: PIECE.height },
      { x: at, y: -high / 2, width: wide, height: high },
      FilterMode.Linear,
      MipmapMode.None,
      over,
    );
  piece(0, PIECE.cap, -half, cap);
  piece(PIECE.cap, PIECE.width - 2 * PIECE.cap, -half + cap - 0.3, 2 * (half - cap) + 0.6);
  piece(PIECE.width - PIECE.cap, PIECE.cap, half - cap, cap);
  canvas.restore();
}

/** A long one, with a waist at each twist. */
export function drawLong(canvas: SkCanvas, { x, y, lean, ink, squash, twists = [] }: Balloon, art: Sausages) {
  'worklet';
  const [cos, sin] = [Math.cos(lean), Math.sin(lean)];
  const ends = [0, ...twists, 1];
  for (let n = 0; n + 1 < ends.length; n++) {
    const [from, to] = [(ends[n] - 0.5) * LONG, (ends[n + 1] - 0.5) * LONG];
    const bend = 5 * squash * (n % 2 ? -1 : 1);
    drawPiece(
      canvas,
      art,
      ink,
      x + cos * from,
      y + sin * from + bend,
      x + cos * to,
      y + sin * to - bend,
      THIN * (1 + 0.5 * Math.abs(squash)),
      WAIST,
    );
  }
}

/** Where on the long one neck, body and tail were; legs and ears grow out of them. */
const BEFORE: Readonly<Record<number, readonly [number, number]>> = { 3: [0.5, 0.25], 6: [0.25, -0.2], 9: [-0.2, -0.5] };
const BACK_TO_FRONT = [7, 8, 4, 5, 9, 6, 3, 1, 2, 0];

/** Folded out of a long one; then its legs swing. */
export function drawDog(canvas: SkCanvas, dog: Dog, art: Sausages) {
  'worklet';
  const { x, y, ink, way, gone, sits, glad, age } = dog;
  const fold = folded(dog);
  const grown = clamp(2 * fold - 1, 0, 1);
  const runs = trots(dog);
  const hop = runs ? 3 * Math.abs(Math.sin(gone / 9)) : 0;
  canvas.save();
  canvas.translate(x, y - hop);
  canvas.scale(way * 0.9, 0.9);
  for (const n of BACK_TO_FRONT) {
    const [x0, y0, x1, y1] = PARTS[n];
    const before = BEFORE[n];
    if (before) {
      const wags = n === 9 ? 0.5 * glad * Math.sin(22 * age) : 0;
      const [fromX, toX] = [lerp(before[0] * LONG, x0, fold), lerp(before[1] * LONG, x1 + 20 * wags, fold)];
      drawPiece(canvas, art, ink, fromX, y0 * fold, toX, y1 * fold, lerp(THIN, n === 6 ? 10 : 8, fold), lerp(WAIST, 0.6, fold));
      continue;
    }
    if (grown === 0) continue;
    const leg = n === 4 || n === 5 || n === 7 || n === 8;
    const swing = leg && runs ? 0.32 * Math.sin(gone / 9 + (n % 3 === 1 ? 0 : Math.PI)) : 0;
    const [dx, dy] = [(x1 - x0) * grown, (y1 - y0) * grown];
    const [tx, ty] = [x0 + dx * Math.cos(swing) - dy * Math.sin(swing), y0 + dy * Math.cos(swing) + dx * Math.sin(swing)];
    drawPiece(canvas, art, ink, x0, y0, tx + (sits && (n === 7 || n === 8) ? 3 : 0), ty, 8 * Math.min(1, 0.4 + grown), 0.6);
  }
  canvas.restore();
}

/** From each balloon to its place on the picture's edge. */
export function drawStrings(canvas: SkCanvas, { balloons, hung, place }: World, paint: SkPaint) {
  'worklet';
  const [half, top] = [(SMALLER * place.wide) / 2, (SMALLER * place.high) / 2];
  const [cos, sin] = [Math.cos(hung.tilt), Math.sin(hung.tilt)];
  for (const { x, y, radius, tie, lean } of balloons) {
    if (tie === undefined) continue;
    const along = tie * half * 0.94;
    canvas.drawLine(
      x - 1.4 * radius * Math.sin(lean),
      y + 1.4 * radius * Math.cos(lean),
      place.width / 2 + along * cos + top * sin,
      hung.y + along * sin - top * cos,
      paint,
    );
  }
}
