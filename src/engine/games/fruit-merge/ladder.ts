import { FilterMode, MipmapMode, type SkCanvas, type SkImage, type SkPaint } from '@shopify/react-native-skia';
import { KINDS } from './fruits';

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
