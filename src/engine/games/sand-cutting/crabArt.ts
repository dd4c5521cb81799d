import { ClipOp, type SkCanvas, type SkPaint } from '@shopify/react-native-skia';
import { artPictures } from '@/generated/pictures';
import { fill } from '@/kit/canvas/brush';
import { loadImage } from '@/kit/canvas/paint';
import { drawStill, type Still, stillOf } from '@/kit/canvas/still';
import { clamp } from '@/kit/numbers/random';
import { CRAB, FIND, FINDS, POSES } from './pictures';
import { NEAR, seenX, seenY } from './view';
import type { Sand } from './world';

export type CrabArt = { crab: Still; finds: Still; pupil: SkPaint; dim: SkPaint };

export async function paintCrab(dim: SkPaint): Promise<CrabArt> {
  const [crab, finds] = await Promise.all([loadImage(artPictures['sand-crab']), loadImage(artPictures['sand-finds'])]);
  return {
    crab: stillOf(crab, [CRAB[0], CRAB[1], POSES * CRAB[2], CRAB[3]]),
    finds: stillOf(finds, [FIND[0], FIND[1], FINDS.length * FIND[2], FIND[3]]),
    pupil: fill('#2B2530'),
    dim,
  };
}

export function freeCrab({ crab, finds }: CrabArt) {
  'worklet';
  crab.image.dispose();
  finds.image.dispose();
}

/** One picture of a strip, with its foot at a place of the screen. */
function drawOne(canvas: SkCanvas, strip: Still, n: number, [x, y, width, height]: readonly number[], paint: SkPaint) {
  'worklet';
  canvas.save();
  canvas.clipRect({ x, y, width, height }, ClipOp.Intersect, false);
  canvas.translate(-n * width, 0);
  drawStill(canvas, strip, paint);
  canvas.restore();
}

/** How large things are that lie around. */
const SMALL = 0.86;

function drawFind(canvas: SkCanvas, n: number, x: number, y: number, scale: number, { finds, dim }: CrabArt) {
  'worklet';
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(scale, scale);
  drawOne(canvas, finds, n, FIND, dim);
  canvas.restore();
}

/** What it wore before lies in a row along the front of the plate. */
export function drawRow(canvas: SkCanvas, { n }: Sand, art: CrabArt) {
  'worklet';
  const { length } = FINDS;
  for (let k = Math.max(0, n - length); k < n - 1; k++) {
    const turn = 0.27 * ((k % length) - (length - 1) / 2);
    const [x, z] = [168 * Math.sin(turn), 168 * Math.cos(turn)];
    // around the edge that is nearest to the eye
    drawFind(canvas, k % length, x, z * NEAR[1], SMALL * 0.9, art);
  }
}

/** Where its eyes are, from its foot. */
const EYES = [-5.2, 5.2].map((x) => [seenX(x, 6.5), seenY(x, 23.5, 6.5)] as const);

/** It has to be seen on a small phone. */
const LARGE = 1.24;

export function drawCrab(canvas: SkCanvas, { crab, blade, n, pieces }: Sand, art: CrabArt) {
  'worklet';
  if (crab.under > 0.97) return;
  const [x, y] = [seenX(crab.x, crab.z), seenY(crab.x, crab.y, crab.z)];
  const pose = crab.up > 0.5 ? 2 : Math.floor(crab.ran / 7) % 2;
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(LARGE, LARGE);
  canvas.clipRect({ x: -50, y: -80, width: 100, height: 88 }, ClipOp.Intersect, false);
  canvas.translate(0, 44 * crab.under - (crab.up > 0.5 ? 0 : 1.2 * Math.abs(Math.sin((crab.ran / 14) * Math.PI))));
  const { length } = FINDS;
  // on its back it wears the last thing, and lifts the new one
  if (n > 0 && pose < 2) drawFind(canvas, (n - 1) % length, seenX(0, -3), seenY(0, 15, -3), SMALL, art);
  if (pose === 2) drawFind(canvas, n % length, seenX(19, 5), seenY(19, 33, 5), 1, art);
  drawOne(canvas, art.crab, pose, CRAB, art.dim);
  const [lookX, lookY] = pieces.length ? [seenX(blade.x, 0) - x, seenY(blade.x, blade.y + 20, 0) - y + 20] : [0, 40];
  const far = Math.max(30, Math.hypot(lookX, lookY));
  const [dx, dy] = [clamp((2.1 * lookX) / far, -2, 2), clamp((2.1 * lookY) / far, -1.9, 1.9)];
  for (const [ex, ey] of EYES) canvas.drawCircle(ex + dx, ey + dy, 1.7, art.pupil);
  canvas.restore();
}
