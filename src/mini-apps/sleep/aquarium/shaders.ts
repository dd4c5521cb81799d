import { compile } from '@/kit/canvas/shader';
import { LIGHT_TILE } from './pictures';

/**
 * A shader counts only so far before it loses its fine steps, and a night is long. After this time the count begins anew, and nobody sees
 * it: every wave's speed is a whole number of hundredths, and every drift is a whole number of `DRIFT`, which is a tile in this time.
 */
export const LOOP_SECONDS = 200 * Math.PI;
const DRIFT = `const float DRIFT = ${(LIGHT_TILE / LOOP_SECONDS).toFixed(8)};`;

/**
 * All that lies still in the tank, and what the sun does to it: beams from the surface, the net of lines on the sand, which lies flat
 * and runs away from the eye, faint light on what stands in the water, and the surface itself.
 */
export const WATER = compile(`
uniform shader ground;
uniform shader light;
uniform float2 res;
uniform float4 bed; // the left and top edge of the ground's picture, and its pixels for a point
uniform float sand;
uniform float t;
uniform float2 sway; // of the beams
uniform float3 top;
uniform float3 middle;
uniform float3 bottom;
uniform float3 tone; // what is left of the ground's colours in this light, and how grey they are
uniform float grey;
uniform float strength;
uniform float ray;
${DRIFT}

half4 main(float2 p) {
  float depth = p.y / res.y;
  float across = p.x / res.x;

  // Water, and the sky that shines into it.
  float3 colour = mix(mix(top, middle, clamp(2.0 * depth, 0.0, 1.0)), bottom, clamp(2.0 * depth - 1.0, 0.0, 1.0));
  float sky = clamp(1.0 - length(p - float2(0.56, -0.12) * res) / (0.75 * res.y), 0.0, 1.0);
  colour = mix(colour, mix(top, float3(1.0), 0.5 * sky), 0.42 * sky * sky);

  float onSand = 0.0;
  if (p.y > bed.y) {
    half4 floor = ground.eval((p - bed.xy) * bed.zw);
    float3 lit = mix(float3(floor.rgb), float3(dot(floor.rgb, half3(0.3, 0.59, 0.11))), grey) * tone;
    colour = colour * float(1.0 - floor.a) + lit;
    onSand = smoothstep(-0.015, 0.02, (p.y - sand) / res.y);
  }

  float sun;
  float one;
  if (onSand > 0.0) {
    // The sand runs away from the eye.
    float away = 0.5 / (max(0.0, depth - sand / res.y) + 0.3);
    float2 at = float2((p.x - 0.5 * res.x) * away, away * 700.0);
    at += 5.0 * float2(sin(0.31 * t + at.y * 0.03), cos(0.23 * t + at.x * 0.03));
    one = light.eval(at * 1.25 + DRIFT * t * float2(12.0, 7.0)).r;
    float two = light.eval(at + DRIFT * t * float2(-10.0, 6.0)).g;
    sun = max(0.0, 0.75 * (one + two) + 2.6 * one * two - 0.06) * strength * mix(0.22 * (1.0 - depth), 1.0, onSand);
  } else {
    one = light.eval(p * float2(0.5, 0.32) + DRIFT * t * float2(12.0, 7.0)).r;
    sun = one * strength * 0.3 * (1.0 - depth);
  }

  if (depth < 0.85) {
    // Two sets of beams lean opposite ways. Each is as uneven as the waves that let it through.
    float left = 2.2 * across + 0.35 * depth + sway.x;
    float right = 3.7 * across - 0.25 * depth + 0.3 + sway.y;
    float beams = smoothstep(0.42, 0.95, light.eval(float2(left * 120.0, DRIFT * t * 4.0)).b);
    beams += 0.6 * smoothstep(0.45, 0.95, light.eval(float2(right * 100.0, 90.0 - DRIFT * t * 5.0)).b);
    sun += beams * 2.0 * ray * (1.0 - smoothstep(0.0, 0.85, depth)) * (0.8 + 0.2 * sin(0.7 * t + 9.0 * across));
  }
  if (depth < 0.06) {
    // The surface from below: a bright edge that the waves lift and let fall, and their light on it.
    float edge = depth + 0.005 * sin(across * 9.0 + 0.8 * t) + 0.003 * sin(across * 23.0 - 1.1 * t);
    sun += (1.0 - smoothstep(0.0, 0.035, edge)) * 0.25 + 0.3 * exp(-abs(edge - 0.022) * 420.0) * (0.4 + one);
  }
  float3 shine = clamp(float3(0.75, 0.95, 1.0) * sun, 0.0, 1.0);
  colour += shine * (1.0 - colour);

  // Darkness towards the lower corners, and a grain finer than one step of colour: else the dark water shows bands.
  colour *= 1.0 - 0.35 * min(1.0, 1.6 * depth) * smoothstep(0.5, 1.05, length(p - float2(0.5, 0.45) * res) / (0.75 * max(res.x, res.y)));
  colour += (fract(52.9829189 * fract(0.06711056 * p.x + 0.00583715 * p.y)) - 0.5) / 255.0;
  return half4(half3(colour), 1.0);
}`);

