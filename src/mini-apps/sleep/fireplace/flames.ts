import { BlendMode, type SkCanvas, Skia, type SkPaint, type SkShader } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { drawCoarse, newCoarse } from '@/kit/canvas/coarse';
import { compile } from '@/kit/canvas/shader';
import type { FlameId } from './data';
import type { Fireplace } from './fireplace';
import { SMOKE } from './pictures';
import type { FireLayout } from './sim';

/** Red, green and blue from 0 to 1. */
type Light = readonly [number, number, number];

/** `c1` is thin flame, `c2` its body, `c3` the hottest core; `glow` is the light that embers and room take from it. */
export type FlamePalette = { c1: Light; c2: Light; c3: Light; glow: Light };

export const FLAMES: Record<FlameId, FlamePalette> = {
  classic: { c1: [0.55, 0.06, 0.02], c2: [1, 0.42, 0.06], c3: [1, 0.9, 0.55], glow: [1, 0.55, 0.22] },
  copper: { c1: [0.03, 0.22, 0.32], c2: [0.12, 0.72, 0.62], c3: [0.75, 1, 0.85], glow: [0.35, 0.9, 0.75] },
  twilight: { c1: [0.28, 0.05, 0.42], c2: [0.85, 0.32, 0.78], c3: [1, 0.82, 0.95], glow: [0.85, 0.45, 0.95] },
};

/** Adds light to a picture, in colours that are mixed from its red, its green and its blue. */
function newLight(red: Light, green: Light, blue: Light): SkPaint {
  const paint = newPaint(BlendMode.Plus);
  const rows = [0, 1, 2].flatMap((channel) => [red[channel], green[channel], blue[channel], 0, 0]);
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([...rows, 0, 0, 0, 1, 0]));
  return paint;
}

const times = (a: Light, b: Light): Light => [a[0] * b[0], a[1] * b[1], a[2] * b[2]];

function newLights({ glow, c3 }: FlamePalette) {
  // The eye gets used to the colour of a fire and takes some of it away.
  const [r, g, b] = glow.map((channel) => channel + 0.16 * (1 - channel));
  return {
    /** For what was painted in the light of a white fire. */
    room: newLight([r, 0, 0], [0, g, 0], [0, 0, b]),
    /** For what was painted as dim, bright and pale glow. */
    embers: newLight(times(glow, [0.9, 0.3, 0.12]), times(glow, [1, 0.72, 0.42]), times(c3, [1, 0.95, 1])),
    /** The same glow when it has cooled to its darkest colour. */
    dying: newLight(times(glow, [0.8, 0.2, 0.08]), times(glow, [0.95, 0.3, 0.12]), times(glow, [1, 0.42, 0.2])),
  };
}

export const LIGHTS = { classic: newLights(FLAMES.classic), copper: newLights(FLAMES.copper), twilight: newLights(FLAMES.twilight) };

