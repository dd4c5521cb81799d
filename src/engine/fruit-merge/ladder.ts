import { FilterMode, MipmapMode, type SkCanvas, type SkImage, Skia, type SkPaint } from '@shopify/react-native-skia';
import { fill } from '@/kit/canvas/brush';
import type { Still } from '@/kit/canvas/still';
import { KINDS } from './fruits';
import { PARTS } from './parts';

/** The kinds in a row, from the smallest to the largest, in points around its middle. */
const STEPS = (() => {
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
export const LADDER_BOX = [-HALF, -32, 2 * HALF, 54] as const;

export function paintLadder(canvas: SkCanvas, fruits: SkImage, lit: SkPaint) {
  KINDS.forEach(({ radius }, kind) => {
    const { skin, light, place, crown, top } = PARTS[kind];
    const step = STEPS[kind];
    canvas.save();
    canvas.translate(step.middle, 17 - step.radius);
    canvas.drawOval(Skia.XYWHRect(-step.radius, 0.8 * step.radius, 2.3 * step.radius, 0.36 * step.radius), fill('#240D1E', 0.45, 1.2));
    canvas.scale(step.radius / radius, step.radius / radius);
    for (const [part, to] of [
      [skin, place],
      [light, place],
      [crown, top],
    ]) {
      canvas.drawImageRectOptions(fruits, part, to, FilterMode.Linear, MipmapMode.Linear, lit);
    }
    canvas.restore();
  });
}

/** What nobody has grown yet is only a shape. `grown` is the largest kind so far; while it is new, it fills from below. */
export function drawLadder(canvas: SkCanvas, ladder: Still, grown: number, isNew: number, known: SkPaint, unknown: SkPaint) {
  'worklet';
  const { image, whole, place } = ladder;
  const fine = whole.width / place.width;
  const part = (from: number, to: number, top: number, paint: SkPaint) => {
    'worklet';
    if (to <= from || top >= place.height) return;
    const source = { x: (from - place.x) * fine, y: top * fine, width: (to - from) * fine, height: (place.height - top) * fine };
    const target = { x: from, y: place.y + top, width: to - from, height: place.height - top };
    canvas.drawImageRectOptions(image, source, target, FilterMode.Linear, MipmapMode.None, paint);
  };
  const before = grown > 0 ? STEPS[grown - 1].end : place.x;
  const { end } = STEPS[grown];
  part(place.x, before, 0, known);
  if (isNew < 1) part(before, end, 0, unknown);
  part(before, end, place.height * (1 - isNew), known);
  part(end, place.x + place.width, 0, unknown);
}
