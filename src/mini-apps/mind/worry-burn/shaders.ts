import { Skia } from '@shopify/react-native-skia';

// A phone may refuse a shader: then it is null, and the paper burns more plainly.

/** Pixels across the map of what holds the fire back. */
export const MAP = 192;
/** The most that this may be. */
export const MOST_RAGGED = 0.145;

/** The burn field, for which `held` is painted ahead: one look instead of eight hashes. `chance` is a tile of random dots. */
const FIELD = `
uniform shader held;
uniform shader chance;
uniform float2 origin;
uniform float2 size;
uniform float4 p01;
uniform float4 p23;
uniform float4 starts;
uniform float b;
uniform float time;
float flicker(float2 p) {
  float2 f = fract(p);
  return float(chance.eval(floor(p) + 0.5 + f * f * (3.0 - 2.0 * f)).r);
}
float front(float2 u) {
  float diagonal = length(size);
  float4 away = float4(
    length((u - p01.xy) * size), length((u - p01.zw) * size),
    length((u - p23.xy) * size), length((u - p23.zw) * size)) / diagonal - (b - starts);
  return min(min(away.x, away.y), min(min(away.z, away.w), 99.0));
}
float field(float2 p) {
  float2 u = (p - origin) / size;
  return front(u) + ${MOST_RAGGED} * float(held.eval(u * ${MAP}.0).r);
}`;

/** What of the paper is left: the hole has a soft rim. */
const MASK = 'float mask(float f) { return smoothstep(0.0, 0.007, f); }';

/** Tan and brown ahead of the fire, black beside it. */
const CHAR = `
float scorch(float f) { return 1.0 - smoothstep(0.0, 0.055, f); }
float3 charred(float3 paper, float f) {
  float black = scorch(f);
  float brown = 1.0 - smoothstep(0.0, 0.17, f);
  float3 toasted = paper * mix(float3(1.0), mix(float3(0.86, 0.66, 0.4), float3(0.42, 0.24, 0.11), brown * brown), brown);
  return mix(toasted, float3(0.10, 0.05, 0.03), 0.97 * black);
}`;

/** White-hot in the middle of the edge, and embers inside it, brighter where `crumbs` are. */
const GLOW = `
float3 glow(float f, float2 p, float crumbs) {
  float band = 1.0 - smoothstep(0.0, 0.02, abs(f - 0.005));
  float ember = smoothstep(0.3, 0.75, crumbs + 0.35 * (flicker(0.045 * p + 0.8 * time) - 0.5));
  float inner = (1.0 - smoothstep(0.0, 0.035, abs(f + 0.015))) * 0.6 * ember;
  return mix(float3(1.0, 0.32, 0.04), float3(1.0, 0.86, 0.45), band * band) * band + float3(0.85, 0.16, 0.02) * inner;
}`;

/** The burning sheet in one go, with its shadow. */
export const SHEET = Skia.RuntimeEffect.Make(`
uniform shader page;
uniform shader grain;
${FIELD}
${MASK}
${CHAR}
${GLOW}
half4 main(float2 p) {
  float2 u = (p - origin) / size;
  float f = field(p);
  float crumple = float(grain.eval(0.4 * p).r);
  float crumbs = float(grain.eval(float2(1.1 * p.x + 0.5 * p.y, 1.2 * p.y - 0.4 * p.x)).g);
  float2 q = abs(u - 0.5) * size - 0.5 * size;
  float inside = saturate(0.5 - max(q.x, q.y));
  float paper = mask(f) * inside;

  // The shadow falls through the hole too.
  float2 behind = p - float2(4.0, 10.0);
  float2 s = abs(behind - origin - 0.5 * size) - 0.5 * size;
  float shadow = 0.55 * (1.0 - smoothstep(-16.0, 20.0, max(s.x, s.y))) * smoothstep(-0.03, 0.04, field(behind)) * (1.0 - paper);

  // Heat curls the sheet up beside the fire: what is written there leans back, and the bend catches the light of the room.
  float2 aside = float2(0.018 * size.x, 0.0);
  float2 slope = float2(field(p + aside.xy) - f, field(p + aside.yx) - f) / 0.018;
  float curl = exp(-16.0 * max(f, 0.0));
  float3 colour = float3(page.eval(p - origin - 15.0 * curl * curl * slope).rgb);
  float bend = curl * (1.0 - 1.6 * curl) * dot(slope, float2(-0.62, -0.78));
  colour *= 1.0 + (crumple - 0.5) * (0.08 + 0.5 * curl) - 0.55 * bend;
  colour = charred(colour, f);

  // Veins that still glow in the char, and firelight on the paper.
  float breath = 0.7 + 0.3 * flicker(0.06 * p + float2(2.3 * time, -3.1 * time));
  float black = scorch(f);
  float vein = smoothstep(0.1, 0.0, abs(crumbs - 0.5)) * smoothstep(0.75, 1.0, black) * smoothstep(0.3, 0.8, flicker(0.045 * p + 0.7 * time));
  float3 light = glow(f, p, crumbs) * breath * inside;
  light += (float3(0.7, 0.21, 0.035) * vein + float3(0.12, 0.045, 0.01) * curl * (1.0 - black) * breath) * paper;

  // What is left of burnt paper for a moment: a grey film that breaks up.
  float film = smoothstep(-0.05, -0.004, f) * (1.0 - smoothstep(-0.004, 0.004, f)) * smoothstep(0.4, 0.62, crumbs + 8.0 * f + 0.22) * inside;
  film *= 0.8 * (1.0 - paper);
  float3 ash = float3(0.17, 0.15, 0.145) * (0.7 + 0.6 * crumple);

  float cover = paper + film;
  return half4(half3(saturate(colour * paper + ash * film + light)), half(saturate(cover + shadow * (1.0 - cover))));
}`);

/** Tongues of flame above the burning edge. */
export const FLAME = Skia.RuntimeEffect.Make(`
${FIELD}
uniform float heat;
half4 main(float2 p) {
  float acc = 0.0;
  for (int i = 0; i < 7; i++) {
    float n = float(i);
    float d = 8.0 * n + 2.0;
    float wobble = (flicker(float2(0.035 * p.y + 2.6 * time, 3.1 * n)) - 0.5) * (6.0 + 3.0 * n);
    float2 q = p + float2(wobble, d);
    // On the sheet, and softly so: a hard border would draw seven steps into the flames at its foot.
    float2 rim = min(q - origin, origin + size - q);
    float inside = smoothstep(0.0, 14.0, min(rim.x, rim.y));
    acc += (1.0 - smoothstep(0.0, 0.03, abs(field(q) - 0.004))) * inside * (1.0 - n / 7.0);
  }
  float turbulence = 0.7 * flicker(float2(0.05 * p.x, 0.028 * p.y + 3.4 * time)) + 0.3 * flicker(float2(0.11 * p.x, 0.07 * p.y + 5.0 * time));
  float k = smoothstep(0.08, 1.0, saturate(acc * 0.42 * (0.35 + 1.1 * turbulence) * heat));
  float3 colour = mix(float3(0.85, 0.16, 0.02), float3(1.0, 0.62, 0.16), smoothstep(0.1, 0.55, k));
  // Gold streaks run up through the white of the flame.
  float lick = 0.62 + 0.6 * flicker(float2(0.17 * p.x + 0.6 * time, 0.045 * p.y + 4.4 * time));
  colour = mix(colour, float3(1.0, 0.93, 0.7), smoothstep(0.6, 1.0, k * lick));
  return half4(half3(colour * k), half(0.85 * k));
}`);
