import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { fill, line, shape } from '@/kit/canvas/brush';
import { SCALES } from './bowl';

const { half, height } = SCALES;
/** The window with the pointer. The words stand to the right of it. */
export const SLOT = { left: -99, right: 24, top: 19, bottom: 43 };
export const WORDS = { left: 30, right: 108, top: 13, bottom: 49 };

export const SCALES_BOX = [-half - 6, -6, 2 * half + 12, height + 10] as const;

export type Pointer = { tick: SkPaint; needle: SkPaint; shade: SkPaint; best: SkPaint };

export const newPointer = (): Pointer => ({
  tick: line('#6B4A5A', 1, 0.75),
  needle: line('#D8402F', 2.4),
  shade: line('#2A1020', 2.6, 0.25),
  best: fill('#5E9A48'),
});

const LEAF = shape('M0 0C-5 -3 -5 -9 0 -13C5 -9 5 -3 0 0Z');

/** What the scales show. A leaf marks the heaviest bowl. */
export function drawPointer(canvas: SkCanvas, shown: number, span: number, best: number, { tick, needle, shade, best: leaf }: Pointer) {
  'worklet';
  const { left, right, top, bottom } = SLOT;
  const from = left + 7;
  const kilo = (right - left - 14) / span;
  const apart = span > 150 ? 25 : span > 50 ? 5 : 1;
  for (let kilos = 0, n = 0; kilos <= span; kilos += apart, n++) {
    const x = from + kilos * kilo;
    canvas.drawLine(x, bottom - 3, x, bottom - (n % 5 === 0 ? 11 : 7), tick);
  }
  if (best > 0) {
    canvas.save();
    canvas.translate(from + best * kilo, top + 14);
    canvas.drawPath(LEAF, leaf);
    canvas.restore();
  }
  const x = from + Math.max(-0.02, Math.min(1.02, shown / span)) * span * kilo;
  canvas.drawLine(x + 1.4, top + 3, x + 1.4, bottom - 1.5, shade);
  canvas.drawLine(x, top + 2.5, x, bottom - 2.5, needle);
}
