import { compile } from '@/kit/canvas/shader';

const NOISE = `
float hash(float3 p) {
  float3 q = fract(p * float3(0.1031, 0.1130, 0.0973));
  q += dot(q, q.yzx + 33.33);
  return fract((q.x + q.y) * q.z);
}
float noise(float3 p) {
  float3 i = floor(p);
  float3 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  float4 low = float4(hash(i), hash(i + float3(1, 0, 0)), hash(i + float3(0, 1, 0)), hash(i + float3(1, 1, 0)));
  float4 high = float4(hash(i + float3(0, 0, 1)), hash(i + float3(1, 0, 1)), hash(i + float3(0, 1, 1)), hash(i + float3(1, 1, 1)));
  float4 at = mix(low, high, f.z);
  return mix(mix(at.x, at.y, f.x), mix(at.z, at.w, f.x), f.y);
}
float fbm(float3 p) {
  return 0.5 * noise(p) + 0.27 * noise(p * 2.1 + 3.1) + 0.15 * noise(p * 4.3 + 7.7) + 0.08 * noise(p * 8.9 + 1.3);
}`;

/**
 * The skin of a ball, front and back side by side, each seen from its pole, so that a ball can show any side.
 * Red: how light the grain is. Green: veins and pores.
 */
export const SKIN = compile(`${NOISE}
uniform float tile;
uniform float clear;
// Fewer shades make a smaller file, and the grain hides their steps.
half few(float x) { return half(floor(clamp(x, 0.0, 1.0) * 63.0 + 0.5) / 63.0); }
half4 main(float2 p) {
  float back = step(tile, p.x);
  float2 at = ((p - float2(back * tile, 0)) / tile * 2.0 - 1.0) * 1.08;
  float far = dot(at, at);
  float3 n = float3(2.0 * at, 1.0 - far) / (1.0 + far);
  n.z *= 1.0 - 2.0 * back;
  if (clear < 0.5) {
    // Cut from a trunk that stands along y: rings around its heart, pores along it.
    float3 bent = n + 0.16 * (float3(noise(n * 1.7), noise(n * 1.9 + 9.0), noise(n * 1.6 + 4.0)) - 0.5);
    float trunk = length(bent.xz - float2(1.5, 0.5));
    float ring = trunk * 7.5 + 0.9 * noise(bent * float3(2.4, 0.7, 2.4)) + 0.35 * noise(bent * 6.0);
    float year = fract(ring);
    float late = smoothstep(0.2, 0.85, year) * (1.0 - smoothstep(0.86, 1.0, year));
    float strength = hash(float3(floor(ring), 3.0, 1.0));
    float fibre = noise(float3(n.x * 30.0, n.y * 2.6, n.z * 30.0)) + 0.5 * noise(float3(n.x * 60.0, n.y * 5.0, n.z * 60.0)) - 0.75;
    float pore = smoothstep(0.7, 0.92, noise(float3(n.x * 44.0, n.y * 5.0, n.z * 44.0) + 5.0));
    // Broad bands of darker heartwood, and fine rings that come and go.
    float heart = fbm(float3(trunk * 3.2, n.y * 0.5, 2.0));
    float tone = 0.64 + 0.75 * (heart - 0.5) - 0.26 * strength * strength * late + 0.13 * fibre;
    return half4(few(tone), few(0.6 * pore * (0.3 + 0.7 * late)), 0, 1);
  }
  // Stone: clouds, and veins where two of them meet.
  float3 bent = n * 1.3 + 1.1 * float3(fbm(n * 1.4 + 3.0), fbm(n * 1.4 + 17.0), fbm(n * 1.5 + 31.0));
  float cloud = fbm(bent * 1.5 + 5.0);
  float vein = exp(-pow((fbm(bent * 1.25) - 0.5) / 0.028, 2.0)) * smoothstep(0.3, 0.6, fbm(n * 2.2 + 40.0));
  float hair = exp(-pow((fbm(bent * 2.6 + 60.0) - 0.52) / 0.014, 2.0)) * 0.5;
  return half4(few(0.5 + 2.1 * (cloud - 0.48)), few(vein + hair * 0.6), 0, 1);
}`);

/** Coarse linen in low light from the upper left. It repeats after 1024 pixels, as its pictures do. */
export const CLOTH = compile(`
uniform shader map;
uniform shader normals;
half4 main(float2 p) {
  float3 n = float3(normals.eval(p).rgb) * 2.0 - 1.0;
  n = normalize(float3(n.xy * 1.1, n.z));
  float3 to = normalize(float3(-0.5, -0.6, 0.62));
  float3 cloth = float3(map.eval(p).rgb) * float3(0.72, 0.4, 0.2) * (0.45 + 0.75 * max(dot(n, to), 0.0)) * 0.85;
  // Each thread is spun of finer ones.
  cloth *= 0.42 + 0.72 * float(map.eval(float2(p.y, -p.x) * 4.0).g);
  cloth = mix(float3(dot(cloth, float3(0.35, 0.5, 0.15))) * float3(1.25, 0.95, 0.72), cloth, 0.72);
  return half4(half3(cloth), 1);
}`);
