import type { SkCanvas, SkPaint, SkRect } from '@shopify/react-native-skia';
import { compile } from '@/kit/canvas/shader';

type Rgb = readonly [number, number, number];
export type FlameLook = { outer: Rgb; mid: Rgb; core: Rgb };

export const FIRE: FlameLook = { outer: [1, 0.42, 0.1], mid: [1, 0.76, 0.32], core: [1, 0.97, 0.86] };
/** What the eye keeps of the flame: its opposite. */
export const GHOST: FlameLook = { outer: [0.25, 0.32, 0.95], mid: [0.3, 0.85, 0.92], core: [0.82, 1, 0.98] };

/** After so many seconds the air has come round: time may start anew and nobody sees it. */
const CYCLE = 1600;

/** A candle's flame in a still room. `lean` moves its tip, in its own widths; `air` is what climbs along it. */
const FLAME = compile(`
uniform float2 base;
uniform float2 size;
uniform float lean;
uniform float air;
uniform float soft;
uniform float3 outer;
uniform float3 mid;
uniform float3 core;

float hash(float2 p) {
  float3 k = fract(mod(p, 80.0).xyx * 0.1031);
  k += dot(k, k.yzx + 33.33);
  return fract((k.x + k.y) * k.z);
}

half4 main(float2 p) {
  float y = (base.y - p.y) / size.y;
  if (y < -0.06 || y > 1.0) return half4(0.0);

  // The stem is steady; the air plays with the tip.
  float climb = 1.9 * y - air;
  float at = fract(climb);
  float lick = mix(hash(float2(floor(climb), 1.0)), hash(float2(floor(climb) + 1.0, 1.0)), at * at * (3.0 - 2.0 * at)) - 0.5;
  float x = (p.x - base.x) / size.x - lean * y * y - 0.22 * lick * y * y * (1.0 - 0.7 * soft);

  float wide = 1.19 * sqrt(max(y + 0.04, 0.0)) * max(1.0 - y, 0.0) * (1.0 + 0.35 * soft);
  float d = abs(x) / max(wide, 0.001);
  float edge = mix(mix(0.22, 0.34, smoothstep(0.0, 0.5, y)), 0.86, soft);
  float body = (1.0 - smoothstep(1.0 - edge, 1.0 + 0.5 * edge, d)) * smoothstep(-0.05, mix(0.04, 0.38, soft), y) * (1.0 - smoothstep(0.8, 1.0, y));

  float middle = 1.0 - smoothstep(0.3, 1.0, d);
  float white = (1.0 - smoothstep(0.15, 0.95, d)) * (1.0 - smoothstep(0.4, 0.95, y)) * smoothstep(0.12, 0.42, y);
  float3 c = mix(mix(outer, mid, middle), core, white);

  // Around the wick the vapour does not burn yet: one sees through it. Below, where air is plenty, it burns blue.
  float fire = 1.0 - soft;
  float vapour = (1.0 - smoothstep(0.02, 0.3, y)) * (1.0 - smoothstep(0.3, 1.1, d)) * fire;
  float blue = (1.0 - smoothstep(0.0, 0.2, y)) * smoothstep(0.35, 1.0, d + 0.8 * smoothstep(0.05, -0.03, y)) * fire;
  c = mix(c, float3(1.0, 0.6, 0.24), 0.7 * vapour);
  c = mix(c, float3(0.16, 0.34, 1.0), 0.95 * blue);
  float a = body * (0.6 + 0.4 * middle) * (1.0 - 0.62 * vapour) * (1.0 - 0.12 * blue);
  return half4(half3(c * a), half(a * (1.0 - 0.35 * blue)));
}`);

export type FlamePlace = { x: number; y: number; width: number; height: number; box: SkRect };

/** Draws a flame `t` seconds old. `sway` is how far it leans, to the right if positive; `soft` is 1 for an afterimage. */
export function drawFlame(
  canvas: SkCanvas,
  { x, y, width, height, box }: FlamePlace,
  { outer, mid, core }: FlameLook,
  t: number,
  sway: number,
  soft: 0 | 1,
  paint: SkPaint,
) {
  'worklet';
  const tall = 0.95 + 0.03 * Math.sin(1.7 * t) + 0.03 * Math.sin(2.9 * t + 1) + 0.016 * Math.sin(7.3 * t) + 0.01 * Math.sin(17 * t);
  const drift = 0.1 * Math.sin(1.1 * t) + 0.07 * Math.sin(2.3 * t + 2) + 0.04 * Math.sin(5.1 * t + 4);
  const air = (2.4 * t) % (2.4 * CYCLE);
  const shader = FLAME.makeShader([x, y, width, height * tall, 0.9 * sway + drift, air, soft, ...outer, ...mid, ...core]);
  paint.setShader(shader);
  canvas.drawRect(box, paint);
  shader.dispose(); // a browser would keep one for each frame
}
