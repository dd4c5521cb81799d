import { compile } from '@/kit/canvas/shader';
import { GRAIN } from '../../shared/jet/shipped';

const PIXELS = (GRAIN.pixels / GRAIN.points).toFixed(4);

/**
 * One slab of clay stone, wood or metal, seen from above, for pictures that are painted once: clean, or under moss. `box` is its middle
 * and half its size; a round stone may be cut out of it.
 */
export const STONE = compile(`
uniform shader grain;
uniform float4 box;
uniform float4 hole;    // where a round stone lies, how large it is, and the gap around it
uniform float corner;
uniform float2 shift;   // each slab is another part of the rock
uniform float3 tone;
uniform float3 sunlight;
uniform float3 sky;
uniform float moss;     // 0 clean, 1 mossy
uniform float wide;     // how far the edge is round, in points
uniform float2 fibre;   // how the rock is drawn out: wood along its grain, metal as it was brushed
uniform float vein;     // how strong that is seen, 0 in stone

float edge(float2 p) {
  float2 q = abs(p - box.xy) - box.zw + corner;
  float far = length(max(q, 0.0)) + min(max(q.x, q.y), 0.0) - corner;
  return max(far, hole.z - length(p - hole.xy));
}

float dome(float2 p) {
  float in1 = clamp(-edge(p) / wide, 0.0, 1.0);
  return sqrt(1.0 - (1.0 - in1) * (1.0 - in1)) * wide * 0.72;
}

float dents(float2 p) {
  half3 g = grain.eval((p * mix(fibre, float2(1.0), moss * 0.7) + shift) * ${PIXELS}).rgb;
  return mix(float(g.r) * (2.2 - 0.9 * vein), float(g.b) * 1.5 + float(g.r) * 2.4, moss);
}

half4 main(float2 p) {
  float far = edge(p);
  if (far > 1.0) return half4(0.0);
  float2 slope = float2(dome(p + float2(1.0, 0.0)), dome(p + float2(0.0, 1.0))) - dome(p);
  slope += (float2(dents(p + float2(2.4, 0.0)), dents(p + float2(0.0, 2.4))) - dents(p - float2(0.6))) / 3.0;
  slope *= min(1.0, 1.25 / max(length(slope), 0.01));
  float3 n = normalize(float3(-slope, 1.0));
  float lit = max(0.0, (dot(n, float3(-0.466, -0.671, 0.577)) + 0.2) / 1.2);
  half3 g = grain.eval((p + shift) * ${PIXELS}).rgb;
  half3 broad = grain.eval((p * 0.37 + shift * 1.7) * ${PIXELS}).rgb;
  float3 clean = tone * (0.95 + 0.07 * float(broad.r) + 0.04 * float(g.r));
  clean *= 1.0 - 0.07 * smoothstep(0.5, 0.95, float(g.g)) * smoothstep(0.35, 0.75, float(broad.r)) * (1.0 - vein);
  float line1 = float(grain.eval((p * fibre + shift) * ${PIXELS}).r);
  float line2 = float(grain.eval((p * fibre * 2.3 + shift.yx) * ${PIXELS}).b);
  clean *= 1.0 + vein * (0.5 * (line1 - 0.5) - 0.22 * smoothstep(0.55, 0.2, line2));
  float3 green = tone * (0.76 + 0.16 * float(g.b) + 0.28 * float(broad.r) + 0.05 * float(g.g));
  green = mix(green, green * float3(1.05, 1.0, 0.88), smoothstep(0.4, 0.8, float(broad.b)));
  float3 c = mix(clean, green, moss);
  // Round edges gather the dark between the slabs.
  float inner = smoothstep(0.0, 7.0, -far);
  float3 light = sunlight * lit + sky * (0.55 + 0.45 * n.z) * (0.7 + 0.3 * inner);
  c *= light;
  float cover = clamp(0.5 - far, 0.0, 1.0);
  return half4(half3(c) * half(cover), half(cover));
}`);
