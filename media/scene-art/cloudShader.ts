import { HASH } from '@/kit/canvas/shader';

/** Clouds in space, for matter that is lit by a shader: `hash`, and `noise` from 0 to 1. */
export const NOISE = `
float hash(float3 p) {
  p = fract(p * 0.1031);
  p += dot(p, p.zyx + 31.32);
  return fract((p.x + p.y) * p.z);
}

float noise(float3 p) {
  float3 i = floor(p);
  float3 f = p - i;
  f = f * f * (3.0 - 2.0 * f);
  float4 low = float4(hash(i), hash(i + float3(1, 0, 0)), hash(i + float3(0, 1, 0)), hash(i + float3(1, 1, 0)));
  i.z += 1.0;
  float4 high = float4(hash(i), hash(i + float3(1, 0, 0)), hash(i + float3(0, 1, 0)), hash(i + float3(1, 1, 0)));
  float4 m = mix(low, high, f.z);
  return mix(mix(m.x, m.y, f.x), mix(m.z, m.w, f.x), f.y);
}
`;

/** Three sizes of it together. */
export const CLOUD = `${NOISE}
float cloud(float3 p) {
  return 0.54 * noise(p) + 0.29 * noise(p * 2.07 + 5.1) + 0.17 * noise(p * 4.3 + 9.7);
}
`;

/** On a plane: `hash`, and `noise` from 0 to 1. */
export const PLANE_NOISE = `${HASH}
float noise(float2 p) {
  float2 i = floor(p);
  float2 f = p - i;
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(hash(i), hash(i + float2(1, 0)), f.x), mix(hash(i + float2(0, 1)), hash(i + 1.0), f.x), f.y);
}`;
