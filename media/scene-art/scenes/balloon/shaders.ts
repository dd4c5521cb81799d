import { FilterMode, MipmapMode, Skia, type SkPaint, type SkRuntimeEffect, TileMode } from '@shopify/react-native-skia';
import { newPaint } from '@/kit/canvas/brush';
import { paintImage } from '@/kit/canvas/paint';
import { compile, HASH } from '@/kit/canvas/shader';

/** Pixels of the tile; the shaders count on it. */
const TILE = 256;

/** Three clouds of noise, one for each channel, that repeat without a seam. */
const noise = paintImage(TILE, TILE, (canvas) => {
  const paint = newPaint();
  paint.setShader(Skia.Shader.MakeFractalNoise(8 / TILE, 8 / TILE, 5, 11, TILE, TILE));
  // Opaque, and with more contrast than the noise has of itself.
  paint.setColorFilter(Skia.ColorFilter.MakeMatrix([1.7, 0, 0, 0, -0.35, 0, 1.7, 0, 0, -0.35, 0, 0, 1.7, 0, -0.35, 0, 0, 0, 0, 1]));
  canvas.drawPaint(paint);
}).makeShaderOptions(TileMode.Repeat, TileMode.Repeat, FilterMode.Linear, MipmapMode.None);

/** A paint for one of the shaders below. */
export function baked(effect: SkRuntimeEffect, uniforms: number[]): SkPaint {
  const paint = newPaint();
  paint.setShader(effect.makeShaderWithChildren(uniforms, [noise]));
  return paint;
}

const NOISE = `
uniform shader tile;
${HASH}
/** Clouds of noise from 0 to 1, about one to a unit. */
float3 clouds(float2 p) {
  return float3(tile.eval(p * 32.0).rgb);
}
`;

/**
 * One cloud, in its own units: its body is 120 wide. Red, green and blue say how bright it is in the light of a high sun, of a low
 * one to the right, and of a low one to the left.
 */
export const CLOUD = compile(`
uniform float2 corner;
uniform float pixel;
uniform float seed;
uniform float3 puffs[5];
uniform float calm;
${NOISE}
float merge(float a, float b, float k) {
  float h = max(k - abs(a - b), 0.0) / k;
  return max(a, b) + h * h * k * 0.25;
}
/** How far inside the heap a point lies: a long low dome, and the puffs on it. */
float heap(float2 p) {
  float d = 17.0 * (1.0 - length((p - float2(0, 3)) / float2(66.0, 20.0)));
  for (int i = 0; i < 5; i++) d = merge(d, puffs[i].z - length(p - puffs[i].xy), 24.0);
  return min(d, 18.0 - p.y);
}
float billows(float2 p) {
  // No finer than the picture can show.
  float3 fine = clouds(p / max(19.0, 29.0 * pixel) + seed * 1.7) - 0.5;
  float under = smoothstep(-2.0, 14.0, p.y);
  // Round lobes with creases between them, as in a cauliflower.
  return calm * mix(20.0, 7.0, under) * (1.7 * abs(fine.x) - 0.26 + 0.4 * fine.y);
}
/** The heap as a whole turns to the sun, each billow a little more. */
float lit(float2 q, float body, float bumps, float2 sun) {
  sun = normalize(sun);
  return 0.62 + 0.027 * (body - heap(q + 11.0 * sun)) + 0.013 * (bumps - billows(q + 5.0 * sun)) - 0.011 * (q.y + 12.0) * max(0.25, -sun.y);
}
half4 main(float2 at) {
  float2 p = corner + at * pixel;
  float3 wide = clouds(p / 52.0 + seed) - 0.5;
  float2 q = p + calm * float2(13.0, 8.0) * wide.xy;
  float body = heap(q);
  float bumps = billows(q);
  float a = smoothstep(-2.0, mix(19.0, 13.0, calm), body + bumps + 9.0 * wide.z * calm);
  a *= (1.0 - smoothstep(64.0, 79.0, abs(p.x))) * (1.0 - smoothstep(50.0, 63.0, -p.y)); // nothing is cut off
  float3 light = float3(lit(q, body, bumps, float2(0.6, -0.9)), lit(q, body, bumps, float2(0.6, 0.35)), lit(q, body, bumps, float2(-0.6, 0.35)));
  return half4(half3(smoothstep(0.0, 1.0, light + 0.18 * (1.0 - a))), 1.0) * a;
}`);

/** Thin high clouds, drawn out by the wind; at night the haze of far stars. */
export const VEIL = compile(`
uniform float2 size;
uniform float night;
${NOISE}
half4 main(float2 at) {
  float2 u = at / size;
  float2 p = float2(u.x * 0.9 + u.y * 0.5, u.y * 3.4 - u.x * 0.55);
  float3 bend = clouds(p * 0.8 + 2.0);
  float streak = clouds(float2(p.x * 0.8 + bend.r * 0.9, p.y * 2.2 + bend.g * 1.5)).r;
  float wisps = smoothstep(0.42, 0.98, streak * 0.66 + 0.44 * bend.b);
  float across = u.x - 0.5 + 0.55 * (u.y - 0.45);
  float milky = exp(-across * across * 15.0) * (0.25 + 0.75 * clouds(u * float2(2.2, 3.6) + 4.0).r) * (0.55 + 0.6 * bend.g);
  float fade = smoothstep(0.0, 0.12, u.y) * (1.0 - smoothstep(0.66, 1.0, u.y));
  float a = fade * mix(wisps, milky, night);
  a = max(0.0, a + (hash(at) - 0.5) * 0.016 * min(1.0, a * 30.0));
  return half4(half(a));
}`);

