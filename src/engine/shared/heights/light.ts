import { compile } from '@/kit/canvas/shader';

/** Lights a picture of heights: sun or moon, the shadows that ridges throw, and one lamp. */
export const LIGHT = compile(`
uniform shader heights;
uniform shader grains;
uniform float detail;
uniform float relief;
uniform float3 sun;
uniform float3 matter;
uniform float3 sunlight;
uniform float3 sky;
uniform float3 lamp;
uniform float3 lamplight;
half4 main(float2 at) {
  float2 p = at * detail;
  float side = detail * 0.9;
  float h = heights.eval(p).r;
  float2 slope = (float2(heights.eval(p + float2(side, 0)).r, heights.eval(p + float2(0, side)).r) - h) * relief;
  float3 grain = grains.eval(p).rgb;
  float3 n = normalize(float3(-slope - (grain.rg - 0.5) * 0.42, 1));
  float above = max(heights.eval(p + sun.xy * detail * 4.0).r - h - 0.1, 0.0);
  float lit = max(dot(n, sun), 0.0) * (1.0 - min(above * 2.2, 0.5));
  float3 light = sky * (0.42 + 1.14 * h) + sunlight * lit * (0.78 + 0.44 * h);
  float2 way = lamp.xy - at;
  float far = length(way) / lamp.z;
  float glow = 1.0 / (1.0 + 9.0 * far * far) * max(1.0 - far * 0.55, 0.0);
  light += lamplight * glow * max(dot(n, normalize(float3(way / lamp.z * 1.6, 0.42))), 0.0);
  float3 damp = mix(float3(0.97, 0.86, 0.7), float3(1), smoothstep(0.22, 0.58, h));
  float3 colour = matter * damp * (0.84 + 0.32 * grain.b) * light;
  return half4(half3(colour / (0.82 + 0.26 * colour * colour)), 1);
}`);
