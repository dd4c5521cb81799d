import { type SkCanvas, Skia, type SkPath } from '@shopify/react-native-skia';
import { channels, fill, newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { mix } from '@/kit/numbers/colour';
import type { Rand } from '@/kit/numbers/random';

export const blend = (from: string, to: string, t: number) => mix(channels(from), channels(to), t);

/** Paints all that may be painted on with a shader's text. */
export function flood(canvas: SkCanvas, source: string, uniforms: number[]) {
  const paint = newPaint();
  paint.setShader(compile(source).makeShader(uniforms));
  canvas.drawPaint(paint);
}

/** What lies a little above its ground throws a soft shade. */
export function drawShade(canvas: SkCanvas, path: SkPath, [dx, dy]: readonly [number, number], blur: number, opacity: number) {
  canvas.save();
  canvas.translate(dx, dy);
  canvas.drawPath(path, fill('#041A18', opacity, blur));
  canvas.restore();
}

/** A closed, smooth, slightly irregular oval. */
export function blobPath(cx: number, cy: number, rx: number, ry: number, jitter: number, rand: Rand, n = 10) {
  const points = Array.from({ length: n }, (_, i) => {
    const angle = (2 * Math.PI * i) / n;
    const k = 1 + (rand() - 0.5) * jitter;
    return { x: cx + Math.cos(angle) * rx * k, y: cy + Math.sin(angle) * ry * k };
  });
  const path = Skia.PathBuilder.Make();
  const last = points[n - 1];
  path.moveTo((last.x + points[0].x) / 2, (last.y + points[0].y) / 2);
  for (const [i, point] of points.entries()) {
    const next = points[(i + 1) % n];
    path.quadTo(point.x, point.y, (point.x + next.x) / 2, (point.y + next.y) / 2);
  }
  return path.close().detach();
}
