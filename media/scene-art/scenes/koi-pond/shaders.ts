// Each paints a picture once, so they may be dear.

const NOISE = `
float hash(float2 p) {
  float2 q = fract(p * float2(123.34, 456.21));
  q += dot(q, q + 45.32);
  return fract(q.x * q.y);
}
float noise(float2 p) {
  float2 i = floor(p);
  float2 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  return mix(mix(hash(i), hash(i + float2(1, 0)), f.x), mix(hash(i + float2(0, 1)), hash(i + float2(1, 1)), f.x), f.y);
}
float fbm(float2 p) {
  float sum = 0.0;
  float part = 0.5;
  for (int i = 0; i < 4; i++) {
    sum += part * noise(p);
    part *= 0.5;
    p = p * 2.03 + float2(1.7, 9.2);
  }
  return sum;
}`;

/** A koi lies stretched out: its head at 0, the root of its tail at x = 1. */
const BODY = `
uniform float unit;
uniform float2 head;
float halfWidth(float x) {
  if (x < 0.3) return 0.125 * (0.62 + 0.38 * sin(max(x, 0.0) / 0.3 * 1.5708));
  return 0.125 * (1.0 - 0.86 * pow(min((x - 0.3) / 0.7, 1.0), 1.25));
}
// How far inside the outline a point is, in body lengths.
float inside(float2 at) {
  if (at.x < 0.0) return (1.0 - length(at / float2(0.0843, 0.0775))) * 0.08;
  if (at.x > 1.0) return (1.0 - length((at - float2(1, 0)) / float2(0.03, 0.0175))) * 0.0175;
  return halfWidth(at.x) - abs(at.y);
}
const float2 SCALES = float2(24.0, 4.6);
// The scale that lies on top at a point: its middle, and how far the point is from its free edge (0) towards its root (1).
float3 scaleAt(float2 grid) {
  float3 found = float3(grid, 1.0);
  float seen = 0.0;
  for (int i = -1; i <= 1; i++) {
    float row = floor(grid.x) + float(i);
    float shift = 0.5 * mod(row, 2.0);
    float2 middle = float2(row, floor(grid.y - shift + 0.5) + shift);
    float far = length((grid - middle) / float2(1.25, 0.6));
    if (seen < 0.5 && far < 1.0) {
      seen = 1.0;
      found = float3(middle, 1.0 - far);
    }
  }
  return found;
}
// Scales follow the round of the body, so they grow narrow towards its sides.
float2 toGrid(float2 at) {
  return float2(at.x, asin(clamp(at.y / halfWidth(at.x), -1.0, 1.0)) / 1.5708) * SCALES;
}
float2 fromGrid(float2 grid) {
  float x = grid.x / SCALES.x;
  return float2(x, sin(clamp(grid.y / SCALES.y, -1.0, 1.0) * 1.5708) * halfWidth(x));
}`;

