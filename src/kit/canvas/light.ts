import { BlendMode, type SkCanvas, type SkPaint } from '@shopify/react-native-skia';
import { around, type Ink, type Stop } from './brush';

/**
 * A disc of radius 1 that melts away, for `drawLight`: drawn at any size, it does without a blur. Without stops it falls off as
 * light does, and has no rim.
 */
export function softLight(ink: Ink, stops?: readonly Stop[], blend = BlendMode.SrcOver) {
  const soft = Array.from({ length: 13 }, (_, i): Stop => [i / 12, ink, Math.max(0, Math.exp(-5.5 * (i / 12) ** 2) - Math.exp(-5.5))]);
  return around([0, 0], 1, stops ?? soft, blend);
}

export function drawLight(canvas: SkCanvas, x: number, y: number, radius: number, opacity: number, light: SkPaint) {
  'worklet';
  if (opacity <= 0 || radius <= 0) return;
  light.setAlphaf(Math.min(1, opacity));
  canvas.save();
  canvas.translate(x, y);
  canvas.scale(radius, radius);
  canvas.drawCircle(0, 0, 1, light);
  canvas.restore();
}
