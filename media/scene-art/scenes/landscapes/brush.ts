import { BlendMode, type SkCanvas, Skia, type SkPaint } from '@shopify/react-native-skia';
import { across, fill, type Stop } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import type { Colour } from '@/kit/numbers/colour';

/** Colours from one height to another. */
export const downwards = (from: number, to: number, stops: Stop[]) => across([0, from], [0, to], stops);

/** A light that melts away as daylight does, without a visible rim. */
export function drawGlow(
  canvas: SkCanvas,
  x: number,
  y: number,
  radius: number,
  colour: Colour,
  strength: number,
  blend = BlendMode.SrcOver,
) {
  drawLight(canvas, x, y, radius, strength, softLight(colour, undefined, blend));
}

/** Patches of one colour, as a noise has them: `long` × `high` px large, on about `share` of the area. */
export function patches(colour: Colour, long: number, high: number, seed: number, share: number, gain: number, opacity = 1): SkPaint {
  const paint = fill(colour);
  paint.setShader(Skia.Shader.MakeFractalNoise(1 / long, 1 / high, 5, seed, 0, 0));
  const [red, green, blue] = colour.map((channel) => channel / 255);
  // The opacity of the noise lies around one half; all below `edge` is cut off.
  const edge = 0.62 - 0.3 * share;
  paint.setColorFilter(
    Skia.ColorFilter.MakeMatrix([0, 0, 0, 0, red, 0, 0, 0, 0, green, 0, 0, 0, 0, blue, 0, 0, 0, gain * opacity, -gain * opacity * edge]),
  );
  return paint;
}
