import { Skia } from '@shopify/react-native-skia';
import { BLACK, parseColor } from '@/kit/numbers/colour';
import { SHARP } from './still';

/** Compiles a runtime shader. A browser says nothing of a mistake in it. */
export function compile(text: string) {
  const effect = Skia.RuntimeEffect.Make(text);
  if (!effect) throw new Error(`This shader does not compile:\n${text}`);
  return effect;
}

/** For runtime shaders: chance, from 0 to 1, from a place. */
export const HASH = `
float hash(float2 p) {
  float3 k = fract(p.xyx * 0.1031);
  k += dot(k, k.yzx + 33.33);
  return fract((k.x + k.y) * k.z);
}`;

/**
 * For runtime shaders: `inside` smooths an edge that is `far` points away over one pixel of the phone. `edge` and `band` are what is
 * left of an edge, and of a band with its half width, when they are blurred by `sigma`.
 */
export const EDGES = `
half inside(float far) {
  return half(clamp(far * ${SHARP.toFixed(3)} + 0.5, 0.0, 1.0));
}

float edge(float x, float sigma) {
  return 1.0 / (1.0 + exp(-1.702 * x / sigma));
}

float band(float x, float reach, float sigma) {
  return edge(x + reach, sigma) - edge(x - reach, sigma);
}`;

/** A colour as a runtime shader writes it. */
export const rgb = (colour: string) => `half3(${(parseColor(colour) ?? BLACK).map((channel) => (channel / 255).toFixed(4)).join(', ')})`;
