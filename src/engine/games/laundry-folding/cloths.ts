import {
  FilterMode,
  MipmapMode,
  type SkImage,
  Skia,
  type SkPaint,
  type SkRuntimeEffect,
  type SkShader,
  TileMode,
} from '@shopify/react-native-skia';
import { channels, fill, newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { drawStill, type Still } from '@/kit/canvas/still';
import { type Colour, mix, WHITE } from '@/kit/numbers/colour';
import { edgeBand } from '../../shared/folding/bands';
import type { Cloth } from '../../shared/folding/draw';
import { TERRY } from './pictures';
import { type Fabric, fabricOf, LOADS, type Weave } from './pieces';

/**
 * Woven in the flat piece's own points, around its middle, so that a fold takes its pattern along. Each weave has a shader of its own:
 * with one for all, some phones work out every weave at each pixel.
 */
const weaver = (weave: number) =>
  compile(`
uniform shader terry;
uniform shader waves;
uniform float3 colour;
uniform float3 accent;
uniform float2 reach;
const float weave = ${weave.toFixed(1)};

half4 main(float2 p) {
  float3 c = colour;
  // Soft waves, as in a cloth that was just shaken out.
  float wave = waves.eval(p * 0.62 + 40.0).r - 0.5;
  float2 side = reach - abs(p);
  float end = side.y;
  float rim = min(side.x, side.y);
  float relief;
  if (weave < 0.5) {
    // Loops stand in rows; the band near each end is woven flat and shines a little.
    relief = 0.74 * (terry.eval(p * ${(TERRY.pixels / TERRY.points).toFixed(3)}).r - 0.44);
    float band = smoothstep(24.0, 25.0, end) * smoothstep(45.0, 44.0, end);
    float stripe = smoothstep(28.5, 29.5, end) * smoothstep(40.5, 39.5, end);
    c = mix(c, accent, band * stripe);
    relief = mix(relief, 0.05 * sin(p.y * 3.0), band);
    relief -= 0.1 * (smoothstep(3.0, 0.0, abs(end - 24.0)) + smoothstep(3.0, 0.0, abs(end - 45.0)));
    relief -= 0.1 * smoothstep(2.6, 0.0, abs(rim - 8.0));
    relief += 0.07 * smoothstep(7.0, 3.0, rim);
  } else if (weave < 1.5) {
    float line = abs(fract(p.x / 12.0) - 0.5) * 12.0;
    c = mix(c, accent, smoothstep(2.0, 1.4, line) * 0.85 + smoothstep(0.5, 0.2, abs(line - 3.8)) * 0.4);
    relief = 0.0;
  } else if (weave < 2.5) {
    // Broad lines near the rim, fine ones across it all.
    float2 near = abs(side - 21.0);
    float2 second = abs(side - 31.0);
    float2 grid = abs(fract(p / 22.0) - 0.5) * 22.0;
    float broad = max(smoothstep(4.2, 3.4, min(near.x, near.y)), smoothstep(1.6, 0.9, min(second.x, second.y)));
    float fine = smoothstep(1.1, 0.4, min(grid.x, grid.y)) * 0.5 * step(36.0, rim);
    c = mix(c, accent, max(broad * 0.86, fine));
    relief = 0.05 * sin(p.x * 2.4) * sin(p.y * 2.4) - 0.14 * smoothstep(1.3, 0.3, abs(rim - 5.5));
  } else relief = 0.0;
  float light = 0.97 + relief + (weave < 0.5 ? 0.34 : 0.5) * wave;
  return half4(half3(clamp(c * light, 0.0, 1.0)), 1.0);
}`);

const WEAVES: Record<Weave, SkRuntimeEffect> = { terry: weaver(0), shirt: weaver(1), linen: weaver(2), sheet: weaver(3) };
/** How thick a layer is, in points. */
const THICK: Record<Weave, number> = { terry: 5.4, shirt: 2, linen: 2, sheet: 2.4 };

/** Cloth gets deeper in its shade, not greyer. */
const shaded = (colour: Colour, strength: number) =>
  colour.map((channel) => channel * (1 - strength + (0.55 * strength * channel) / 255)) as unknown as Colour;

export const LAMP = [0.86, 0.76, 0.66];

/** What all cloth takes on in the evening. */
export const byLamp = (ink: string | Colour, dark: boolean): Colour => {
  const colour = channels(ink);
  return dark ? (colour.map((channel, n) => channel * LAMP[n]) as unknown as Colour) : colour;
};

const texture = (image: SkImage) => image.makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);

const part = (from: Colour, to: Colour) => from.map((channel, n) => (to[n] - channel) / 255);

/** Changes the colours of what it draws, and not how much that covers: five numbers each for red, green and blue. */
export function tinted(rows: readonly number[]): SkPaint {
  const paint = newPaint();
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 0, 1, 0]));
  return paint;
}

/** Dyes what is kept as shares of a second colour, of shade and of white. */
export function dye(colour: Colour, accent: Colour, dark: boolean): SkPaint {
  const [second, shade, white] = [part(colour, accent), part(colour, shaded(colour, 1)), part(colour, byLamp(WHITE, dark))];
  return tinted(colour.flatMap((channel, n) => [second[n], shade[n], white[n], 0, channel / 255]));
}

/** What the pieces of a basket are drawn with. A few paints for each: nothing is painted. */
export function openWardrobe(load: number, basket: number, terry: SkImage, waves: SkImage, seams: Still, dark: boolean) {
  const textures: SkShader[] = [texture(terry), texture(waves)];
  return LOADS[load].map((piece, at): Cloth | undefined => {
    if (piece.what === 'socks') return undefined;
    const fabric: Fabric = fabricOf(load, at, basket);
    const [colour, accent] = [byLamp(fabric.colour, dark), byLamp(fabric.accent, dark)];
    const weave = (one: Colour, other: Colour): SkPaint => {
      const paint = newPaint();
      const uniforms = [...one, ...other].map((channel) => channel / 255);
      paint.setShader(WEAVES[piece.weave].makeShaderWithChildren([...uniforms, piece.width / 2, piece.height / 2], textures));
      return paint;
    };
    const printed = piece.weave === 'shirt';
    const inside = shaded(colour, 0.05);
    const edge = printed ? mix(colour, accent, 0.25) : colour;
    const [thick, round, side] = [THICK[piece.weave], shaded(edge, 0.14), shaded(edge, 0.44)];
    const cloth: Cloth = {
      front: weave(colour, accent),
      back: weave(inside, mix(accent, inside, printed ? 0.4 : 0.12)),
      side: fill(side),
      edge: edgeBand(thick, mix(colour, WHITE, dark ? 0.2 : 0.5), round, mix(round, side, 0.45), side),
      thick,
    };
    if (!printed) return cloth;
    const dyed = dye(colour, accent, dark);
    return {
      ...cloth,
      sewn: (canvas) => {
        'worklet';
        drawStill(canvas, seams, dyed);
      },
    };
  });
}