/** The colours of one koi: ground, grown patches with edges along the scales, head, eyes. */
export const bakeSkin = (spots: number) => `${NOISE}${BODY}
uniform float seed;
uniform float3 base;
uniform float3 first;
uniform float3 second;
uniform float netting;
uniform float wild;
uniform float4 spots[${spots}];

float melt(float a, float b) {
  float k = clamp(0.5 + 20.0 * (b - a), 0.0, 1.0);
  return mix(a, b, k) + 0.025 * k * (1.0 - k);
}

// How far inside the patches of each colour a point is: spots that run together, with a shore like that of an island.
float2 patches(float2 at) {
  float2 bent = at + wild * 0.012 * sin(at.yx * float2(71.0, 58.0) + seed + 2.1 * sin(at * float2(43.0, 37.0) + seed * 1.7));
  float2 sum = float2(-1.0);
  for (int i = 0; i < ${spots}; i++) {
    float d = spots[i].z - length(bent - spots[i].xy);
    if (spots[i].w < 0.5) sum.x = melt(sum.x, d);
    else sum.y = melt(sum.y, d);
  }
  return sum;
}

half4 main(float2 p) {
  float2 at = (p - head) / unit;
  float depth = inside(at);
  float cover = clamp(depth * unit + 0.5, 0.0, 1.0);
  cover *= 1.0 - 0.8 * smoothstep(0.97, 1.028, at.x);
  if (cover <= 0.0) return half4(0);
  float across = clamp(abs(at.y) / halfWidth(at.x), 0.0, 1.0);
  float scaled = smoothstep(0.12, 0.2, at.x + 0.06 * across * across - 0.01);
  float3 scale = scaleAt(toGrid(at));
  float2 middle = mix(at, fromGrid(scale.xy), 0.6 * scaled);

  // Skin is never of one colour.
  float mottle = 0.62 * noise(at * 22.0 + seed) + 0.38 * noise(at * 51.0 - seed) - 0.5;
  float3 colour = base * (1.0 + 0.10 * mottle);
  float2 grown = patches(middle);
  float3 red = first * (1.0 + 0.22 * mottle) * (0.94 + 0.10 * smoothstep(0.0, 0.05, grown.x));
  colour = mix(colour, red, smoothstep(-0.006, 0.005, grown.x));
  colour = mix(colour, second * (1.0 + 0.2 * mottle), smoothstep(-0.005, 0.005, grown.y));

  float edge = scaled * (1.0 - smoothstep(0.0, 0.22, scale.z));
  float root = scaled * smoothstep(0.35, 0.8, scale.z);
  colour *= 1.0 - (0.06 + 0.5 * netting) * root;
  colour = mix(colour, colour * 1.1 + 0.05, edge * (0.4 + 0.6 * netting));

  // Gill covers, nostrils, the line of the back.
  float2 cheek = float2(at.x - 0.035, abs(at.y));
  float gill = exp(-pow((length(cheek * float2(1.0, 0.72)) - 0.098) / 0.0045, 2.0)) * smoothstep(0.03, 0.075, cheek.y);
  colour *= 1.0 - 0.26 * gill;
  float nostril = length((float2(at.x + 0.045, abs(at.y) - 0.022)) / float2(1.0, 0.7));
  colour *= 1.0 - 0.55 * (1.0 - smoothstep(0.003, 0.0065, nostril));
  colour *= 1.0 - 0.07 * exp(-pow(at.y / 0.006, 2.0)) * smoothstep(0.12, 0.2, at.x);

  // The sides turn away into the water.
  colour = mix(colour, float3(0.165, 0.10, 0.063), 0.30 * pow(across, 3.5));
  colour = mix(colour, float3(0.165, 0.10, 0.063), 0.22 * smoothstep(0.014, 0.0, depth));

  // Eyes sit at the sides of the head.
  float2 eye = float2(at.x + 0.035, abs(at.y) - 0.0575);
  float ball = length(eye / float2(1.15, 0.9));
  colour = mix(colour, colour * 0.7, 1.0 - smoothstep(0.012, 0.020, ball));
  colour = mix(colour, float3(0.08, 0.06, 0.055), 0.9 * (1.0 - smoothstep(0.0095, 0.0135, ball)));
  float2 spark = float2(at.x + 0.038, at.y - sign(at.y) * 0.055);
  colour = mix(colour, float3(0.95), 0.6 * (1.0 - smoothstep(0.0015, 0.0042, length(spark))));
  return half4(half3(clamp(colour, 0.0, 1.0) * cover), cover);
}`;

/** What is alike on all koi: which way the surface faces (red along, green across; 0.5 is up) and how it shines (blue). */
export const BAKE_RELIEF = `${NOISE}${BODY}
half4 main(float2 p) {
  float2 at = (p - head) / unit;
  if (inside(at) < -0.01) return half4(0.5, 0.5, 0.0, 1.0);
  float across = clamp(at.y / max(halfWidth(at.x), 0.02), -1.0, 1.0);
  float scaled = smoothstep(0.12, 0.2, at.x + 0.06 * across * across - 0.01);
  float3 scale = scaleAt(toGrid(at));
  float own = hash(scale.xy + 7.0);
  float2 facing = float2(at.x < 0.0 ? at.x / 0.09 : 0.25 * smoothstep(0.4, 1.0, at.x), across);
  facing += scaled * float2(0.55 * (0.45 - scale.z), 0.5 * (own - 0.5));
  float shine = mix(0.75, (0.35 + 0.65 * own) * (0.55 + 0.45 * smoothstep(0.6, 0.1, scale.z)), scaled);
  return half4(half2(clamp(facing * 0.5 + 0.5, 0.0, 1.0)), half(shine), 1.0);
}`;

/** The ground of the pond through still water, without its pebbles. Soft all over, so a small image will do. */
export const BAKE_FLOOR = `${NOISE}
uniform float2 size;
half4 main(float2 p) {
  float S = min(size.x, size.y);
  float2 c = p / size * 2.0 - 1.0;
  float2 c4 = c * c * c * c;
  float depth = 1.0 - smoothstep(0.45, 1.0, sqrt(sqrt(c4.x + c4.y)));
  float n = fbm(p / S * 8.0);
  float peb = noise(p / S * 19.2 + 3.0);
  float3 ground = float3(0.55, 0.53, 0.40) * (0.7 + 0.55 * n) * (0.85 + 0.3 * smoothstep(0.6, 0.8, peb));
  float3 water = mix(float3(0.33, 0.62, 0.58), float3(0.09, 0.32, 0.35), clamp(0.9 * depth + 0.2 * (n - 0.5), 0.0, 1.0));
  float3 colour = mix(ground, water, 0.62 + 0.33 * depth);
  colour *= 1.0 - 0.18 * smoothstep(0.52, 0.7, fbm(p / S * 3.0));
  colour += float3(0.9, 1.0, 1.0) * 0.07 * (1.0 - smoothstep(0.0, 0.75, length(p / size - float2(0.25, 0.12))));
  colour *= 1.0 - 0.3 * smoothstep(0.7, 1.45, length(c));
  return half4(half3(colour), 1.0);
}`;

