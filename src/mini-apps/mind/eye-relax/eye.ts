import { BlendMode, FilterMode, MipmapMode, type SkCanvas, Skia, type SkPaint, type SkShader, TileMode } from '@shopify/react-native-skia';
import { around, fill, inside, line, newPaint } from '@/kit/canvas/brush';
import { softLight } from '@/kit/canvas/light';
import { compile, rgb } from '@/kit/canvas/shader';
import { paintStill, SHARP, type Still } from '@/kit/canvas/still';
import { hash01 } from '@/kit/numbers/random';
import type { Stage } from './stage';

/**
 * An eye drawn with light on the night. It shuts as eyes do: the upper lid comes down and meets the lower one in a soft bow.
 * All sizes are in the eye's own unit, 0.46 of its width.
 */
export type EyeArt = { stills: Still[]; images: SkShader[]; paint: SkPaint };

const HALF = 1 / 0.92; // half of its width
const IRIS = 0.42;
const PUPIL = 0.18;
/** The pictures are painted so many pixels to the unit. */
const DETAIL = 240;

const disc = (radius: number) => Skia.PathBuilder.Make().addCircle(0, 0, radius).detach();

function paintBall(canvas: SkCanvas) {
  const white = around([0, 0.08], 1.1, [
    [0, '#E2E8F7'],
    [0.36, '#C9D3EC'],
    [0.74, '#8394C2'],
    [1, '#4C5B8E'],
  ]);
  canvas.drawRect({ x: -HALF, y: -0.6, width: 2 * HALF, height: 1.2 }, white);
  canvas.drawCircle(0.07 - HALF, 0.015, 0.075, fill('#C496B2', 0.6, 0.03));
}

function paintIris(canvas: SkCanvas) {
  canvas.drawCircle(0, 0, IRIS, fill('#2B426E', 0.55, 0.012));
  const ground = around([0, 0], IRIS, [
    [0.3, '#2B4F78'],
    [0.46, '#3C6E9E'],
    [0.62, '#5FA0C9'],
    [0.76, '#4B86B4'],
    [0.91, '#2B4F78'],
    [1, '#182C50'],
  ]);
  canvas.drawCircle(0, 0, 0.985 * IRIS, ground);
  // Threads run from the pupil outwards: pale ones near it, dark ones between them.
  for (let i = 0; i < 230; i++) {
    const angle = (i / 230) * 2 * Math.PI + 0.03 * hash01(i);
    const from = PUPIL * (0.98 + 0.25 * hash01(1.3 * i));
    const to = IRIS * (0.62 + 0.33 * hash01(2.9 * i));
    const bend = angle + 0.07 * (hash01(4.1 * i) - 0.5);
    const width = 0.004 + 0.005 * hash01(3.3 * i);
    const thread = hash01(7.7 * i) > 0.42 ? line('#B8E6FF', width, 0.1 + 0.24 * hash01(i)) : line('#122952', width, 0.26);
    canvas.drawLine(from * Math.cos(angle), from * Math.sin(angle), to * Math.cos(bend), to * Math.sin(bend), thread);
  }
  canvas.drawCircle(0, 0, 1.07 * PUPIL, fill('#0B1430', 0.7, 0.012));
  canvas.drawCircle(0, 0, PUPIL, fill('#0B1430'));
  // Light that has crossed the eye lies on the far side of the iris.
  inside(canvas, disc(IRIS), () => canvas.drawCircle(0.12, 0.24, 0.15, fill('#AAE1FF', 0.26, 0.07)));
}

export function newEyeArt(): EyeArt {
  const stills = [
    paintStill([-HALF, -0.6, 2 * HALF, 1.2], paintBall, DETAIL),
    paintStill([-1.05 * IRIS, -1.05 * IRIS, 2.1 * IRIS, 2.1 * IRIS], paintIris, DETAIL),
  ];
  return { stills, images: [...stills.map(shaderOf), LID], paint: newPaint() };
}

const GLOW = softLight(
  '#8CBDFF',
  [
    [0, '#8CBDFF', 0.2],
    [0.45, '#8CBDFF', 0.12],
    [0.75, '#80B3FF', 0.035],
    [1, '#80B3FF', 0],
  ],
  BlendMode.Plus,
);
/** Brightest where the lid lies over the ball of the eye; at its rim it melts into the night. */
const LID = Skia.Shader.MakeRadialGradient(
  { x: 0, y: 0 },
  1,
  ['#5C6EAD', 'rgba(77,94,156,0.98)', 'rgba(56,71,128,0.82)', 'rgba(43,56,110,0.32)', 'rgba(36,48,102,0)'].map(Skia.Color),
  [0, 0.3, 0.55, 0.78, 1],
  TileMode.Clamp,
);

const LASH_COUNT = 31;
/** Where each lash grows, how long it is and how far it leans out: they fan. */
const LASHES = Array.from({ length: LASH_COUNT }, (_, i) => {
  const t = 0.08 + (0.87 * (i + 0.16 * Math.sin(i * 2.4))) / (LASH_COUNT - 1);
  const long = (0.07 + 0.17 * Math.sin(Math.PI * (0.1 + 0.68 * t))) * (0.9 + 0.1 * Math.sin(i * 1.9));
  return [HALF * (2 * t - 1), long, long * 1.9 * (t - 0.44)];
}).flat();

