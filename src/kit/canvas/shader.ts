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

/**
 * For runtime shaders: a function `name` that reads some channels of a coarse picture, smooth as if it had many more pixels. A cubic
 * curve runs through them, for the price of four readings.
 */
export function smoothly(name: string, picture: string, channels: 'rg' | 'rgb') {
  const many = `float${channels.length}`;
  const read = (at: string) => `${many}(${picture}.eval(${at}).${channels})`;
  return `
${many} ${name}(float2 at) {
  at -= 0.5;
  float2 f = fract(at);
  at += 0.5 - f;
  float2 w0 = (1.0 - f) * (1.0 - f) * (1.0 - f) / 6.0;
  float2 w1 = (4.0 - 6.0 * f * f + 3.0 * f * f * f) / 6.0;
  float2 w3 = f * f * f / 6.0;
  float2 g0 = w0 + w1;
  float2 a = at - 1.0 + w1 / g0;
  float2 b = at + 1.0 + w3 / (1.0 - g0);
  ${many} top = mix(${read('b')}, ${read('float2(a.x, b.y)')}, g0.x);
  ${many} low = mix(${read('float2(b.x, a.y)')}, ${read('a')}, g0.x);
  return mix(top, low, g0.y);
}`;
}
