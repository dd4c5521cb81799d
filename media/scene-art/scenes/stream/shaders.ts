import { compile } from '@/kit/canvas/shader';

/** Noise that begins anew after so many of its cells, across and down. */
const NOISE = `
float hash(float2 p) {
  float3 q = fract(float3(p.xyx) * float3(0.1031, 0.1030, 0.0973));
  q += dot(q, q.yzx + 33.33);
  return fract((q.x + q.y) * q.z);
}
float wrapped(float2 p, float2 cells) {
  float2 i = floor(p);
  float2 f = fract(p);
  f = f * f * (3.0 - 2.0 * f);
  float2 a = mod(i, cells);
  float2 b = mod(i + 1.0, cells);
  return mix(mix(hash(a), hash(float2(b.x, a.y)), f.x), mix(hash(float2(a.x, b.y)), hash(b), f.x), f.y);
}
float noise(float2 p) { return wrapped(p, float2(4096.0)); }
float fbm(float2 p) {
  return 0.5 * noise(p) + 0.27 * noise(p * 2.1 + 3.1) + 0.15 * noise(p * 4.3 + 7.7) + 0.08 * noise(p * 8.9 + 1.3);
}`;

/** A row of pebbles, each in a square of its own and each another: domes under the light of the upper left. */
export const PEBBLES = compile(`${NOISE}
uniform float tile;
half4 main(float2 p) {
  float which = floor(p.x / tile);
  float2 q = (float2(p.x - which * tile, p.y) / tile * 2.0 - 1.0) * 1.12;
  float turn = 6.2832 * hash(float2(which, 3.0));
  float2 axis = float2(cos(turn), sin(turn));
  float2 own = float2(dot(q, axis), dot(q, float2(-axis.y, axis.x))) / float2(1.0, 0.68 + 0.28 * hash(float2(which, 5.0)));
  float a = atan(own.y, own.x);
  float d = length(own) / (0.93 + 0.05 * sin(a * 2.0 + turn * 5.0) + 0.04 * sin(a * 3.0 + turn * 3.0));
  float cover = clamp((1.0 - d) * tile * 0.42 + 0.5, 0.0, 1.0);
  if (cover <= 0.0) return half4(0);
  float tone = hash(float2(which, 7.0));
  float3 colour = mix(float3(0.38, 0.38, 0.36), float3(0.64, 0.60, 0.51), tone);
  colour = mix(colour, float3(0.52, 0.38, 0.28), step(0.8, hash(float2(which, 11.0))) * 0.75);
  colour = mix(colour, float3(0.27, 0.31, 0.32), step(0.76, hash(float2(which, 13.0))) * 0.8);
  colour *= 0.80 + 0.40 * fbm(q * 3.0 + which * 5.0);
  float vein = exp(-pow((dot(own, float2(0.5, 0.86)) + 0.08 * sin(own.x * 5.0) - 0.2) / 0.05, 2.0)) * step(0.78, tone);
  colour = mix(colour, float3(0.82, 0.80, 0.74), 0.45 * vein);
  float3 n = normalize(float3(q * (0.30 + 0.5 * d * d), 0.22 + 0.75 * sqrt(max(1.0 - d * d, 0.0))));
  float lit = max(dot(n, float3(-0.48, -0.56, 0.68)), 0.0);
  colour *= 0.30 + 0.98 * lit;
  return half4(half3(colour * cover), half(cover));
}`);

/** Silt and algae, which gather between the stones. */
export const SILT = compile(`${NOISE}
uniform float size;
half4 main(float2 p) {
  float2 at = p / size;
  float banks = 0.52 * wrapped(at * 10.0 + 4.0, float2(10.0)) + 0.3 * wrapped(at * 21.0, float2(21.0)) + 0.18 * wrapped(at * 43.0, float2(43.0));
  float cover = 0.45 * smoothstep(0.35, 0.7, banks);
  float3 colour = float3(0.25, 0.27, 0.18) * (0.6 + 0.7 * wrapped(at * 48.0, float2(48.0)));
  return half4(half3(colour * cover), half(cover));
}`);