/** A lily pad of radius 1 in a square from -1.06 to 1.06, its notch to the right. */
export const BAKE_LEAF = `${NOISE}
uniform float size;
uniform float seed;
half4 main(float2 p) {
  float2 at = (p / size * 2.0 - 1.0) * 1.06;
  float r = length(at);
  float angle = atan(at.y, at.x);
  float rim = 0.985 + 0.007 * sin(angle * 3.0 + seed) + 0.006 * sin(angle * 7.0 - seed) + 0.004 * sin(angle * 17.0);
  // The notch is rounded where it meets the rim.
  float notch = abs(angle) - 0.244 * (0.62 + 0.4 * r * r);
  float cover = clamp((rim - r) * size * 0.47, 0.0, 1.0) * clamp(notch * max(r, 0.02) * size * 0.47 + 0.5, 0.0, 1.0);
  float3 colour = mix(float3(0.604, 0.831, 0.525), float3(0.365, 0.643, 0.345), smoothstep(0.0, 0.6, r));
  colour = mix(colour, float3(0.243, 0.498, 0.267), smoothstep(0.6, 1.0, r));
  colour *= 0.74 + 0.28 * noise(at * 4.0 + seed) + 0.2 * noise(at * 13.0 - seed);

  // Veins run out from the middle and fork.
  float wave = angle / 6.2832 * 13.0 + 0.05 * sin(r * 9.0 + seed);
  float fork = abs(fract(wave) - 0.5);
  float split = smoothstep(0.35, 0.95, r) * 0.21;
  float vein = exp(-pow((0.5 - fork - split) * r * 6.2832 / 13.0 / 0.017, 2.0));
  colour = mix(colour, float3(0.72, 0.88, 0.56), 0.42 * vein * smoothstep(1.02, 0.4, r));
  colour *= 1.0 - 0.13 * smoothstep(0.5, 0.0, fork) * smoothstep(0.1, 0.6, r);
  colour = mix(colour, float3(0.80, 0.92, 0.62), 0.7 * exp(-pow(r / 0.05, 2.0)));

  // Age: a brown rim here and there, a few spots.
  float worn = smoothstep(0.5, 0.8, noise(float2(angle * 1.6 + seed, seed))) * smoothstep(0.86, 1.0, r);
  colour = mix(colour, float3(0.53, 0.40, 0.20), 0.6 * worn);
  float2 cell = floor(at * 4.0 + seed);
  float spot = length(fract(at * 4.0 + seed) - 0.3 - 0.4 * float2(hash(cell), hash(cell + 9.0)));
  colour = mix(colour, float3(0.40, 0.33, 0.16), 0.6 * step(0.72, hash(cell + 4.0)) * (1.0 - smoothstep(0.05, 0.13, spot + 0.05 * noise(at * 24.0))));
  colour = mix(colour, float3(0.78, 0.90, 0.62), 0.35 * smoothstep(0.035, 0.0, abs(r - rim + 0.02)));
  return half4(half3(clamp(colour, 0.0, 1.0) * cover), cover);
}`;

/** A train of small waves in a square from -1 to 1, its first crest at 0.86: slopes towards the light shine, the others are dark. */
export const BAKE_RING = `
uniform float size;
half4 main(float2 p) {
  float2 at = p / size * 2.0 - 1.0;
  float r = length(at);
  float off = r - 0.86;
  float train = exp(-pow(off / (off > 0.0 ? 0.045 : 0.17), 2.0)) + 0.35 * exp(-pow((r - 0.5) / 0.09, 2.0));
  float crest = cos(off * 56.0);
  float slope = sin(off * 56.0) * dot(at / max(r, 0.01), float2(-0.64, -0.77));
  float bright = clamp(0.75 * slope + 0.55 * pow(max(crest, 0.0), 4.0), 0.0, 1.0) * train;
  float dark = clamp(-0.6 * slope + 0.25 * max(-crest, 0.0), 0.0, 1.0) * train;
  half alpha = half(clamp(bright + 0.6 * dark, 0.0, 1.0));
  return half4(half3(float3(0.94, 1.0, 0.98) * bright + float3(0.02, 0.14, 0.16) * 0.6 * dark), alpha);
}`;
