import { type SkCanvas, Skia } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { HASH } from '@/kit/canvas/shader';

/**
 * Speckle, fibres and clouds of paper, in points: white where the noise is high, black where it is low. A fibre is a noise that
 * changes quickly across and slowly down, and leans a little.
 */
const GRAIN = Skia.RuntimeEffect.Make(`
uniform float seed;
uniform float amount;
uniform float2 speckle;  // how fine, how strong
uniform float4 fibre;    // across, lean, down, strength
uniform float2 cloud;    // how fine, how strong
${HASH}
float noise(float2 q) {
  float2 i = floor(q);
  float2 f = q - i;
  i += seed;
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(hash(i), hash(i + float2(1, 0)), f.x), mix(hash(i + float2(0, 1)), hash(i + float2(1, 1)), f.x), f.y) - 0.5;
}

half4 main(float2 p) {
  float g = speckle.y * (hash(floor(speckle.x * p) + seed) - 0.5)
    + fibre.w * noise(float2(fibre.x * p.x + fibre.y * p.y, fibre.z * p.y))
    + cloud.y * noise(cloud.x * p);
  float a = abs(g) * amount;
  return g > 0.0 ? half4(half(a)) : half4(0.0, 0.0, 0.0, half(a));
}`);

/** The numbers of the shader, in its order. */
const PAPERS = {
  /** Printed card. Stronger fibres look like brushed metal. */
  stock: { amount: 0.06, noises: [1.4, 0.6, 0.7, 0.2, 0.05, 0.4, 0.02, 0.7] },
  /** Rough paper for watercolour. */
  watercolour: { amount: 1, noises: [1.5, 0.07, 0.9, 0.25, 0.07, 0.08, 0.02, 0.06] },
  /** A page of a notebook. */
  page: { amount: 0.07, noises: [1.4, 0.6, 0.8, 0.3, 0.06, 1, 0.018, 0.8] },
} as const;

export type PaperKind = keyof typeof PAPERS;

/** Lays the grain over all that is painted; a clip keeps it to a shape. For what is painted once. */
export function layGrain(canvas: SkCanvas, kind: PaperKind, seed = 0, amount: number = PAPERS[kind].amount) {
  if (!GRAIN) return;
  const paint = newPaint();
  paint.setShader(GRAIN.makeShader([seed, amount, ...PAPERS[kind].noises]));
  canvas.drawPaint(paint);
}
