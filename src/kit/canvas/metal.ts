import { PaintStyle, type SkCanvas, Skia, type SkPaint, TileMode } from '@shopify/react-native-skia';
import { newPaint, type Point, type Stop, tint } from './brush';

// For what is painted once, like the rest of the brushes.

/** Colours around a point, clockwise from an angle in degrees; 0 is to the right. */
export function sweep([x, y]: Point, stops: readonly Stop[], from = 0) {
  const paint = newPaint();
  paint.setDither(true);
  const turned = Skia.Matrix()
    .translate(x, y)
    .rotate((from * Math.PI) / 180)
    .translate(-x, -y);
  const colours = stops.map(([, ink, opacity]) => tint(ink, opacity));
  const places = stops.map(([at]) => at);
  paint.setShader(Skia.Shader.MakeSweepGradient(x, y, colours, places, TileMode.Clamp, turned));
  return paint;
}

const LIGHT = '#FFFAE8';
const SHADE = '#3A2006';

/** Light on turned metal: bright fans towards a lamp at the upper left and away from it, dark ones between. */
export const polish = (centre: Point, strength: number) =>
  sweep(centre, [
    [0, SHADE, 0.35 * strength],
    [0.06, LIGHT, 0.1 * strength],
    [0.12, LIGHT, 0.75 * strength],
    [0.17, SHADE, 0.1 * strength],
    [0.27, SHADE, 0.7 * strength],
    [0.38, SHADE, 0.25 * strength],
    [0.46, LIGHT, 0.25 * strength],
    [0.55, SHADE, 0.2 * strength],
    [0.61, LIGHT, 0.9 * strength],
    [0.65, LIGHT, strength],
    [0.7, LIGHT, 0.2 * strength],
    [0.8, SHADE, 0.6 * strength],
    [0.9, SHADE, 0.15 * strength],
    [0.95, LIGHT, 0.3 * strength],
    [1, SHADE, 0.35 * strength],
  ]);

/** A ring between two radii. Of a disc that something will cover, only the part that shows need be painted. */
export function band(canvas: SkCanvas, [x, y]: Point, from: number, to: number, paint: SkPaint) {
  paint.setStyle(PaintStyle.Stroke);
  paint.setStrokeWidth(to - from);
  canvas.drawCircle(x, y, (from + to) / 2, paint);
}
