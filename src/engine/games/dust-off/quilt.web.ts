import { FilterMode, type SkCanvas, type SkHostRect, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { record } from '@/kit/canvas/still';

/**
 * A browser can't take a picture from one canvas to another without waiting for all of its pixels. So each patch is a recorded picture,
 * as a shader: the canvas that shows it paints it once, and keeps it beside itself.
 */
export type Quilt = { lefts: number[]; tops: number[]; places: SkHostRect[]; patches: SkPaint[]; since: Uint8Array; whole?: SkPaint };

/** So many single patches are drawn before all are joined to one picture. */
const SINGLE = 36;

const flat = () => {
  const paint = Skia.Paint();
  paint.setAntiAlias(false); // no seams between patches
  return paint;
};

export function newQuilt(lefts: number[], tops: number[]): Quilt {
  const places: SkHostRect[] = [];
  for (let row = 1; row < tops.length; row++)
    for (let col = 1; col < lefts.length; col++)
      places.push(Skia.XYWHRect(lefts[col - 1], tops[row - 1], lefts[col] - lefts[col - 1], tops[row] - tops[row - 1]));
  return { lefts, tops, places, patches: places.map(flat), since: new Uint8Array(places.length) };
}

function keep(patch: SkPaint, { x, y, width, height }: SkHostRect, draw: (canvas: SkCanvas) => void) {
  const picture = record(draw);
  const there = Skia.Matrix();
  there.translate(x, y);
  // a hair less: else it may be rounded up to one more pixel, and stretched
  const size = Skia.XYWHRect(x, y, width - 0.01, height - 0.01);
  const shader = picture.makeShader(TileMode.Clamp, TileMode.Clamp, FilterMode.Nearest, there, size);
  patch.setShader(shader);
  for (const part of [shader, picture, there]) part.dispose();
}

export function sew({ patches, places, since }: Quilt, n: number, paint: SkPaint) {
  keep(patches[n], places[n], (canvas) => canvas.drawRect(places[n], paint));
  since[n] = 1;
}

export function drawQuilt(canvas: SkCanvas, quilt: Quilt) {
  const { lefts, tops, places, patches, since } = quilt;
  const all = Skia.XYWHRect(lefts[0], tops[0], lefts[lefts.length - 1] - lefts[0], tops[tops.length - 1] - tops[0]);
  if (since.reduce((sum, one) => sum + one) > SINGLE) {
    quilt.whole ??= flat();
    keep(quilt.whole, all, (whole) => {
      for (const [n, patch] of patches.entries()) whole.drawRect(places[n], patch);
    });
    since.fill(0);
  }
  if (quilt.whole) canvas.drawRect(all, quilt.whole);
  for (const [n, patch] of patches.entries()) if (since[n]) canvas.drawRect(places[n], patch);
}

export function freeQuilt({ patches, whole }: Quilt) {
  for (const paint of patches) paint.dispose();
  whole?.dispose();
}
