import type { SkCanvas, SkPaint } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { compile } from '@/kit/canvas/shader';
import { lerp } from '@/kit/numbers/random';
import { drawStars, paintStars, type StarGroup } from './stars';
import { makeStars } from './town';

/** What a breath looks like while it is held, drawn in and let out: red, green and blue from 0 to 1. */
export const BREATH_COLOURS = [
  [0.91, 0.706, 0.439],
  [0.557, 0.773, 0.847],
  [0.498, 0.749, 0.682],
] as const;

/** Lengths are parts of the canvas; `breath` goes from 0, out, to 1, full. */
const ORB = compile(`
uniform float size;
uniform float breath;
uniform float3 core;

half4 main(float2 at) {
  float2 p = at / size - 0.5;
  float r = length(p);
  float edge = 0.16 + 0.16 * breath;

  // Two hazes that end softly, one in the other.
  float outer = clamp((0.24 + 0.22 * breath - r) / 0.1, 0, 1);
  float inner = clamp((0.2 + 0.2 * breath - r) / 0.06, 0, 1);
  float haze = 0.1 * outer * outer * (3 - 2 * outer) + 0.12 * inner * inner * (3 - 2 * inner);
  haze += 0.3 * exp(-max(0, r - edge) * 26) * outer;
  float3 colour = core * haze;
  float cover = haze;

  float disc = clamp((edge - r) * size + 0.5, 0, 1);
  if (disc > 0) {
    float far = length(p + float2(0, 0.04)) / 0.36;
    float3 white = float3(1, 0.965, 0.9);
    float3 navy = float3(0.075, 0.11, 0.21);
    float whites = pow(max(0, 1 - 2 * far), 1.25);
    float navies = pow(clamp(2 * far - 1, 0, 1), 1.25);
    // Between its colour and the navy lies a deeper tone of the same colour, not a grey.
    float3 deep = mix(core * core * 0.62, navy, navies);
    float3 body = mix(mix(core, white, whites), deep, smoothstep(0, 1, 1.5 * navies));
    // Soft bands of cloud, as on a far planet, that turn a little with each breath.
    float near = r / edge;
    float2 q = p / edge;
    float front = sqrt(max(0, 1 - near * near));
    float way = q.x / (0.7 + front);
    float bands = sin(7 * q.y + 1.3 * sin(3.4 * way + 2.6 * breath + 2 * q.y));
    body *= 1 + 0.035 * bands * front * smoothstep(0.15, 0.5, far);
    // A thin air around it glows in its own colour, most of all at the top.
    float up = 0.5 - 0.5 * q.y;
    float air = pow(near, 14) * (0.35 + 0.5 * up) + 0.12 * near * near * up;
    body = mix(body, mix(core, white, 0.15 + 0.45 * up), clamp(air, 0, 0.8));
    colour = mix(colour, body, disc * mix(1, 0.96, near));
    cover = mix(cover, 1, disc * mix(1, 0.96, near));
  }
  return half4(half3(colour), half(cover));
}`);

/** What the orb is drawn with, made once for each size. */
export type OrbArt = { size: number; dust: StarGroup[]; paint: SkPaint };

export const newOrb = (size: number): OrbArt => ({ size, dust: paintStars(makeStars(23, 40, size, size)), paint: newPaint() });

/** `hue` goes from 0 to 2 through the colours of a breath. */
export function drawOrb(canvas: SkCanvas, { size, dust, paint }: OrbArt, breath: number, hue: number) {
  'worklet';
  for (let i = 0; i < dust.length; i++) drawStars(canvas, dust[i], 0.15 + 0.08 * i);
  const before = hue < 1 ? 0 : 1;
  const [from, to, share] = [BREATH_COLOURS[before], BREATH_COLOURS[before + 1], hue - before];
  const shader = ORB.makeShader([size, breath, lerp(from[0], to[0], share), lerp(from[1], to[1], share), lerp(from[2], to[2], share)]);
  paint.setShader(shader);
  canvas.drawRect({ x: 0, y: 0, width: size, height: size }, paint);
  shader.dispose();
}
