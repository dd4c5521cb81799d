import { HASH, smoothly } from '@/kit/canvas/shader';
import { SILL } from './place';
import { CELL } from './yard';

/** What is so high is drawn this much further up: one looks down on the yard from the gate. */
export const LIFT = 0.72;

const LIGHTS = `
uniform float scale;
uniform float3 sun;
uniform float3 sunlight;
uniform float3 sky;
uniform shader grains;
float rough(float2 p) { return grains.eval(p * 1.6).r + 0.5 * grains.eval(p * 5.0 + 40.0).r - 0.75; }
float3 snow(float3 n, float lit, float open) {
  // Light goes into snow: what looks away from it is blue, not black.
  float facing = clamp((dot(n, sun) + 0.22) / 1.22, 0.0, 1.0);
  return float3(0.97, 0.98, 1.0) * (sky * open * (0.72 + 0.28 * n.z) + sunlight * facing * lit);
}`;

/** The yard: heights in cells, red for whole halves of a point and green for the rest. */
export const YARD = `
uniform shader cells;
uniform shader stones;
${LIGHTS}
${HASH}
${smoothly('soft', 'cells', 'rg')}
float deep(float2 p) {
  float2 c = cells.eval((p - float2(0, ${SILL}.0)) / ${CELL}.0 + 0.5).rg;
  return c.r * 127.5 + c.g * 0.5;
}
float fine(float2 p) {
  float2 c = soft((p - float2(0, ${SILL}.0)) / ${CELL}.0 + 0.5);
  return c.r * 127.5 + c.g * 0.5;
}
half4 main(float2 at) {
  float2 p = at / scale;
  // From the highest that may hide this place down to the ground.
  float t = 78.0;
  float past = 0.0;
  for (int i = 0; i < 13; i++) {
    float gap = deep(p + float2(0, t * ${LIFT})) - t;
    if (gap >= 0.0) {
      t += 6.0 * gap / max(gap - past, 0.01);
      break;
    }
    past = gap;
    t -= 6.0;
  }
  t = max(t, 0.0);
  float2 q = p + float2(0, t * ${LIFT});
  float h = fine(q);
  float bump = rough(q);
  float2 slope = float2(fine(q + float2(2.2, 0)), fine(q + float2(0, 2.2))) - h;
  slope /= 2.2;
  float2 grain = float2(rough(q + float2(1.1, 0)), rough(q + float2(0, 1.1))) - bump;
  float3 n = normalize(float3(-slope - grain * 1.5, 1.0));
  float lit = 1.0;
  float rise = sun.z / length(sun.xy);
  float2 way = normalize(sun.xy);
  float far = 5.0;
  for (int i = 0; i < 5; i++) {
    lit = min(lit, 1.0 - (deep(q + way * far) - h - 1.0 - far * rise) / (2.0 + 0.16 * far));
    far *= 1.7;
  }
  lit = clamp(lit, 0.0, 1.0);
  float around = 0.25 * (deep(q + float2(11, 0)) + deep(q - float2(11, 0)) + deep(q + float2(0, 11)) + deep(q - float2(0, 11)));
  float open = clamp(1.0 - (around - h) * 0.024, 0.5, 1.06);
  float3 white = snow(n, lit, open);
  white += 0.35 * sunlight * lit * step(0.9965, hash(floor(q * 1.5)));
  float3 bare = stones.eval(q - float2(0, ${SILL}.0)).rgb * (sky * open * 0.86 + sunlight * lit * 0.62);
  float cover = smoothstep(0.5, 2.6, h + bump * 3.4);
  float3 colour = mix(bare, white, cover);
  return half4(half3(colour / (0.86 + 0.17 * colour * colour)), 1);
}`;

/** One piece of snow on the blade or in the air, around its middle. */
export const LUMP = `
uniform float4 size;
uniform float2 turn;
uniform float2 from;
${LIGHTS}
float high(float2 q) {
  float2 l = float2(q.x * turn.x + q.y * turn.y, q.y * turn.x - q.x * turn.y) / size.xy;
  float e = dot(l * l, l * l);
  float2 o = l * size.xy + from;
  float lumps = grains.eval(o * 0.8).r + 0.12 * grains.eval(o * 2.2).r - 0.56;
  return size.z * (sqrt(max(1.0 - e, 0.0)) * (1.0 + 0.5 * lumps) + 0.26 * lumps) - size.z * 0.14;
}
half4 main(float2 at) {
  float2 p = at / scale;
  float t = size.z * 1.5;
  float stride = t / 16.0;
  float past = 0.0;
  bool hit = false;
  for (int i = 0; i < 17; i++) {
    float gap = high(p + float2(0, t * ${LIFT})) - t;
    if (gap >= 0.0) {
      if (i > 0) t += stride * gap / max(gap - past, 0.01);
      hit = true;
      break;
    }
    past = gap;
    t -= stride;
  }
  if (!hit) return half4(0);
  float2 q = p + float2(0, t * ${LIFT});
  float h = high(q);
  float2 slope = (float2(high(q + float2(1.6, 0)), high(q + float2(0, 1.6))) - h) / 1.6;
  float3 n = normalize(float3(-slope, 1.0));
  float3 colour = snow(n, 1.0, 0.72 + 0.28 * smoothstep(0.0, size.z * 0.7, h));
  half cover = half(smoothstep(-0.2, 1.6, h));
  return half4(half3(colour / (0.86 + 0.17 * colour * colour)) * cover, cover);
}`;

/** A rolled ball, around its middle. It wears the layers that it was rolled from. */
export const BALL = `
uniform float radius;
uniform float3 a;
uniform float3 b;
uniform float3 c;
${LIGHTS}
float skin(float3 n) {
  float3 o = float3(dot(n, a), dot(n, b), dot(n, c));
  float layer = sin(9.0 * atan(o.y, o.x) + 7.0 * o.z);
  return 0.06 * layer * (1.0 - o.z * o.z) + 0.6 * grains.eval(o.xy * 34.0 + 60.0 + 30.0 * sign(o.z)).r + 0.4 * grains.eval(o.yz * 120.0 + 200.0).r;
}
half4 main(float2 at) {
  float2 s = at / scale / radius;
  float far = length(s);
  if (far > 1.04) return half4(0);
  s *= min(1.0, 0.999 / max(far, 0.001));
  // Across, away from the eye's foot, and up, as the yard has them.
  float z = sqrt(max(0.0, 1.0 - dot(s, s)));
  float3 n = float3(s.x, s.y * 0.81 + z * 0.58, z * 0.81 - s.y * 0.58);
  float here = skin(n);
  float3 e = 0.035 * normalize(float3(-n.y, n.x, 0.001));
  float3 f = cross(n, e);
  n = normalize(n - 24.0 * (e * (skin(normalize(n + e)) - here) + f * (skin(normalize(n + f)) - here)));
  float3 colour = snow(n, 1.0, 0.96 + 0.3 * smoothstep(-0.9, 0.5, n.z)) * (0.95 + 0.3 * here);
  half cover = half(clamp((1.0 - far) * radius * scale + 0.5, 0.0, 1.0));
  return half4(half3(colour / (0.86 + 0.17 * colour * colour)) * cover, cover);
}`;