/** All but the glow in one go: the lids are parabolas, and a phone would need a dozen clips and outlines for what lies along them. */
const EYE = compile(`
uniform shader ball;
uniform shader iris;
uniform shader lid;
uniform float open; // from 1 to 0
uniform float look; // from -1 (left) to 1
uniform float pixel;
uniform float3 lashes[${LASH_COUNT}];

float4 over(float4 below, float3 colour, float cover) {
  return below * (1.0 - cover) + float4(colour, 1.0) * cover;
}
/** How much a pixel sees of a line, which may be thinner than itself. */
float seen(float away, float reach) {
  return saturate((reach - away) / pixel + 0.5) - saturate((-reach - away) / pixel + 0.5);
}
float shine(float2 p, float radius) {
  return 0.93 * (1.0 - smoothstep(0.6, 1.0, length(p) / radius));
}

half4 main(float2 p) {
  // Half of these is how far the lids stand from the middle: relaxed, they touch the iris.
  float upper = mix(0.56, -0.83, open);
  float lower = mix(0.58, 0.84, open);
  float across = p.x / ${HALF};
  float bow = max(0.0, 1.0 - across * across);
  float away = p.y - 0.5 * upper * bow;
  float steep = 1.0 / length(float2(1.0, upper * across / ${HALF}));
  float lowerSteep = 1.0 / length(float2(1.0, lower * across / ${HALF}));
  float belowLid = saturate(away * steep / pixel + 0.5);
  float aboveLower = (0.5 * lower * bow - p.y) * lowerSteep;
  float4 colour = float4(0.0);

  float opening = belowLid * saturate(aboveLower / pixel + 0.5) * step(0.03, open);
  if (opening > 0.0) {
    float4 threads = float4(iris.eval(p - float2(${0.1 * HALF} * look, 0.0)));
    colour = float4(ball.eval(p)) * (1.0 - threads.a) + threads;
    colour = over(colour, float3(1.0), max(shine(p + float2(0.12, 0.14), 0.095), 0.9 * shine(p + float2(0.01, 0.05), 0.024)));
    float shade = 1.0 - pow(0.918, clamp((0.205 - away * steep) / 0.031, 0.0, 6.0));
    colour = over(colour, float3(${rgb('#141F4D')}), shade) * opening;
  }

  // A narrow fold while the eye is open, a whole soft dome when it is shut.
  float4 skin = float4(lid.eval(float2(length((p - float2(0.0, 0.1 - 0.26 * open)) / float2(1.22, 0.8 - 0.12 * open)), 0.0))) * (1.0 - belowLid);
  colour = colour * (1.0 - skin.a) + skin;

  // Lines that swell towards their middle, as a pen draws them.
  float crease = max(0.0, 1.0 - across * across / 0.81);
  float fold = 0.8 + 0.24 * open;
  float foldSteep = 1.0 / length(float2(1.0, fold * across / ${0.81 * HALF}));
  colour = over(colour, float3(${rgb('#A8C2FF')}), 0.32 * seen(abs(p.y + 0.12 + 0.5 * fold * crease) * foldSteep, 0.00875 * crease * foldSteep));
  colour = over(colour, float3(${rgb('#C7D6FF')}), 0.4 * step(0.0001, bow) * seen(abs(aboveLower), 0.006));
  colour = over(colour, float3(${rgb('#C7D6FF')}), 0.92 * seen(abs(away) * steep, 0.02125 * bow * steep));

  // Lashes curl up when the eye is open, and down when it is shut.
  if (abs(away) > 0.27) return half4(colour);
  float up = 0.78 - 1.72 * open;
  float lash = 0.0;
  for (int i = 0; i < ${LASH_COUNT}; i++) {
    float3 l = lashes[i];
    float2 q = p - float2(l.x, 0.5 * upper * (1.0 - l.x * l.x / ${HALF * HALF}));
    if (abs(q.x) > 0.27) continue;
    float2 tip = float2(l.z, l.y * up);
    float2 bend = float2(0.72 * l.z + 0.006, l.y * (0.34 * up + 0.13));
    float size = max(dot(tip, tip), 0.0001);
    float part = dot(q, tip) / size;
    float early = max(dot(bend, tip) / size, 0.05);
    float t = part / (early + sqrt(max(early * early + (1.0 - 2.0 * early) * part, 0.0)));
    if (t < 0.0 || t > 1.0) continue;
    float2 aside = q - 2.0 * t * (1.0 - t) * bend - t * t * tip;
    lash = max(lash, seen(length(aside), (1.0 - t) * mix(0.013, 0.009, t)));
  }
  return half4(over(colour, float3(${rgb('#C7D6FF')}), 0.85 * lash));
}`);

/** A still where it was painted, for a shader. */
function shaderOf({ image, place }: Still) {
  const matrix = Skia.Matrix()
    .translate(place.x, place.y)
    .scale(1 / DETAIL, 1 / DETAIL);
  return image.makeShaderOptions(TileMode.Decal, TileMode.Decal, FilterMode.Linear, MipmapMode.Linear, matrix);
}

const PLACE = { x: -1.3, y: -0.9, width: 2.6, height: 1.7 };

/** `open` goes from 1 to 0, `look` from -1 (left) to 1. */
export function drawEye(
  canvas: SkCanvas,
  { cx, cy, eyeWidth }: Stage,
  { images, paint }: EyeArt,
  open: number,
  look: number,
  fade: number,
) {
  'worklet';
  const unit = 0.46 * eyeWidth;
  canvas.save();
  canvas.translate(cx, cy);
  canvas.scale(unit, unit);

  canvas.save();
  canvas.scale(1.75, 1.15);
  GLOW.setAlphaf(fade);
  canvas.drawCircle(0, 0, 1, GLOW);
  canvas.restore();

  const eye = EYE.makeShaderWithChildren([open, look, 1 / unit / SHARP, ...LASHES], images);
  paint.setShader(eye);
  paint.setAlphaf(fade);
  canvas.drawRect(PLACE, paint);
  eye.dispose();
  canvas.restore();
}
