import { compile } from '@/kit/canvas/shader';
import { LIGHT_TILE } from './pictures';

/**
 * A shader counts only so far before it loses its fine steps, and a night is long. After this time the count begins anew, and nobody sees
 * it: every wave's speed is a whole number of hundredths, and every drift is a whole number of `DRIFT`, which is a tile in this time.
 */
export const LOOP_SECONDS = 200 * Math.PI;
const DRIFT = `const float DRIFT = ${(LIGHT_TILE / LOOP_SECONDS).toFixed(8)};`;

/** The water with the sky that shines into it, and beams from the surface. */
export const WATER = compile(`
uniform shader light;
uniform float2 res;
uniform float t;
uniform float2 sway; // of the beams
uniform float3 top;
uniform float3 middle;
uniform float3 bottom;
uniform float strength;
uniform float ray;
${DRIFT}

half4 main(float2 p) {
  float depth = p.y / res.y;
  float across = p.x / res.x;

  float3 colour = mix(mix(top, middle, clamp(2.0 * depth, 0.0, 1.0)), bottom, clamp(2.0 * depth - 1.0, 0.0, 1.0));
  float sky = clamp(1.0 - length(p - float2(0.56, -0.12) * res) / (0.75 * res.y), 0.0, 1.0);
  colour = mix(colour, mix(top, float3(1.0), 0.5 * sky), 0.42 * sky * sky);

  float one = light.eval(p * float2(0.5, 0.32) + DRIFT * t * float2(12.0, 7.0)).r;
  float sun = one * strength * 0.3 * (1.0 - depth);
  // Two sets of beams lean opposite ways. Each is as uneven as the waves that let it through.
  float left = 2.2 * across + 0.35 * depth + sway.x;
  float right = 3.7 * across - 0.25 * depth + 0.3 + sway.y;
  float beams = smoothstep(0.42, 0.95, light.eval(float2(left * 120.0, DRIFT * t * 4.0)).b);
  beams += 0.6 * smoothstep(0.45, 0.95, light.eval(float2(right * 100.0, 90.0 - DRIFT * t * 5.0)).b);
  sun += beams * 2.0 * ray * (1.0 - smoothstep(0.0, 0.85, depth)) * (0.8 + 0.2 * sin(0.7 * t + 9.0 * across));
  float3 shine = clamp(float3(0.75, 0.95, 1.0) * sun, 0.0, 1.0);
  colour += shine * (1.0 - colour);

  // Darkness towards the lower corners, and a grain finer than one step of colour: else the dark water shows bands.
  colour *= 1.0 - 0.35 * min(1.0, 1.6 * depth) * smoothstep(0.5, 1.05, length(p - float2(0.5, 0.45) * res) / (0.75 * max(res.x, res.y)));
  colour += (fract(52.9829189 * fract(0.06711056 * p.x + 0.00583715 * p.y)) - 0.5) / 255.0;
  return half4(half3(colour), 1.0);
}`);

/** The surface from below: a bright edge that the waves lift and let fall, and their light on it. It ends at this share of the height. */
export const SURFACE_ENDS = 0.06;
export const SURFACE = compile(`
uniform shader light;
uniform float2 res;
uniform float t;
${DRIFT}

half4 main(float2 p) {
  float across = p.x / res.x;
  float one = light.eval(p * float2(0.5, 0.32) + DRIFT * t * float2(12.0, 7.0)).r;
  float edge = p.y / res.y + 0.005 * sin(across * 9.0 + 0.8 * t) + 0.003 * sin(across * 23.0 - 1.1 * t);
  float sun = (1.0 - smoothstep(0.0, 0.035, edge)) * 0.25 + 0.3 * exp(-abs(edge - 0.022) * 420.0) * (0.4 + one);
  return half4(half3(0.75, 0.95, 1.0), 1.0) * half(min(1.0, sun));
}`);

/** The ground in the light of the tank. */
export const FLOOR = compile(`
uniform shader ground;
uniform float3 tone;
uniform float grey;

half4 main(float2 p) {
  half4 c = ground.eval(p);
  half bright = dot(c.rgb, half3(0.3, 0.59, 0.11));
  return half4(mix(c.rgb, half3(bright), half(grey)) * half3(tone), c.a);
}`);

/** The net of sunlight on the sand, which lies flat and runs away from the eye, and the darkness in its corners. */
export const SUN = compile(`
uniform shader light;
uniform float2 res;
uniform float sand;
uniform float t;
uniform float strength;
${DRIFT}

half4 main(float2 p) {
  float below = (p.y - sand) / res.y;
  float away = 0.5 / (max(0.0, below) + 0.3);
  float2 at = float2((p.x - 0.5 * res.x) * away, away * 700.0);
  at += 5.0 * float2(sin(0.31 * t + at.y * 0.03), cos(0.23 * t + at.x * 0.03));
  float one = light.eval(at * 1.25 + DRIFT * t * float2(12.0, 7.0)).r;
  float two = light.eval(at + DRIFT * t * float2(-10.0, 6.0)).g;
  float onSand = smoothstep(-0.015, 0.02, below);
  float sun = clamp(0.75 * (one + two) + 2.6 * one * two - 0.06, 0.0, 1.0 / strength) * strength * onSand;
  float dark = 0.35 * onSand * smoothstep(0.5, 1.05, length(p - float2(0.5, 0.45) * res) / (0.75 * max(res.x, res.y)));
  return half4(half3(0.75, 0.95, 1.0) * half(sun * (1.0 - dark)), half(1.0 - (1.0 - sun) * (1.0 - dark)));
}`);

