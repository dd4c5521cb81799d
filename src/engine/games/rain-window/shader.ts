import { smoothly } from '@/kit/canvas/shader';
import { STANDS } from './guests';

/**
 * The garden behind misty glass, and who stands in it. Where a drop has run or a finger has wiped, it is seen clearly, and so is the rain
 * that falls out there. Ice covers all. Places are in points of the glass.
 */
export const GLASS_SHADER = `
uniform shader garden;
uniform shader blurred;
uniform shader mist;
uniform shader guest;
uniform shader shape;
uniform shader ferns;
uniform float2 size;
uniform float cell;
uniform float pixel;
uniform float3 haze;
uniform float thick;
uniform float seconds;
uniform float rains;
uniform float wind;
uniform float cold;
uniform float there;
uniform float hop;
uniform float sun;
uniform float3 gold;

float chance(float n) {
  return fract(sin(n * 127.1 + 11.7) * 43758.5453);
}

// Streaks of rain, in lanes of their own.
float streaks(float2 p, float wide, float seed) {
  float lane = (p.x - 0.34 * wind * p.y) / wide;
  float n = floor(lane) + seed;
  float fall = fract(p.y / 210.0 - seconds * (2.3 + 0.9 * chance(n)) + chance(n + 0.5));
  return smoothstep(0.8, 0.97, fall) * smoothstep(1.0, 0.97, fall) * smoothstep(0.5, 0.1, abs(fract(lane) - 0.5)) * step(0.45, chance(n + 0.25));
}
${smoothly('wiped', 'mist', 'rg')}

half4 main(float2 p) {
  float round = 0.5 * size.x;
  float far = round - length(float2(p.x - round, min(0.0, p.y - round)));
  float cover = clamp(far / pixel + 0.5, 0.0, 1.0);
  if (cover <= 0.0) return half4(0.0);
  float2 glass = wiped(p / cell);
  float clear = smoothstep(0.05, 0.8, glass.x);
  float2 foot = p + float2(0.0, hop);
  half4 dim = shape.eval(foot) * half(there);
  half4 sharp = guest.eval(foot) * half(there);
  float3 colour = mix(float3(blurred.eval(p).rgb) * (1.0 - float(dim.a)) + float3(dim.rgb), haze, thick);
  // their shade stays on the ground when they hop
  float2 under = (p - float2(${STANDS.join(', ')}) * size) / size.x / float2(0.2, 0.035);
  float ground = 1.0 - there * (0.62 - 0.02 * hop) * exp(-dot(under, under));
  float3 outside = float3(garden.eval(p).rgb) * ground * (1.0 - float(sharp.a)) + float3(sharp.rgb);
  outside += 0.3 * rains * haze * (streaks(p, 6.0, 0.0) + 0.6 * streaks(p * 1.5, 5.0, 40.0));
  outside = mix(outside, outside * (0.84 + 0.24 * gold) + 0.015 * gold, sun);
  // the bow stands in the upper part of the sky, red outside
  float bow = (length((p - float2(0.3, 0.66) * size) / size.x) - 0.72) / 0.075;
  float3 band = smoothstep(0.42, 0.0, abs(float3(bow) - float3(0.72, 0.46, 0.2)));
  // by moonlight it is pale
  band = mix(float3(dot(band, float3(0.4))), band, smoothstep(0.7, 1.0, gold.r) * 0.65 + 0.3);
  outside = mix(outside, outside * 0.7 + band * 0.75, 0.42 * sun * max(band.r, max(band.g, band.b)) * smoothstep(0.46, 0.25, p.y / size.y));
  colour = mix(colour, outside, clear);
  // water stands a little higher along the edge of a track
  colour += 0.09 * clear * (1.0 - clear) * 4.0 * haze;
  float ice = smoothstep(0.12, 0.62, glass.y) * cold;
  if (ice > 0.0) {
    half4 fern = ferns.eval(p);
    float edge = smoothstep(0.0, 0.5, ice) * smoothstep(1.0, 0.5, ice);
    colour = mix(colour, haze * 1.05 + 0.1, ice * (0.5 + 0.4 * float(fern.a)));
    colour += ice * 0.3 * float(fern.a) * haze + 0.14 * edge * haze;
  }
  // the frame throws its shade on the glass, from the upper left
  float shade = round - length(float2(p.x - round - 7.0, min(0.0, p.y - round - 9.0)));
  colour *= 0.66 + 0.34 * smoothstep(-2.0, 22.0, shade);
  return half4(half3(colour), 1.0) * half(cover);
}`;