/** Wet stones at the water, then moss and soil. `way` is 1 where the land lies to the right, and -1 on the left. */
export const SOIL = compile(`${NOISE}
uniform float edge;
uniform float way;
uniform float tall;
half4 main(float2 p) {
  float beyond = (p.x - edge) * way;
  float2 at = float2(beyond / 9.0 + 40.0 * way, p.y * floor(tall / 9.0) / tall);
  float2 cells = float2(4096.0, floor(tall / 9.0));
  float broad = wrapped(at, cells);
  float fine = wrapped(at * 3.0, cells * 3.0);
  float grain = wrapped(at * 8.0, cells * 8.0);
  float wet = (1.0 - smoothstep(1.0, 8.0 + 4.0 * broad, beyond)) * smoothstep(-4.0, 3.0, beyond);
  float4 colour = float4(0.03, 0.04, 0.035, 0.42 * wet);
  float moss = smoothstep(8.0, 18.0, beyond + 11.0 * (broad - 0.5) + 5.0 * (fine - 0.5));
  float3 green = mix(float3(0.13, 0.17, 0.07), float3(0.27, 0.35, 0.13), wrapped(at + 7.0, cells)) * (0.7 + 0.6 * grain);
  colour = mix(colour, float4(green, 1), moss);
  return half4(half3(colour.rgb * colour.a), half(colour.a));
}`);

/** A stone that stands in the water. Moss grows where it stays dry, and a dark line shows how high the water reaches. */
export const ROCK = compile(`${NOISE}
uniform float2 reach;
uniform float seed;
uniform float detail;
half4 main(float2 p) {
  float2 q = p / reach;
  float a = atan(q.y, q.x);
  float shape = 1.0 + 0.09 * sin(a * 2.0 + seed) + 0.06 * sin(a * 3.0 - seed) + 0.03 * sin(a * 5.0 + seed * 2.0);
  float d = length(q) / shape;
  float cover = clamp((1.0 - d) * min(reach.x, reach.y) * detail + 0.5, 0.0, 1.0);
  if (cover <= 0.0) return half4(0);
  float rise = sqrt(max(1.0 - d * d, 0.0));
  float2 at = p + 200.0 + 37.0 * seed;
  float grain = noise(at * 0.22) + 0.5 * noise(at * 0.6);
  float2 ax = at + float2(1, 0);
  float2 ay = at + float2(0, 1);
  float2 bump = grain - float2(noise(ax * 0.22) + 0.5 * noise(ax * 0.6), noise(ay * 0.22) + 0.5 * noise(ay * 0.6));
  // A flat top and a few broken faces.
  float facet = noise(q * 1.7 + seed + 20.0) - 0.5;
  float3 n = normalize(float3(q * (0.35 + 0.75 * d * d) + bump * 1.5 + 0.5 * float2(facet, -facet), 0.30 + 0.8 * rise));
  float lit = max(dot(n, float3(-0.48, -0.56, 0.68)), 0.0);
  float3 colour = mix(float3(0.37, 0.38, 0.35), float3(0.58, 0.58, 0.53), grain * 0.66);
  colour *= 0.82 + 0.36 * noise(at * 1.3);
  float lichen = smoothstep(0.62, 0.72, fbm(at * 0.19 + 30.0));
  colour = mix(colour, float3(0.66, 0.68, 0.55), 0.55 * lichen);
  float moss = smoothstep(0.40, 0.62, fbm(at * 0.09 + 50.0) + 0.18 * rise - 0.14 * q.y - 0.05);
  colour = mix(colour, mix(float3(0.16, 0.24, 0.07), float3(0.42, 0.52, 0.18), noise(at * 1.1) * 0.6 + 0.4 * lit), 0.85 * moss);
  colour *= 0.26 + 1.0 * lit;
  float wet = smoothstep(0.74, 0.9, d + 0.1 * (noise(at * 0.35) - 0.5));
  colour = mix(colour, colour * 0.45 + float3(0.02, 0.05, 0.05), wet);
  colour += float3(0.8, 0.9, 0.9) * 0.22 * wet * pow(lit, 6.0);
  return half4(half3(clamp(colour, 0.0, 1.0) * cover), half(cover));
}`);

