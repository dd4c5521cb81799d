/**
 * Slime seen from above, in points around the middle of the plate. Drops and threads add up to one skin: where there is more,
 * it stands higher. Its height gives the way it faces, and that the light.
 */
export const slimeShader = (drops: number, threads: number) => `
uniform float4 drops[${drops}];     // where, how wide, and how much it counts
uniform float4 ends[${threads}];    // of each thread: where from, and where to
uniform float4 necks[${threads}];   // how thick at its ends and in the middle, and how far it hangs
uniform float2 count;
uniform float pixel;
uniform float lit;

const float REACH = 2.5;
const float RIM = 0.6;
const float SMOOTH = 1.8;

half4 main(float2 p) {
  float sum = 0.0;
  float2 slope = float2(0.0);
  // the shine falls on a smoother skin, or it would break to splinters where lumps join
  float level = 0.0;
  float2 calm = float2(0.0);
  float wide = 0.0;
  for (int i = 0; i < ${drops}; i++) {
    if (float(i) >= count.x) break;
    float2 d = (p - drops[i].xy) * float2(1.0, 1.1);
    float r2 = REACH * drops[i].z * drops[i].z;
    float w = max(0.0, 1.0 - dot(d, d) / r2);
    float much = w * drops[i].w;
    sum += w * much;
    slope -= 4.0 * much * d / r2;
    wide += w * much * drops[i].z;
    float v = max(0.0, 1.0 - dot(d, d) / (SMOOTH * r2));
    float soft = v * v * drops[i].w;
    level += v * soft;
    calm -= 6.0 * soft * d / (SMOOTH * r2);
  }
  for (int i = 0; i < ${threads}; i++) {
    if (float(i) >= count.y) break;
    float2 way = ends[i].zw - ends[i].xy;
    float far = max(1.0, length(way));
    way /= far;
    float2 q = p - ends[i].xy;
    float t = clamp(dot(q, way) / far, 0.0, 1.0);
    float2 side = float2(-way.y, way.x);
    float2 d = way * (dot(q, way) - t * far) + side * (dot(q, side) - necks[i].w * 4.0 * t * (1.0 - t) * way.x);
    float2 flare = exp(-float2(t, 1.0 - t) * far / (0.62 * necks[i].xy + 1.0));
    float thick = necks[i].z + dot(max(necks[i].xy - necks[i].z, 0.0), flare);
    float r2 = REACH * thick * thick;
    float w = max(0.0, 1.0 - dot(d, d) / r2);
    sum += w * w;
    slope -= 4.0 * w * d / r2;
    wide += w * w * thick;
    float v = max(0.0, 1.0 - dot(d, d) / (SMOOTH * r2));
    level += v * v * v;
    calm -= 6.0 * v * v * d / (SMOOTH * r2);
  }
  if (sum < 0.2) return half4(0.0);
  wide /= sum;
  float root = sqrt(sum);
  float high = (root - RIM) / (1.0 - RIM);
  slope /= 2.0 * root * (1.0 - RIM);
  float cover = clamp(0.5 + high / max(0.001, length(slope)) / pixel, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float up = sqrt(max(high, 0.0));
  float3 n = normalize(float3(-0.46 * wide * slope, up + 0.02));
  float thick = min(1.0, up * wide / 46.0);

  // light comes in at the upper left, and gathers before it leaves at the lower right
  float facing = dot(n, float3(-0.5, -0.6, 0.62));
  float3 colour = mix(float3(0.13, 0.40, 0.19), float3(0.40, 0.74, 0.38), smoothstep(-0.65, 0.85, facing));
  float through = smoothstep(0.25, 1.0, dot(n.xy, float2(0.6, 0.75))) * smoothstep(0.0, 0.35, n.z);
  colour += float3(0.20, 0.30, 0.05) * through * (1.0 - 0.55 * thick);
  colour = mix(colour, float3(0.30, 0.66, 0.33), 0.35 * thick);
  colour *= 1.0 - 0.35 * smoothstep(0.35, 0.0, n.z) * smoothstep(-0.2, 0.7, n.y);
  colour *= mix(0.72, 1.0, lit);

  calm /= 2.0 * sqrt(level) * (1.0 - RIM);
  float3 s = normalize(float3(-0.46 * wide * calm, up + 0.02));
  // the wet skin mirrors the window, with its bar, and the pale sky along its upper edge
  float2 m = s.xy - float2(-0.40, -0.44);
  m = float2(m.x * 0.94 + m.y * 0.34, m.y * 0.94 - m.x * 0.34);
  float2 pane = smoothstep(float2(0.20, 0.15), float2(0.16, 0.115), abs(m));
  float bar = smoothstep(0.012, 0.035, abs(m.x + 0.02));
  // a second one, behind us, slides about where the skin is nearly level
  float2 far = s.xy - float2(0.15, 0.13);
  far = float2(far.x * 0.9 - far.y * 0.43, far.y * 0.9 + far.x * 0.43);
  float2 soft = smoothstep(float2(0.075, 0.055), float2(0.05, 0.035), abs(far));
  float2 low = s.xy - float2(0.47, 0.50);
  float lamp = smoothstep(0.11, 0.05, length(low * float2(1.0, 1.5)));
  float sky = smoothstep(0.62, 0.95, -dot(s.xy, float2(0.5, 0.8)));
  colour = mix(colour, float3(0.88, 0.98, 0.84), (0.82 * pane.x * pane.y * bar) * mix(0.72, 1.0, lit));
  colour = mix(colour, float3(0.72, 0.93, 0.68), 0.42 * soft.x * soft.y * smoothstep(18.0, 40.0, wide) * mix(0.4, 1.0, lit));
  colour += (0.16 * lamp + 0.2 * sky) * float3(0.8, 1.0, 0.75) * lit;
  return half4(half3(clamp(colour, 0.0, 1.0)), 1.0) * half(cover);
}
`;
