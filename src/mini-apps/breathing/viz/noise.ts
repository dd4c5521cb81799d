/** For runtime shaders: `hash`, chance from a place, and `noise`, the same made smooth. Both go from 0 to 1. */
export const NOISE = `
float hash(float2 p) {
  float3 k = fract(p.xyx * 0.1031);
  k += dot(k, k.yzx + 33.33);
  return fract((k.x + k.y) * k.z);
}

float noise(float2 p) {
  float2 cell = floor(p);
  float2 f = p - cell;
  f = f * f * (3.0 - 2.0 * f);
  float above = mix(hash(cell), hash(cell + float2(1.0, 0.0)), f.x);
  float below = mix(hash(cell + float2(0.0, 1.0)), hash(cell + float2(1.0, 1.0)), f.x);
  return mix(above, below, f.y);
}`;
