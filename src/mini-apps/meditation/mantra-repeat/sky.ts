/*
 * Paints the sky behind the mantra in one shader: a dark slope of colour, drifting smoke, and a
 * light that grows with the breath. `skyColours` flattens a palette into plain numbers once, and
 * `drawSky` adds the size, the time and the breath on each call. The hex colours for the frame
 * come from the same palette.
 */
import type { SkCanvas } from '@shopify/react-native-skia';
import { drawCoarse, newCoarse } from '@/kit/canvas/coarse';
import { compile } from '@/kit/canvas/shader';
import type { PlayArea } from '@/kit/frame/area';
import { hex } from '@/kit/numbers/colour';
import { SMOKE } from '../scenes/smoke';
import { inkOf, type Palette, type Rgb } from './mantras';

/**
 * The first look into the smoke shifts the place of the second, which bends the threads. The blend
 * with `top` comes last but for the grain, so the upper edge meets the frame in its own colour.
 */
const SKY = compile(`
uniform float2 size;
uniform float time;
uniform float breath;
uniform float3 deep;
uniform float3 glow;
uniform float3 accent;
uniform float3 top;
uniform shader smoke;

half4 main(float2 p) {
  float u = p.x / size.x;
  float v = p.y / size.y;
  float3 c = mix(float3(0.025, 0.025, 0.06), 0.55 * deep, 1.0 - smoothstep(-0.1, 1.15, v));

  // Incense that rises through the light: broad swathes, brighter where they fold.
  float2 at = p / size.x;
  float2 broad = float2(smoke.eval(at * float2(62.0, 24.0) + float2(0.2, 0.7) * time).rg) - 0.5;
  float2 fold = float2(smoke.eval(at * float2(96.0, 26.0) + 62.0 * broad + float2(130.0, 0.9 * time)).rg) - 0.5;
  float thread = 1.0 - smoothstep(0.0, 0.3, abs(fold.x));
  float high = 1.0 - smoothstep(0.25, 0.95, v);
  c += glow * high * (0.08 * smoothstep(-0.25, 0.25, broad.x) + 0.12 * thread * thread * (0.5 + broad.y));
  c += accent * high * 0.1 * smoothstep(-0.1, 0.3, fold.y);

  float2 d = (p - float2(0.5, 0.42) * size) / size.x;
  c += glow * exp(-7.0 * dot(d, d)) * (0.1 + 0.22 * breath);

  float edge = length(float2(1.1, 0.8) * (float2(u, v) - 0.5));
  c *= 1.0 - 0.3 * smoothstep(0.35, 0.9, edge) * smoothstep(0.06, 0.3, v);
  c = mix(top, c, smoothstep(0.0, 0.12, v));
  // Dark slopes of light show steps on a phone; a grain finer than one step hides them.
  float grain = (fract(52.9829189 * fract(0.06711056 * p.x + 0.00583715 * p.y)) - 0.5) / 255.0;
  return half4(half3(c + grain), 1.0);
}`);

const skyTop = ({ deep: [red, green, blue] }: Palette): Rgb => [0.42 * red + 0.01, 0.42 * green + 0.01, 0.42 * blue + 0.01];
/**
 * This is the shader's first `mix` worked out at the lower edge. At v = 1 the smoothstep gives
 * about 0.96, which leaves 0.04 · 0.55, or 0.02, of `deep` and 0.96 of the dark base. If that line
 * changes, these numbers must follow.
 */
const skyFoot = ({ deep: [red, green, blue] }: Palette): Rgb => [0.02 * red + 0.024, 0.02 * green + 0.024, 0.02 * blue + 0.058];

/** The colour of the frame above the sky, which goes on into it. */
export const skyTopHex = (palette: Palette) => hex(inkOf(skyTop(palette)));
export const skyFootHex = (palette: Palette) => hex(inkOf(skyFoot(palette)));

/** All that the sky needs to know of a palette. */
export const skyColours = (palette: Palette) => [...palette.deep, ...palette.glow, ...palette.accent, ...skyTop(palette)];

/** Smoke has no edges: one look for every two points, across and down, is enough. */
const SOFT = newCoarse(SKY, 2);

/** `full` is how full the lungs are. */
export function drawSky(canvas: SkCanvas, { width, height }: PlayArea, seconds: number, full: number, colours: number[]) {
  'worklet';
  // The numbers must stand in the order of the shader's uniforms: four here and twelve from
  // `skyColours`.
  drawCoarse(canvas, SOFT, [width, height, seconds, full, ...colours], [SMOKE], { x: 0, y: 0, width, height });
}
