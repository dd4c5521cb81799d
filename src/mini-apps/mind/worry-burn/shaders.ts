import { Skia } from '@shopify/react-native-skia';

// A phone may refuse a shader: then it is null, and the paper burns more plainly.

/** Pixels across the map of what holds the fire back. */
export const MAP = 192;
/** The most that this may be. */
export const MOST_RAGGED = 0.145;

/** The steepest slope of that, over the whole sheet. */
export const STEEPEST = 3;

/**
 * The burn field, for which `held` is painted ahead: one look instead of eight hashes, and it knows its own slope too. `chance` is a
 * tile of random dots.
 */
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
  float away = length((u - p01.xy) * size) / diagonal + starts.x;
  if (starts.y < 90.0) away = min(away, length((u - p01.zw) * size) / diagonal + starts.y);
  if (starts.z < 90.0) away = min(away, length((u - p23.xy) * size) / diagonal + starts.z);
  if (starts.w < 90.0) away = min(away, length((u - p23.zw) * size) / diagonal + starts.w);
  return away - b;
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
float3 glow(float f, float crumbs, float flickering) {
  float band = 1.0 - smoothstep(0.0, 0.02, abs(f - 0.005));
  float ember = smoothstep(0.32, 0.85, crumbs + 0.35 * (flickering - 0.5));
  float inner = (1.0 - smoothstep(0.0, 0.035, abs(f + 0.015))) * 0.66 * ember;
  return mix(float3(1.0, 0.32, 0.04), float3(1.0, 0.86, 0.45), band * band) * band + mix(float3(0.5, 0.07, 0.01), float3(1.0, 0.36, 0.06), ember * ember * ember) * inner;
}`;

/** The field with its slope, which points away from the fire. */
const SLOPE = `
float3 nearer(float3 best, float2 u, float2 place, float start) {
  float2 way = (u - place) * size;
  float far = max(length(way), 0.01);
  float3 next = float3(far / length(size) + start, way / far);
  return next.x < best.x ? next : best;
}
float3 slopingField(float2 u) {
  float3 front = nearer(float3(100.0, 0.0, 0.0), u, p01.xy, starts.x);
  front = nearer(front, u, p01.zw, starts.y);
  front = nearer(front, u, p23.xy, starts.z);
  front = nearer(front, u, p23.zw, starts.w);
  float3 ragged = float3(held.eval(u * ${MAP}.0).rgb);
  float2 slope = front.yz * size.x / length(size) + ${2 * STEEPEST}.0 * (ragged.gb - 0.5) * float2(1.0, size.x / size.y);
  return float3(front.x - b + ${MOST_RAGGED} * ragged.r, slope);
}`;

/** The burning sheet in one go, with its shadow. */
export const SHEET = Skia.RuntimeEffect.Make(`
uniform shader page;
uniform shader grain;
${FIELD}
${SLOPE}
${MASK}
${CHAR}
${GLOW}
half4 main(float2 p) {
  float2 u = (p - origin) / size;
  float2 q = abs(u - 0.5) * size - 0.5 * size;
  float inside = saturate(0.5 - max(q.x, q.y));
  float3 land = slopingField(u);
  float f = land.x;
  float2 slope = land.yz;
  // Heat curls the sheet up beside the fire: what is written there leans back, and the bend catches the light of the room.
  float near = saturate(1.0 - max(f, 0.0) / 0.19);
  float curl = near * near * (0.35 + 0.65 * near);
  float3 written = float3(page.eval(p - origin - 15.0 * curl * curl * slope).rgb);
  float crumple = float(grain.eval(0.4 * p).r);
  float3 colour = float3(1.0 + 0.08 * (crumple - 0.5));
  // Most of the sheet does not burn yet.
  if (f > 0.19 && inside == 1.0) return half4(half3(saturate(colour * written)), 1.0);

  // The shadow falls through the hole too.
  float2 down = float2(4.0, 10.0);
  float2 s = abs(p - down - origin - 0.5 * size) - 0.5 * size;
  float shadow = 0.55 * (1.0 - smoothstep(-16.0, 20.0, max(s.x, s.y))) * smoothstep(-0.03, 0.04, f - dot(slope, down) / size.x);
  if (f < -0.06 || inside == 0.0) return half4(0.0, 0.0, 0.0, half(shadow));

  float paper = mask(f) * inside;
  float bend = curl * (1.0 - 1.6 * curl) * dot(slope, float2(-0.62, -0.78));
  colour += 0.5 * curl * (crumple - 0.5) - 0.55 * bend;
  colour = charred(colour * written, f);

  // Veins that still glow in the char, and firelight on the paper.
  float crumbs = float(grain.eval(float2(1.1 * p.x + 0.5 * p.y, 1.2 * p.y - 0.4 * p.x)).g);
  float breath = 0.7 + 0.3 * flicker(0.06 * p + float2(2.3 * time, -3.1 * time));
  float flickering = flicker(0.045 * p + 0.75 * time);
  float black = scorch(f);
  float vein = (1.0 - smoothstep(0.0, 0.1, abs(crumbs - 0.5))) * smoothstep(0.75, 1.0, black) * smoothstep(0.3, 0.8, flickering);
  float3 light = glow(f, crumbs, flickering) * breath * inside;
  light += (float3(0.7, 0.21, 0.035) * vein + float3(0.12, 0.045, 0.01) * curl * (1.0 - black) * breath) * paper;

  // What is left of burnt paper for a moment: a grey film that breaks up.
  float film = smoothstep(-0.05, -0.004, f) * (1.0 - smoothstep(-0.004, 0.004, f)) * smoothstep(0.4, 0.62, crumbs + 8.0 * f + 0.22) * inside;
  film *= 0.8 * (1.0 - paper);
  float3 ash = float3(0.17, 0.15, 0.145) * (0.7 + 0.6 * crumple);

  float cover = paper + film;
  return half4(half3(saturate(colour * paper + ash * film + light)), half(saturate(cover + shadow * (1.0 - cover))));
}`);

/** Tongues of flame above the burning edge: the higher, the fewer and the thinner. */
export const FLAME = Skia.RuntimeEffect.Make(`
${FIELD}
uniform float heat;
half4 main(float2 p) {
  if (abs(field(p + float2(0.0, 24.0))) > 0.13) return half4(0.0); // no edge is within reach
  float lean = 9.0 * flicker(float2(0.02 * p.y + 1.1 * time, 7.0));
  float sum = 0.0;
  float up = 0.0;
  for (int i = 0; i < 4; i++) {
    float n = float(i) / 4.0;
    float2 q = p + float2((lean - 4.5) * (0.4 + 2.0 * n), 54.0 * n + 3.0);
    // On the sheet, and softly so: a hard border would draw steps into the flames at its foot.
    float2 rim = min(q - origin, origin + size - q);
    float edge = (1.0 - smoothstep(0.0, 0.03, abs(field(q) - 0.004))) * smoothstep(0.0, 14.0, min(rim.x, rim.y)) * (1.0 - n);
    sum += 1.75 * edge;
    up += 1.75 * edge * n;
  }
  float height = up / max(sum, 0.001);
  float tongue = 0.62 * flicker(float2(0.085 * (p.x + lean), 0.022 * p.y + 2.7 * time)) + 0.38 * flicker(float2(0.19 * (p.x + lean), 0.05 * p.y + 4.6 * time));
  float k = saturate(sum * 0.46) * smoothstep(0.75 * height, 0.75 * height + 0.6, tongue + 0.12) * heat;
  k = smoothstep(0.05, 0.95, k);
  float3 colour = mix(float3(0.8, 0.13, 0.02), float3(1.0, 0.58, 0.13), smoothstep(0.06, 0.5, k));
  // Gold streaks run up through the white of the flame.
  float streak = flicker(float2(0.2 * (p.x + lean), 0.04 * p.y + 4.4 * time));
  colour = mix(colour, float3(1.0, 0.92, 0.66), smoothstep(0.5, 1.05, k * (0.72 + 0.6 * streak) * (1.25 - height)));
  return half4(half3(colour * k), half(0.85 * k));
}`);
