import { BlendMode, type SkCanvas, Skia, type SkPaint, type SkPath, TileMode } from '@shopify/react-native-skia';
import { fill, newPaint, type Point, shape, stroke } from '@/kit/canvas/brush';

/** Pigment along a line, from its first end to its second: 0 is clear water, more than 1 is richer paint. */
export type Fade = { from: Point; to: Point; ends: readonly [number, number] };

/**
 * Lays the marks that the watercolour reads: red and green are the two pigments, blue is paper kept white; as much green as blue is
 * lamplight. `hue` mixes the pigments, from 0 (the theme's deep colour) to 1 (its companion).
 */
export type Brush = ReturnType<typeof newBrush>;

/** How much a stroke hides what lies below it. At 1 it looks cut out, at 0.6 like stained glass. */
const COVER = 0.86;

function pigmentOf(pigment: number, hue: number, part = 1) {
  const rich = pigment * Math.max(1, part);
  return Float32Array.of(rich * (1 - hue), rich * hue, 0, COVER * Math.min(1, part));
}

export function newBrush(canvas: SkCanvas) {
  const wet = (pigment: number, hue: number) => {
    const paint = newPaint();
    paint.setColor(pigmentOf(pigment, hue));
    return paint;
  };
  const kept = (yellow: number, white: number, blur = 0) => {
    const paint = fill('#000', 1, blur);
    paint.setColor(Float32Array.of(0, yellow, 1, white));
    return paint;
  };
  const draw = (path: SkPath, paint: SkPaint) => canvas.drawPath(path, paint);

  return {
    lay(path: SkPath, pigment: number, hue: number, fade?: Fade) {
      const paint = wet(pigment, hue);
      if (fade) {
        const [[x0, y0], [x1, y1]] = [fade.from, fade.to];
        const colours = fade.ends.map((end) => pigmentOf(pigment, hue, end));
        paint.setShader(Skia.Shader.MakeLinearGradient({ x: x0, y: y0 }, { x: x1, y: y1 }, colours, null, TileMode.Clamp));
      }
      draw(path, paint);
    },
    line: (path: SkPath, width: number, pigment: number, hue: number) => draw(path, stroke(wet(pigment, hue), width)),
    keep: (path: SkPath, white: number, blur?: number) => draw(path, kept(0, white, blur)),
    /** A lamp or a lit window: kept paper with a little yellow. */
    light: (path: SkPath, strength: number, blur?: number) => draw(path, kept(1, strength, blur)),
    /** Paints over kept paper: a hill in front of the moon. */
    hide(path: SkPath) {
      const paint = newPaint(BlendMode.Multiply);
      paint.setColor(Float32Array.of(1, 1, 0, 1));
      draw(path, paint);
    },
  };
}

export const circle = (x: number, y: number, r: number) =>
  shape(`M${x - r} ${y} a${r} ${r} 0 1 1 ${2 * r} 0 a${r} ${r} 0 1 1 ${-2 * r} 0Z`);
