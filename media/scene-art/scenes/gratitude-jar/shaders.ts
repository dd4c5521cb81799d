import { compile, HASH } from '@/kit/canvas/shader';

const MATERIALS = `
uniform shader wallMap;
uniform shader wallNrm;
uniform shader woodMap;
uniform shader woodNrm;
`;

/** The wall and the table under the room's lamp. The jar bends the same ones, so both share this. */
const SCENE = `
float3 shade(float3 colour, float3 normal, float bump, float3 tint) {
  float3 n = normalize(float3(normal.xy * bump, normal.z));
  float diff = saturate(dot(n, normalize(float3(-0.5, -0.6, 0.85))));
  return colour * tint * (0.45 + 0.75 * diff);
}
float3 sceneAt(float2 q) {
  if (q.y < tableY) {
    float3 wall = shade(float3(wallMap.eval(q).rgb), float3(wallNrm.eval(q).rgb) * 2.0 - 1.0, 0.3, wallTint.rgb);
    return wall * mix(1.0, 0.62, smoothstep(tableY - 44.0, tableY, q.y));
  }
  float3 wood = shade(float3(woodMap.eval(q).rgb), float3(woodNrm.eval(q).rgb) * 2.0 - 1.0, 1.0, woodTint.rgb);
  return wood * mix(0.5, 1.0, smoothstep(tableY, tableY + 46.0, q.y));
}
`;

/** The room without the jar. */
export const SCENERY = compile(`${MATERIALS}
uniform float tableY;
uniform float4 wallTint;
uniform float4 woodTint;
${SCENE}
half4 main(float2 p) { return half4(half3(sceneAt(p)), 1.0); }`);

/** The room through the jar: bent, split into colours and tinted towards the sides. */
export const REFRACT = compile(`${MATERIALS}
uniform float4 box;
uniform float tableY;
uniform float4 wallTint;
uniform float4 woodTint;
uniform float glow;
${SCENE}
half4 main(float2 p) {
  float hw = max(1.0, (box.z - box.x) / 2.0);
  float cx = box.x + hw;
  float u = clamp((p.x - cx) / hw, -1.0, 1.0);
  float a = abs(u);
  float v = clamp((p.y - box.y) / max(1.0, box.w - box.y), 0.0, 1.0);
  float sx = cx + hw * (0.9 * u + 0.32 * u * a * a * a * a);
  float sy = p.y + u * u * hw * 0.05;
  float disp = 0.022 * hw * a * a * a * a * sign(u);
  float3 colour = float3(sceneAt(float2(sx + disp, sy)).r, sceneAt(float2(sx, sy)).g, sceneAt(float2(sx - disp, sy)).b);
  colour *= mix(float3(0.93, 0.96, 0.94), float3(0.5, 0.62, 0.58), a * a * a * a * a);
  float g = glow * (1.0 - a * a) * smoothstep(0.25, 1.0, v);
  return half4(half3(colour + float3(1.0, 0.62, 0.3) * 0.2 * g), 1.0);
}`);

/** What `glow` adds to the view through the jar, alone, so that it can grow as the jar fills. */
export const WARM = compile(`
half4 main(float2 p) {
  float u = clamp((p.x - 50.0) / 50.0, -1.0, 1.0);
  float g = 0.2 * (1.0 - u * u) * smoothstep(0.25, 1.0, p.y / 170.0);
  return half4(half3(float3(1.0, 0.62, 0.3) * g), half(g));
}`);

/** The light on the glass, in jar units. */
export const GLASS = compile(`
uniform float glow;
float bump(float x, float w) { return exp(-x * x / (w * w)); }
float halfW(float y) { return y >= 34.0 ? 50.0 : 50.0 - 30.0 * sqrt(saturate((34.0 - y) / 20.0)); }
half4 main(float2 p) {
  float u = clamp((p.x - 50.0) / halfW(p.y), -1.0, 1.0);
  float a = abs(u);
  float body = smoothstep(30.0, 62.0, p.y) * (1.0 - smoothstep(138.0, 162.0, p.y));
  float spec = body * (0.5 * bump(u + 0.64, 0.075) + 0.55 * bump(u + 0.47, 0.022) + 0.26 * bump(u - 0.76, 0.05));
  float gleam = 0.5 * bump(p.y - 25.0, 4.5) * smoothstep(-0.95, -0.45, u) * (1.0 - smoothstep(-0.2, 0.25, u));
  float rim = smoothstep(0.9, 0.962, a) * (1.0 - smoothstep(0.962, 1.0, a));
  float sheen = 0.22 * a * a * a * a;
  float lineY = 158.5 + 6.5 * sqrt(max(0.0, 1.0 - u * u));
  float line = 0.45 * bump(p.y - lineY, 0.9) * (1.0 - 0.6 * a);
  float base = smoothstep(157.0, 166.0, p.y);
  float alpha = clamp(spec + gleam + 0.5 * rim + sheen + line + 0.1 * base, 0.0, 0.92);
  float3 colour = mix(float3(1.0), float3(0.78, 0.95, 0.9), smoothstep(0.75, 1.0, a));
  float3 warm = float3(1.0, 0.7, 0.38) * base * glow * 0.55;
  return half4(half3(colour * alpha + warm), half(saturate(alpha + 0.3 * base * glow)));
}`);

export const NOISE = `${HASH}
float vnoise(float2 p) {
  float2 i = floor(p);
  float2 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(hash(i), hash(i + float2(1, 0)), f.x), mix(hash(i + float2(0, 1)), hash(i + float2(1, 1)), f.x), f.y);
}
`;

/** Light that the glass gathers on the table. */
export const CAUSTIC = compile(`
uniform float2 c;
uniform float2 r;
uniform float glow;
${NOISE}
half4 main(float2 p) {
  float2 q = (p - c) / max(r, float2(1.0));
  float m = 1.0 - smoothstep(0.35, 1.0, length(q));
  float2 s = float2(5.0 * q.x, 2.2 * q.y);
  float ridge1 = 1.0 - abs(2.0 * vnoise(s + float2(3.1, 0.0)) - 1.0);
  float ridge2 = 1.0 - abs(2.0 * vnoise(1.9 * s + float2(0.0, 7.7)) - 1.0);
  float k = 0.42 * m * (0.35 + 0.7 * pow(ridge1, 7.0) + 0.5 * pow(ridge2, 9.0)) * glow;
  return half4(half3(float3(1.0, 0.72, 0.4) * k), half(k));
}`);

export const GRAIN = compile(`
uniform float amount;
${NOISE}
half4 main(float2 p) {
  float n = hash(floor(1.5 * p));
  float a = amount * abs(n - 0.5) * 2.0;
  return half4(half3(n > 0.5 ? a : 0.0), half(a));
}`);