/**
 * A flat picture of a fish becomes a fish in water: its body bends to one side as it turns, its tail beats, its fins ripple, and the
 * light from above runs over its back. Places are in body lengths, with the nose at 0.5 and the picture's own middle at 0.
 *
 * Seen from above, a turning fish lies on an arc. A look from the side meets that arc up to twice: at the near half and behind it.
 */
export const FISH = compile(`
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
  bool folded = abs(bend) > 0.3;
  float near = (folded ? bend > 0.0 : ahead < 0.0) ? 3.14159265 - steep : steep;
  float behind = 3.14159265 - near;
  float depth = (ahead - cos(near)) / bend;
  float s = (near - pose.x) / bend;
  float y = (p.y - 0.1 * depth) / (1.0 + 0.15 * depth);
  half4 c = skin(s, y);
  c.rgb *= half(0.7 + 0.3 * abs(cos(near)));
  if (folded) {
    float depth2 = (ahead - cos(behind)) / bend;
    half4 other = skin((behind - pose.x) / bend, (p.y - 0.1 * depth2) / (1.0 + 0.15 * depth2));
    other.rgb *= half(0.7 + 0.3 * abs(cos(behind)));
    c += other * (1.0 - c.a);
  }
  c *= half(1.0 - smoothstep(0.0, 0.03, abs(level) - 1.0));

  float2 at = place.xy + p * place.z;
  half3 net = light.eval(at * 1.25 + DRIFT * place.w * float2(22.0, 10.0)).rgb;
  half back = half(smoothstep(0.35, -0.9, y / cell.w));
  c.rgb *= half3(tone.rgb) * (1.0 + back * half(tone.a) * (net.r * 1.6 + net.b * 0.5));
  c.rgb += half(glow) * max(0.0, c.b - c.r) * half3(0.15, 0.45, 0.4);
  return half4(min(c.rgb, c.aaa), c.a);
}`);

/** A leaf that was painted upright sways: not at its foot, and most at its tip. Places are points from the foot, up is below 0. */
export const LEAF = compile(`
uniform shader leaf;
uniform shader light;
uniform float2 corner; // of the leaf's picture among the others, in pixels
uniform float4 size;  // the picture's width and height in pixels, half the leaf's width and its height in points
uniform float4 sway;  // where the wave stands, how far it swings, how far the whole leaf leans, seconds
uniform float4 place; // the foot in points, how strong the light on it is, how fast it flutters
uniform float3 shade;
${DRIFT}

half4 main(float2 p) {
  float up = -p.y / size.w;
  float lean = (sway.y * sin(sway.x + 2.2 * up) + sway.z) * up * up;
  float x = p.x - lean;
  x += place.w * up * sin(1.7 * sway.w + 11.0 * up + sway.x);
  if (abs(x) >= size.z) return half4(0.0);
  half4 c = leaf.eval(corner + float2((x / size.z * 0.5 + 0.5) * size.x, (1.0 - up) * size.y));
  if (c.a < 0.004) return half4(0.0);
  c *= half(smoothstep(0.0, 5.0, -p.y)); // it comes out of the sand
  half3 net = light.eval((place.xy + p) * 1.2 + DRIFT * sway.w * float2(15.0, 7.0)).rgb;
  c.rgb *= half3(shade) * (1.0 + half(place.z * up) * (net.r * 1.8 + net.b * 0.8));
  return half4(min(c.rgb, c.aaa), c.a);
}`);