/** Red and green: where the surface leans. Blue: the net of light that it throws on the ground. */
export const RIPPLE = compile(`
uniform float tile;
float wave(float2 u, float2 k, float phase) {
  float s = sin(6.2832 * dot(k, u) + phase);
  return exp(1.1 * s - 1.1); // crests are narrower than troughs
}
float surface(float2 at) {
  float2 u = at + 0.035 * float2(sin(6.2832 * (2.0 * at.y + at.x)), sin(6.2832 * (2.0 * at.x - at.y) + 1.0));
  u += 0.014 * float2(sin(6.2832 * (5.0 * at.y - 2.0 * at.x) + 2.0), sin(6.2832 * (4.0 * at.x + 3.0 * at.y)));
  float sum = 0.26 * wave(u, float2(2, 3), 0.4) + 0.26 * wave(u, float2(-3, 3), 2.1) + 0.20 * wave(u, float2(4, 1), 4.0);
  sum += 0.19 * wave(u, float2(-4, 2), 1.2) + 0.14 * wave(u, float2(3, 6), 5.3) + 0.14 * wave(u, float2(-2, 7), 3.3);
  sum += 0.10 * wave(u, float2(7, 4), 0.9) + 0.10 * wave(u, float2(-7, 5), 2.8) + 0.06 * wave(u, float2(6, 10), 4.4);
  return sum + 0.055 * wave(u, float2(-9, 9), 1.9) + 0.04 * wave(u, float2(13, 8), 5.9);
}
half4 main(float2 p) {
  float2 u = p / tile;
  float e = 1.0 / tile;
  float here = surface(u);
  float2 lean = 2.0 * float2(surface(u + float2(e, 0)) - here, surface(u + float2(0, e)) - here);
  float2 v = u + 0.05 * float2(sin(6.2832 * (3.0 * u.y - u.x)), sin(6.2832 * (3.0 * u.x + u.y) + 2.0));
  float net = sin(6.2832 * dot(v, float2(3, 4))) + sin(6.2832 * dot(v, float2(-5, 2)) + 1.0) + sin(6.2832 * dot(v, float2(4, -5)) + 3.0);
  return half4(half2(clamp(0.5 + lean * 5.5, 0.0, 1.0)), half(exp(-pow(net / 0.55, 2.0))), 1);
}`);