const FOLD = `
  float depth2 = (ahead - cos(behind)) / bend;
  half4 other = skin((behind - pose.x) / bend, (p.y - 0.1 * depth2) / (1.0 + 0.15 * depth2));
  other.rgb *= half(0.7 + 0.3 * abs(cos(behind)));
  c += other * (1.0 - c.a);`;

/**
 * A flat picture of a fish becomes a fish in water: its body bends to one side as it turns, its tail beats, its fins ripple, and the
 * light from above runs over its back. Places are in body lengths, with the nose at 0.5 and the picture's own middle at 0.
 *
 * Seen from above, a turning fish lies on an arc. A look from the side meets that arc up to twice: at the near half and behind it.
 * Most fish swim straight ahead, and do without the second half of the work.
 */
const fish = (folded: boolean) => `
uniform shader fish;
uniform shader light;
uniform float4 sheet; // where the fish's picture lies among the others, and its size, in pixels
uniform float4 cell;  // the picture's left and top edge, its pixels for a body length, half the body's height
uniform float4 pose;  // which way it heads (0 right, half a turn left), how it bends, the beat of its tail, how loose its fins are
uniform float4 place; // its middle and its length in points, seconds
uniform float4 fin;   // the fin at its side
uniform float4 tone;  // the colour of the water's light, and how strong it is on the fish's back
uniform float glow;   // how much its blue glows
${DRIFT}

half4 skin(float s, float y) {
  float behind = max(0.0, 0.14 - s);
  float swing = sin(pose.z - 2.4 * behind);
  float high = cell.w;

  // The tail sweeps to the side: seen a little from above it rises, and it looks shorter.
  y += swing * behind * (0.05 + 0.24 * behind) / (1.0 + 0.4 * behind) - 0.01 * sin(pose.z + 1.0);
  s -= behind * behind * 0.55 * swing * swing;

  float veil = pose.w * smoothstep(0.42, 0.95, behind);
  float edge = max(0.0, abs(y) - 0.8 * high);
  float2 ripple = float2(sin(5.0 * place.w + 6.0 * y / high), sin(3.0 * place.w + 9.0 * s + 2.0 * y));
  s += 0.035 * veil * ripple.x + edge * 0.22 * sin(3.0 * place.w + 5.0 * s);
  y += 0.05 * veil * ripple.y;

  float2 at = (float2(s, y) - cell.xy) * cell.z;
  float2 beyond = abs(at - 0.5 * sheet.zw) - 0.5 * sheet.zw;
  if (max(beyond.x, beyond.y) > 0.0) return half4(0.0);
  half4 c = fish.eval(sheet.xy + at);

  // The fin at its side, a small fan that paddles.
  float turn = 0.35 + 0.31 * sin(7.0 * place.w);
  float2 p = float2(s - 0.14, y - 0.25 * high);
  p = float2(cos(turn) * p.x + sin(turn) * p.y, cos(turn) * p.y - sin(turn) * p.x);
  float far = length(p) / 0.15;
  float open = abs(atan(p.y, -p.x));
  float fan = (1.0 - smoothstep(0.85, 1.0, far)) * (1.0 - smoothstep(0.42, 0.55, open)) * step(p.x, 0.0);
  half cover = half(fan * fin.a * (0.85 + 0.15 * cos(open * 28.0)));
  c = mix(c, half4(half3(fin.rgb) * (0.7 + 0.5 * half(far)), 1.0), cover * c.a);
  return c;
}

half4 main(float2 p) {
  float bend = pose.y;
  float ahead = cos(pose.x);
  // Where the body turns its edge to the eye it is as thick as it is round. A tail is not.
  float high = p.y * p.y / (cell.w * cell.w);
  float round = exp(-0.8 * high * high);
  float thick = round * (1.0 - smoothstep(0.2, 0.5, ahead > 0.0 ? -p.x : p.x));
  float side = sin(pose.x);
  float level = side + bend * p.x * (1.0 - 0.5 * side * side * side * side * thick);
  level /= 1.0 + abs(bend) * 0.16 * (round - 0.5);
  float steep = asin(clamp(level, -1.0, 1.0));

  // Both places of the arc, the nearer one first. A straight fish has only one.
  float near = ${folded ? 'bend > 0.0' : 'ahead < 0.0'} ? 3.14159265 - steep : steep;
  float behind = 3.14159265 - near;
  float depth = (ahead - cos(near)) / bend;
  float s = (near - pose.x) / bend;
  float y = (p.y - 0.1 * depth) / (1.0 + 0.15 * depth);
  half4 c = skin(s, y);
  c.rgb *= half(0.7 + 0.3 * abs(cos(near)));
  ${folded ? FOLD : ''}
  c *= half(1.0 - smoothstep(0.0, 0.03, abs(level) - 1.0));

  float2 at = place.xy + p * place.z;
  half3 net = light.eval(at * 1.25 + DRIFT * place.w * float2(22.0, 10.0)).rgb;
  half back = half(smoothstep(0.35, -0.9, y / cell.w));
  c.rgb *= half3(tone.rgb) * (1.0 + back * half(tone.a) * (net.r * 1.6 + net.b * 0.5));
  c.rgb += half(glow) * max(0.0, c.b - c.r) * half3(0.15, 0.45, 0.4);
  return half4(min(c.rgb, c.aaa), c.a);
}`;

/** So far a fish has to bend to be seen twice. */
export const FOLDED = 0.3;
export const STRAIGHT_FISH = compile(fish(false));
export const BENT_FISH = compile(fish(true));
