import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { SHADE_RADIUS } from '@/engine/games/zen-garden/pictures';
import { newPaint } from '@/kit/canvas/brush';
import { drawLight, softLight } from '@/kit/canvas/light';
import { compile } from '@/kit/canvas/shader';
import { PLANE_NOISE } from '../../cloudShader';

const NOISE = `${PLANE_NOISE}
float cloud(float2 p) { return 0.5 * noise(p) + 0.27 * noise(p * 2.1 + 7.0) + 0.15 * noise(p * 4.3 + 3.0) + 0.08 * noise(p * 8.9 + 5.0); }`;

/** A river stone, smoothed by water: one round body with shallow dents, fine pores, and light that comes back from the sand. */
const STONE = compile(`${NOISE}
uniform float radius;
uniform float seed;
uniform float flat_;
uniform float3 rock;
float body(float2 p) {
  p.y /= flat_;
  float turn = atan(p.y, p.x);
  return length(p) / (1.0 + 0.045 * sin(turn * 2.0 + seed) + 0.03 * sin(turn * 3.0 + seed * 2.3) + 0.012 * sin(turn * 5.0 + seed * 4.1));
}
float dome(float2 p) {
  float d = min(body(p), 1.0);
  return 0.78 * pow(max(1.0 - pow(d, 2.3), 0.0), 0.55) + 0.075 * noise(p * 1.9 + seed * 3.0) + 0.02 * noise(p * 5.0 + seed) + 0.0034 * noise(p * 24.0 + seed);
}
half4 main(float2 at) {
  float2 p = at / radius;
  float pixel = 0.4 / radius;
  float d = body(p);
  float inside = smoothstep(1.0, 1.0 - pixel * 2.4, d);
  float2 e = float2(0.02, 0);
  float2 slope = (float2(dome(p + e.xy), dome(p + e.yx)) - dome(p)) / e.x;
  float3 n = normalize(float3(-slope, 0.8));
  float3 sun = float3(-0.5, -0.55, 0.669);
  float3 colour = rock * (0.8 + 0.4 * cloud(p * 3.4 + seed * 9.0)) * (0.93 + 0.14 * noise(p * 42.0 + seed));
  float vein = smoothstep(0.022, 0.0, abs(cloud(p * 1.1 + seed * 1.3) - 0.5 + 0.07 * p.x));
  colour = mix(colour, rock * 1.35 + 0.07, vein * 0.34);
  float speck = smoothstep(0.8, 0.86, noise(p * 20.0 + seed * 7.0));
  colour *= 1.0 - 0.1 * speck;
  float3 light = float3(0.56, 0.56, 0.57) * (0.6 + 0.5 * n.z) + float3(1.12, 1.05, 0.95) * max(dot(n, sun), 0.0);
  light += float3(0.62, 0.5, 0.34) * (1.0 - n.z) * max(dot(n.xy, -sun.xy), 0.0);
  light += 0.16 * pow(max(dot(n, normalize(sun + float3(0, 0, 1))), 0.0), 18.0);
  light *= mix(0.72, 1.0, smoothstep(1.0, 0.84, d));
  float3 done = colour * light;
  return half4(half3(done / (0.86 + 0.24 * done)) * half(inside), half(inside));
}`);

export type Look = { radius: number; seed: number; flat: number; rock: readonly number[] };

export function stone(canvas: SkCanvas, { radius, seed, flat, rock }: Look) {
  const paint = newPaint();
  paint.setShader(STONE.makeShader([radius, seed, flat, ...rock]));
  canvas.drawRect(Skia.XYWHRect(-1.15 * radius, -1.15 * radius, 2.3 * radius, 2.3 * radius), paint);
}

/** What all things throw on the sand: black, so that any light leaves it as it is. */
export function shade(canvas: SkCanvas) {
  const soft = softLight('#2A1608', [
    [0, '#2A1608', 0.85],
    [0.52, '#2A1608', 0.8],
    [0.74, '#2A1608', 0.46],
    [0.9, '#2A1608', 0.12],
    [1, '#2A1608', 0],
  ]);
  drawLight(canvas, 0, 0, 1.25 * SHADE_RADIUS, 1, soft);
}