/** One drop, in units of its radius: in it the garden stands upside down. `drawn` is how long it is. */
export const DROP_SHADER = `
uniform shader garden;
uniform float2 size;
uniform float2 looks;
uniform float drawn;
uniform float wobble;
uniform float3 pale;
uniform float lit;

// Half its width at a height: round below, and drawn out above.
float wide(float y) {
  float top = 1.0 + 1.55 * drawn;
  if (y > 0.0) return sqrt(max(0.0, 1.0 - y * y));
  float t = clamp(-y / top, 0.0, 1.0);
  return mix(sqrt(1.0 - t * t), pow(1.0 - t, 1.1) * (1.0 + 1.1 * t), min(1.0, 1.6 * drawn));
}

float high(float2 p) {
  float w = wide(p.y) * (1.0 + wobble * (0.09 * sin(3.0 * p.y + 9.0 * wobble) + 0.06 * p.x * sin(7.0 * wobble)));
  return w * w - p.x * p.x - 3.0 * max(0.0, -p.y - 1.0 - 1.55 * drawn) - 3.0 * max(0.0, p.y - 1.0);
}

half4 main(float2 p) {
  float h = high(p);
  // its shade on the glass
  float2 q = (p - float2(0.2, 0.3)) / 1.03;
  float shade = 0.42 * smoothstep(-0.25, 0.6, high(q)) * smoothstep(-1.0 - 1.55 * drawn, 0.2 - drawn, q.y);
  if (h <= 0.0) return half4(0.0, 0.0, 0.0, half(shade));
  float e = 0.03;
  float up = sqrt(h);
  float3 n = normalize(float3(-(high(p + float2(e, 0.0)) - high(p - float2(e, 0.0))) / (4.0 * e), -(high(p + float2(0.0, e)) - high(p - float2(0.0, e))) / (4.0 * e), up + 0.12));
  // a drop is a strong lens: what it shows is small and stands on its head
  float2 bent = n.xy * (0.55 + 0.45 * dot(n.xy, n.xy));
  float3 c = float3(garden.eval(size * clamp(looks - bent * float2(0.62, 0.4), 0.01, 0.99)).rgb);
  float rim = 1.0 - n.z;
  c = mix(c, pale, 0.1 + 0.3 * smoothstep(0.2, 0.9, p.y));
  c *= 1.0 - 0.62 * smoothstep(0.5, 0.93, rim) * (0.5 - 0.5 * dot(normalize(n.xy + 0.0001), float2(0.35, 0.93)));
  // light gathers at the lower right, and a window shines at the upper left
  c += lit * 0.42 * pale * smoothstep(0.35, 0.9, rim) * smoothstep(0.2, 1.0, dot(normalize(n.xy + 0.0001), float2(0.5, 0.86)));
  float2 w = n.xy - float2(-0.42, -0.42);
  float spark = smoothstep(0.26, 0.14, length(float2(w.x * 0.8 + w.y * 0.6, (w.y * 0.8 - w.x * 0.6) * 1.9)));
  c = mix(c, float3(1.0), spark * (0.55 + 0.4 * lit));
  float cover = smoothstep(0.0, 0.1, h);
  return half4(half3(saturate(c) * cover), half(mix(shade, 1.0, cover)));
}`;