const FIRE = compile(`
uniform shader smoke;
uniform float2 origin;
uniform float2 size;
uniform float4 lift;    // how far the air has risen: slow and quick whirls, and the two sheets of flame
uniform float heat;
uniform float flare;
uniform float pokeX;
uniform float spread;
uniform float front;
uniform float pile;     // how high the logs lie that hide the foot of the flames
uniform float3 c1;
uniform float3 c2;
uniform float3 c3;

float3 at(float2 cell) { return float3(smoke.eval(cell * ${SMOKE.pixels / SMOKE.cells}.0).rgb); }

half4 main(float2 p) {
  float2 u = (p - origin) / size;
  float y = 1.0 - u.y;
  float seat = 11.0 * front;

  // Hot air leans and curls, the more the higher it is.
  float3 slow = at(float2(3.0 * u.x + seat, 1.7 * y - lift.x));
  float3 quick = at(float2(8.0 * u.x + seat, 3.4 * y - lift.y));
  float x = u.x - 0.5 + (slow.g - 0.5) * 0.5 * y + (quick.g - 0.5) * 0.14 * sqrt(max(y, 0.0));

  float poke = 3.2 * (u.x - pokeX);
  float h = clamp(heat * (0.7 + 0.5 * slow.r) + 0.5 * flare * exp(-poke * poke), 0.0, 1.6);
  float height = (0.1 + 0.62 * h) * (1.0 - 0.6 * front);
  float reach = spread * 0.56 * (0.6 + 0.4 * min(h, 1.0));
  float side = clamp(1.0 - x * x / (reach * reach), 0.0, 1.0);

  // Two sheets of flame, one behind the other, each with tongues of its own.
  float2 tongue = float2(at(float2(7.0 * x + 3.0 + seat, lift.z)).b, at(float2(10.0 * x + 9.0 + seat, 5.0 - lift.w)).b);
  tongue = 1.0 - abs(2.0 * tongue - 1.0);
  tongue *= tongue * (2.2 - 1.2 * tongue);
  float2 d = max(y - pile * side, 0.0) / max(height * sqrt(side) * (0.22 + 1.0 * tongue), 0.001);
  float2 sheet = clamp(1.0 - d + (quick.r - 0.5) * 1.3 * min(d, 1.0), 0.0, 1.0);
  float F = (sheet.x * 0.6 + sheet.y * 0.45) * smoothstep(0.0, 0.45, side + 0.5 * (quick.g - 0.5));
  // Next to the wood the gas has hardly caught; it shines a little above it.
  F *= (0.25 + 1.1 * quick.r) * smoothstep(0.015, 0.07 + 0.1 * quick.g, y) * smoothstep(0.08, 0.17, h);
  F = clamp(F, 0.0, 1.0);

  float3 c = mix(mix(c1, c2, smoothstep(0.03, 0.32, F)), c3, smoothstep(0.34, 0.95, F));
  float a = smoothstep(0.02, 0.42, F) * (1.0 - 0.7 * front);
  // Thick flame hides what is behind it, thin flame only adds its light.
  return half4(half3(c * a), half(a * a));
}`);

/** Flames have no edges that a finer picture would show. */
const FLAME = newCoarse(FIRE, 3);
/** Cells that the air rises in a second: slow and quick whirls, and the two sheets of flame. */
const RISE = [0.8, 1.6, -0.45, 0.6];

/** Flames behind the logs, or the fainter ones that lick before them. */
export function drawFlames(
  canvas: SkCanvas,
  { t, heat, flare, pokeX, logs, pile }: Fireplace,
  { fbX, fbW, fbTop, grate, logD, s }: FireLayout,
  { c1, c2, c3 }: FlamePalette,
  smoke: SkShader,
  layer: 'back' | 'front',
) {
  'worklet';
  const front = layer === 'front' ? 1 : 0;
  const strength = heat * (front ? 0.45 : 1);
  const height = grate - fbTop + 8 * s;
  const spread = 0.5 + Math.min(0.3, 0.06 * logs.length);
  const quick = 1.25 + 0.4 * front;
  const seat = front ? 0 : (0.75 * pile * logD) / height;
  // The smoke repeats, so a long night need not wear out its numbers.
  const lift = RISE.map((speed, i) => (t * speed * (i < 2 ? quick : 1)) % SMOKE.cells);
  const look = [fbX, fbTop, fbW, height, ...lift, strength, flare, pokeX, spread, front, seat, ...c1, ...c2, ...c3];
  // Nothing burns above the highest tongue, so the phone need not look there.
  const tallest = Math.min(1, seat + 1.25 * (0.1 + 0.62 * Math.min(1.6, 1.2 * strength + 0.5 * flare)) * (1 - 0.6 * front));
  drawCoarse(canvas, FLAME, look, [smoke], { x: fbX, y: fbTop + (1 - tallest) * height, width: fbW, height: tallest * height });
}
