import type { SkCanvas, SkPaint, SkRuntimeEffect } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { type Colour, mix, parseColor, WHITE } from '@/kit/numbers/colour';
import { DOWN, SIDE, THICK } from './places';
import type { Slab } from './rules';

/** Clay that was pressed in a mould: matt faces, corners that melt into each other, worn edges that catch the light. */
const SLAB = `
uniform float2 size;
uniform float3 clay;
uniform float4 above;
uniform float gap;
uniform float3 shade;
uniform float night;
uniform float shine;
uniform float thick;
half4 main(float2 p) {
  float2 h = size * 0.5;
  float u = 0.5 * (p.x / ${SIDE} + p.y / ${DOWN});
  float v = 0.5 * (p.y / ${DOWN} - p.x / ${SIDE});
  float left = (v - h.y) / 1.94;
  float right = (u - h.x) / 1.94;
  float front = p.x - (h.x - h.y) * ${SIDE};
  float lowLeft = (p.y - (p.x / ${SIDE} + 2.0 * h.y) * ${DOWN} - thick) * 0.95;
  float lowRight = (p.y - (2.0 * h.x - p.x / ${SIDE}) * ${DOWN} - thick) * 0.95;
  // Six straight sides whose corners are rounded.
  float3 one = max(float3((-h.x - u) / 1.94, (-h.y - v) / 1.94, -(h.x + h.y) * ${SIDE} - p.x) + 2.6, 0.0);
  float3 other = max(float3(p.x - (h.x + h.y) * ${SIDE}, lowLeft, lowRight) + 2.6, 0.0);
  float out_ = sqrt(dot(one, one) + dot(other, other)) - 2.6;
  float cover = smoothstep(0.5, -0.5, out_);
  if (cover <= 0.0) return half4(0);
  float side = smoothstep(-1.6, 1.6, max(left, right));
  float turn = smoothstep(-2.2, 2.2, front);
  float3 top = mix(clay, float3(1.0, 0.98, 0.90), 0.17 - 0.0006 * (u + v));
  float2 far = abs(float2(u, v) - above.xy) - above.zw;
  top = mix(top, shade, 0.50 * smoothstep(3.0 + gap * 0.35, -3.0 - gap * 0.35, max(far.x, far.y)));
  float down = clamp(mix(lowLeft, lowRight, turn) / thick + 1.0, 0.0, 1.0);
  float3 bright = clay * (1.02 - 0.13 * down);
  float3 dim = mix(clay, shade, 0.36 + 0.13 * down - 0.0007 * front);
  float3 colour = mix(top, mix(bright, dim, turn), side);
  float2 worn = clamp(1.0 - abs(float2(max(left, right) / 3.2, (front + 1.0) / 3.8)), 0.0, 1.0);
  worn *= worn * (3.0 - 2.0 * worn);
  float edge = worn.x * (0.32 - 0.16 * turn) + 0.16 * side * worn.y;
  edge *= 1.0 - 0.45 * night;
  colour = mix(colour, float3(1.0, 0.98, 0.92), edge);
  colour = mix(colour, shade, 0.30 * side * smoothstep(-3.5, 0.0, max(lowLeft, lowRight)));
  colour = mix(colour, colour * float3(0.62, 0.68, 0.86), 0.42 * night);
  colour = mix(colour, float3(1.0, 0.96, 0.84), shine * (1.0 - 0.5 * side));
  return half4(half3(colour * cover), cover);
}`;

/** Coral, peach, cream, gold, and round again. */
const CLAYS = ['#DE6B5B', '#EB9070', '#F3BE93', '#F5E9D3', '#F1D36B', '#A9C98A', '#6FB0AC', '#7C93C9', '#B58AC0'].map(
  (ink) => parseColor(ink) ?? WHITE,
);
const SLABS_EACH = 3.2;

export function slabColour(number: number): Colour {
  'worklet';
  const at = number / SLABS_EACH;
  const from = CLAYS[Math.floor(at) % CLAYS.length];
  const to = CLAYS[(Math.floor(at) + 1) % CLAYS.length];
  return mix(from, to, at - Math.floor(at));
}

export type Clay = { effect: SkRuntimeEffect; paint: SkPaint; shade: Colour; night: number };

export const newClay = (shade: string, dark: boolean): Clay => ({
  effect: compile(SLAB),
  paint: newPaint(),
  shade: parseColor(shade) ?? WHITE,
  night: dark ? 1 : 0,
});

/** Draws a slab with the middle of its top at 0, 0. `above` throws a shadow onto it from a height of `gap`. */
export function drawSlab(
  canvas: SkCanvas,
  { u, v, wide, deep }: Slab,
  number: number,
  { effect, paint, shade, night }: Clay,
  above?: Slab,
  gap = 0,
  shine = 0,
  thickness?: number,
) {
  'worklet';
  const thick = thickness ?? THICK;
  const [red, green, blue] = slabColour(number);
  const over = above ? [above.u - u + gap * 0.35, above.v - v, above.wide / 2, above.deep / 2] : [0, 0, -999, -999];
  const shader = effect.makeShader([
    wide,
    deep,
    red / 255,
    green / 255,
    blue / 255,
    ...over,
    gap,
    shade[0] / 255,
    shade[1] / 255,
    shade[2] / 255,
    night,
    shine,
    thick,
  ]);
  paint.setShader(shader);
  shader.dispose(); // the paint keeps what it needs
  const reach = ((wide + deep) / 2) * SIDE + 2;
  const rise = ((wide + deep) / 2) * DOWN + 2;
  // What lies on it hides most of its top.
  const bare =
    above && gap === 0 ? Math.abs(u - above.u) + Math.abs(v - above.v) + Math.abs(wide - above.wide) + Math.abs(deep - above.deep) : 999;
  const top = Math.min(rise, (bare + Math.abs(wide - deep) / 2) * DOWN + 3);
  canvas.drawRect({ x: -reach, y: -top, width: 2 * reach, height: top + rise + thick }, paint);
}