/** A leaf's blade along x from -1 to 1, with the net of its finest veins. */
export const BLADE = compile(`${NOISE}
uniform float3 light;
uniform float3 middle;
uniform float3 dark;
uniform float seed;
uniform float clear;

// How far a place is from the border between two cells.
float net(float2 p) {
  float2 i = floor(p);
  float first = 9.0;
  float second = 9.0;
  for (int y = -1; y <= 1; y++) {
    for (int x = -1; x <= 1; x++) {
      float2 cell = i + float2(float(x), float(y));
      float d = length(cell + 0.15 + 0.7 * float2(hash(cell + 3.0), hash(cell + 41.0)) - p);
      second = min(second, max(first, d));
      first = min(first, d);
    }
  }
  return second - first;
}

half4 main(float2 p) {
  float along = clamp(dot(p + float2(1.0, 0.4), float2(2.0, 0.8)) / 4.64, 0.0, 1.0);
  float3 colour = along < 0.5 ? mix(light, middle, along * 2.0) : mix(middle, dark, along * 2.0 - 1.0);
  float wide = 0.46 * sqrt(max(1.0 - p.x * p.x, 0.0)) * (1.0 - 0.10 * p.x);
  float across = clamp(abs(p.y) / max(wide, 0.01), 0.0, 1.0);
  float2 at = p + 10.0;
  float cloud = 0.65 * noise(at * 3.2 + seed) + 0.35 * noise(at * 8.0 + seed);
  float fine = noise(at * 60.0 + seed);

  // Age: other colours creep in from the rim and from its veins.
  colour = mix(colour, light, 0.45 * smoothstep(0.45, 0.85, cloud));
  colour = mix(colour, dark, 0.62 * smoothstep(0.5, 1.15, across + 0.9 * (cloud - 0.5)));

  // It is puffed up between its side veins, folded along its middle, and its rim bends down.
  float rib = fract((p.x - 0.75 * abs(p.y) + 0.7) / 0.32);
  float puff = 1.0 - 4.0 * (rib - 0.5) * (rib - 0.5);
  float slope = (rib - 0.5) * smoothstep(0.04, 0.3, across);
  colour *= 0.92 + 0.13 * puff * smoothstep(0.0, 0.25, across) - (0.06 + 0.08 * clear) * slope;
  colour *= p.y < 0.0 ? 1.06 - 0.12 * across * across : 0.93 + 0.10 * (1.0 - across) - 0.14 * across * across;
  colour *= 1.0 - 0.12 * clear * exp(-pow(p.y / 0.03, 2.0));
  float veins = 1.0 - smoothstep(0.02, 0.16, net(at * float2(30.0, 36.0)));
  colour *= 1.0 + (0.05 + 0.06 * clear) * (veins - 0.3) + 0.05 * (fine - 0.5);

  // A dull shine where it faces the sky.
  float2 sky = (p - float2(-0.28, -0.2)) / float2(0.5, 0.13);
  colour += float3(0.95, 1.0, 0.95) * 0.13 * exp(-dot(sky, sky)) * (0.7 + 0.3 * puff);

  float2 cell = floor(at * 6.0 + seed);
  float spot = length(fract(at * 6.0 + seed) - 0.3 - 0.4 * float2(hash(cell), hash(cell + 9.0)));
  colour = mix(colour, dark * 0.45, 0.55 * step(0.86, hash(cell + 4.0)) * (1.0 - smoothstep(0.02, 0.13, spot + 0.07 * fine)));
  return half4(half3(clamp(colour, 0.0, 1.0)), 1);
}`);

/** The stream without its rocks, for a screen of 412 by 780: what is stretched from there is too soft to show it. */
export const PLACES = compile(`${NOISE}
uniform float2 size;
half4 main(float2 p) {
  float middle = size.x * (0.5 + 0.1 * sin(3.0 * p.y / size.y + 0.6));
  float reach = size.x * (0.33 + 0.03 * sin(5.0 * p.y / size.y + 1.0));
  float aside = abs(p.x - middle) / reach;
  float foam = 0.55 * smoothstep(0.86, 1.0, aside + 0.05 * (noise(p * 0.05) - 0.5));
  float canopy = fbm(p * 0.0085 + float2(3.0, 8.0)) + 0.22 * fbm(p * 0.035);
  return half4(half(foam), half(smoothstep(0.47, 0.68, canopy)), half(smoothstep(0.75, 1.0, aside)), 1);
}`);

/** Around a rock of radius 1: water piles up before it in foam, two lines of foam trail from its sides, and between them it is still. */
export const WAKE = compile(`
half4 main(float2 q) {
  float d = length(q);
  float past = max(q.y, 0.0);
  float fades = exp(-past * 0.22) * (1.0 - smoothstep(7.0, 9.8, past));
  float before = exp(-pow((d - 1.12) / 0.3, 2.0)) * (1.15 - 0.55 * q.y);
  float aside = (abs(q.x) - 1.0 - 0.13 * past) / (0.26 + 0.08 * past);
  float trail = exp(-aside * aside) * smoothstep(-0.3, 0.5, q.y) * fades;
  float calm = exp(-q.x * q.x * 1.2) * smoothstep(0.4, 1.0, past) * fades;
  return half4(half(clamp(before + 0.9 * trail, 0.0, 1.0)), 0, half(calm), 1);
}`);
