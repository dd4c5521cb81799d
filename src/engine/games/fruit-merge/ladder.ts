import { FilterMode, MipmapMode, type SkCanvas, type SkImage, type SkPaint } from '@shopify/react-native-skia';
import { fill, line } from '@/kit/canvas/brush';
import { KINDS } from './fruits';
import type { Order } from './jars';

/** The kinds in a row, from the smallest to the largest, in points around its middle. */
export const STEPS = (() => {
  const sizes = KINDS.map((_, kind) => 7 + 1.6 * kind);
  const gap = 9;
  let x = -sizes.reduce((sum, radius) => sum + radius, 0) - (gap * (sizes.length - 1)) / 2;
  return sizes.map((radius) => {
    const middle = x + radius;
    x += 2 * radius + gap;
    return { radius, middle, end: x - gap / 2 };
  });
})();
const HALF = -STEPS[0].middle + 20;
export const BOX = { x: -HALF, y: -32, width: 2 * HALF, height: 54 };
/** Where they lie in the picture of the fruits, and how many pixels a point has there. */
export const FINE = 2;
export const PLACE = { x: 2, y: 690 };

/** What nobody has grown yet is only a shape. `grown` is the largest kind so far; while it is new, it fills from below. */
export function drawLadder(canvas: SkCanvas, fruits: SkImage, grown: number, isNew: number, known: SkPaint, unknown: SkPaint) {
  'worklet';
  const part = (from: number, to: number, top: number, paint: SkPaint) => {
    'worklet';
    if (to <= from || top >= BOX.height) return;
    const [width, height] = [to - from, BOX.height - top];
    const source = { x: PLACE.x + (from - BOX.x) * FINE, y: PLACE.y + top * FINE, width: width * FINE, height: height * FINE };
    const target = { x: from, y: BOX.y + top, width, height };
    canvas.drawImageRectOptions(fruits, source, target, FilterMode.Linear, MipmapMode.None, paint);
  };
  const before = grown > 0 ? STEPS[grown - 1].end : BOX.x;
  const { end } = STEPS[grown];
  part(BOX.x, before, 0, known);
  if (isNew < 1) part(before, end, 0, unknown);
  part(before, end, BOX.height * (1 - isNew), known);
  part(end, BOX.x + BOX.width, 0, unknown);
}

/** One of them by itself, as large as is wanted, its middle at `x`, `y`. */
export function drawKind(canvas: SkCanvas, fruits: SkImage, kind: number, x: number, y: number, size: number, paint: SkPaint) {
  'worklet';
  const { middle, radius } = STEPS[kind];
  const [wide, above, below] = [1.12, 1.6, 1.04];
  const source = {
    x: PLACE.x + (middle - wide * radius - BOX.x) * FINE,
    y: PLACE.y + (17 - (1 + above) * radius - BOX.y) * FINE,
    width: 2 * wide * radius * FINE,
    height: (above + below) * radius * FINE,
  };
  const target = { x: x - wide * size, y: y - above * size, width: 2 * wide * size, height: (above + below) * size };
  canvas.drawImageRectOptions(fruits, source, target, FilterMode.Linear, MipmapMode.None, paint);
}

export type OrderArt = { ring: SkPaint; open: SkPaint; done: SkPaint; plate: SkPaint };

export const newOrder = (): OrderArt => ({
  ring: line('#FFF3D6', 1.6),
  open: line('#FFF3D6', 1.4),
  done: fill('#FFD25E'),
  plate: fill('#2A1024', 0.5),
});

/** Below the kind that is ordered there is a dot for each: it is filled when that one has grown, a moment ago. */
export function drawOrder(canvas: SkCanvas, { kind, count }: Order, made: number, ago: number, { ring, open, done, plate }: OrderArt) {
  'worklet';
  const { middle, radius } = STEPS[kind];
  const y = 25;
  const apart = 8;
  const from = Math.min(middle - (apart * (count - 1)) / 2, STEPS[STEPS.length - 1].end - apart * count);
  canvas.drawRRect({ rect: { x: from - 7, y: y - 6, width: apart * (count - 1) + 14, height: 12 }, rx: 6, ry: 6 }, plate);
  for (let n = 0; n < count; n++) {
    const fresh = n === made - 1 ? 1 + 1.6 * Math.exp(-4 * ago) : 1;
    canvas.drawCircle(from + apart * n, y, n < made ? 3 * fresh : 2.3, n < made ? done : open);
  }
  ring.setAlphaf(made >= count ? 0.95 : 0.55);
  canvas.drawCircle(middle, 17 - radius, radius + 3, ring);
}