/** A balloon of thin rubber: the light goes into it, gathers on the far side and shines on its skin. */
export const BALLOON = compile(`
uniform float radius;
uniform float3 colour;
uniform float3 sun;
uniform float3 glow;
uniform float3 high;
uniform float3 low;
uniform float day;
uniform shader tile;
float2 outline(float t) {
  float s = 1.0 - t;
  return float2(3.0 * s * s * t * 0.98 + 3.0 * s * t * t * 1.04 + t * t * t * 0.1, -1.05 * (s * s * s + 3.0 * s * s * t) + 3.0 * s * t * t * 0.2 + t * t * t * 0.95);
}
half4 main(float2 at) {
  float2 p = at / radius;
  float from = 0.0, to = 1.0;
  for (int i = 0; i < 8; i++) {
    float half_way = 0.5 * (from + to);
    if (outline(half_way).y < p.y) from = half_way; else to = half_way;
  }
  float high_y = outline(from).y;
  float t = clamp(mix(from, to, clamp((p.y - high_y) / max(0.0001, outline(to).y - high_y), 0.0, 1.0)), 0.01, 0.995);
  float2 rim = outline(t);
  float2 along = outline(t + 0.004) - outline(t - 0.004);
  along /= length(along);
  float u = clamp(p.x / max(rim.x, 0.02), -1.0, 1.0);
  float front = sqrt(max(0.0, 1.0 - u * u));
  float3 n = normalize(float3(u * along.y, -along.x, front * along.y + 0.02));

  float neck = smoothstep(0.5, 0.98, p.y);
  float folds = neck * sin(asin(u) * 13.0) * 0.16;
  float edge = pow(1.0 - clamp(n.z, 0.0, 1.0), 1.8);
  float3 thick = colour * colour * 0.9;
  float3 c = mix(colour, thick, clamp(0.66 * edge + 0.55 * neck + folds, 0.0, 1.0));
  float wrap = 0.5 + 0.5 * dot(n, sun);
  c *= mix(0.62, 1.13, wrap) * mix(0.46, 1.0, day);
  // Inside, the light gathers opposite to where it came in.
  float through = pow(max(0.0, dot(n, normalize(float3(-0.9 * sun.xy, 0.62)))), 3.2);
  c += (colour * 0.7 + 0.12) * glow * through * 0.34 * (1.0 - neck);
  c += colour * glow * 0.08 * exp(-5.0 * dot(p - 0.34 * sun.xy, p - 0.34 * sun.xy));

  float3 r = reflect(float3(0, 0, -1), n);
  float3 sky = mix(low, high, smoothstep(0.5, -0.7, r.y));
  c = mix(c, sky, 0.04 + 0.34 * pow(1.0 - clamp(n.z, 0.0, 1.0), 3.4));
  float3 h = normalize(sun + float3(0, 0, 1));
  float3 side = normalize(cross(h, float3(0.55, -0.4, 0.2)));
  float3 up = cross(side, h);
  float2 spot = float2(dot(n, side) / 0.2, dot(n, up) / 0.105);
  float shine = exp(-pow(dot(spot, spot), 1.5)) * 0.85 + 0.24 * exp(-0.22 * dot(spot, spot));
  c += glow * shine * mix(0.45, 1.0, day);
  float2 echo = (p - float2(-0.5 * sign(sun.x), 0.2)) / float2(0.05, 0.2);
  c += sky * 0.16 * exp(-dot(echo, echo));
  float a = mix(0.94, 1.0, max(max(edge, neck), 1.0 - day));
  // Where there is more light than a screen can show, the colour turns pale, not another hue.
  float most = max(1.0, max(c.r, max(c.g, c.b)));
  c = mix(c / most, float3(1), min(1.0, 0.55 * (most - 1.0)));
  return half4(half3(max(c, 0.0)), 1.0) * a;
}`);

/** Handmade paper: fibres, clouds and a soft edge. */
export const PAPER = compile(`
uniform float2 size;
uniform float3 colour;
${NOISE}
half4 main(float2 at) {
  float2 p = at;
  float cloud = clouds(p * 0.03).r - 0.5;
  float fibre = smoothstep(0.62, 0.9, clouds(float2(p.x * 0.05 + 0.5 * cloud, p.y * 0.5)).g) + smoothstep(0.66, 0.9, clouds(float2(p.x * 0.45, p.y * 0.04 + 0.5 * cloud)).b);
  float2 d = min(p, size - p);
  float rim = exp(-min(d.x, d.y) * 0.3);
  float3 c = colour * (1.0 + 0.1 * cloud - 0.022 * fibre + 0.02 * (hash(floor(at)) - 0.5));
  c = mix(c, colour * float3(0.86, 0.78, 0.66), 0.34 * rim);
  return half4(half3(c), 1.0);
}`);
