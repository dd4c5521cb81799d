import type { BlendMode, SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { type Ink, newPaint } from './brush';
import { drawLight, softLight } from './light';
import { drawStamp, paintStill, type Still } from './still';

/** A light or a shade without a rim, painted once: a gradient costs several times as much as a picture of it. */
export type Soft = { spot: Still; paint: SkPaint };

/** `detail`: pixels for its radius. */
export const newSoft = (ink: Ink, detail: number, blend?: BlendMode): Soft => ({
  spot: paintStill([-1, -1, 2, 2], (canvas) => drawLight(canvas, 0, 0, 1, 1, softLight(ink)), detail),
  paint: newPaint(blend),
});

export function drawSoft(canvas: SkCanvas, x: number, y: number, radius: number, opacity: number, { spot, paint }: Soft) {
  'worklet';
  if (opacity <= 0.004) return;
  paint.setAlphaf(Math.min(1, opacity));
  drawStamp(canvas, spot, x, y, radius, paint);
}
