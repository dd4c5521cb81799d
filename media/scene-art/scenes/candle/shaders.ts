import { compile } from '@/kit/canvas/shader';
import { PLANE_NOISE } from '../../cloudShader';

const NOISE = `${PLANE_NOISE}
float fbm(float2 p) {
  return 0.5 * noise(p) + 0.26 * noise(p * 2.07 + 3.1) + 0.14 * noise(p * 4.3 + 7.7) + 0.08 * noise(p * 8.9 + 1.3);
}`;

/** Lime plaster that a hand has smoothed. The flame grazes it, so that every stroke of the trowel shows. */
export const WALL = compile(`${NOISE}
uniform float3 room;
float relief(float2 p) {
  float2 bent = p + 0.35 * float2(noise(p * 0.9 + 4.0), noise(p * 0.8 + 11.0));
  // Each stroke of the trowel bends a little, and leaves a low ridge.
  float turn = 1.6 * noise(p * 0.55 + 30.0);
  float2 way = float2(cos(turn), sin(turn));
  float2 along = float2(dot(bent, way), dot(bent, float2(-way.y, way.x)));
  float stroke = noise(along * float2(1.1, 2.4)) + 0.4 * noise(along * float2(2.6, 6.0) + 7.0) + 0.1 * noise(along * float2(7.0, 19.0) + 17.0);
  return 0.2 * noise(bent * 1.4) + 0.085 * stroke + 0.007 * noise(p * 38.0) + 0.004 * noise(p * 80.0);
}
half4 main(float2 p) {
  float step = 0.012;
  float h = relief(p);
  float3 n = normalize(float3(h - relief(p + float2(step, 0)), h - relief(p + float2(0, step)), step * 2.6));
  float3 way = float3(-p, 0.72);
  float far = length(p);
  float light = max(dot(n, way / length(way)), 0.0);
  float fall = 1.0 / (0.7 + 0.72 * far * far + 0.1 * far * far * far * far);
  float stain = 0.86 + 0.28 * fbm(p * 0.8 + 40.0);
  float3 lime = float3(0.6, 0.47, 0.35) * stain;
  float3 c = lime * mix(float3(1.0, 0.5, 0.22), float3(1.0, 0.64, 0.34), 1.0 / (1.0 + far * far)) * light * fall * 0.7;
  // A little comes back from the rest of the room.
  c += lime * float3(0.05, 0.026, 0.014) * (0.5 + 0.5 * n.y);
  float edge = smoothstep(1.7, 3.1, length(float2(p.x, min(p.y, 0.0))));
  return half4(half3(mix(c, room, edge)), 1);
}`);

/** A polished table that runs away from the eye, and a brass dish on it. */
export const TABLE = compile(`${NOISE}
uniform shader wood;
uniform shader pores;
uniform float3 room;
uniform float foot;
half4 main(float2 p) {
  // Its depth, as if one looked down on it.
  float deep = 1.0 / (1.75 - min(p.y, 2.3) * 0.42) * 4.2;
  float2 uv = float2(deep * 520.0, p.x * (1.75 - p.y * 0.05) * 170.0 / (0.62 + 0.18 * p.y)) + 300.0;
  float3 c = float3(wood.eval(uv).rgb) * float3(0.82, 0.6, 0.42);
  float3 n = float3(pores.eval(uv).rgb) * 2.0 - 1.0;
  float2 way = (p - float2(0.0, foot)) * float2(0.55, 1.25);
  float far = length(way);
  float spill = 1.0 / (0.72 + 2.1 * far * far);
  // The candle stands in its own light.
  spill *= mix(0.6, 1.0, smoothstep(0.35, 1.2, far));
  float3 light = float3(1.0, 0.67, 0.34);
  float3 lit = c * light * spill * (2.1 + 1.6 * n.y);
  // Polish: a dim, stretched image of the candle.
  float wave = 0.05 * (noise(float2(p.x * 2.0, p.y * 16.0)) - 0.5) + 0.09 * n.y;
  float aside = (p.x + wave) / (0.5 + 0.12 * p.y);
  float mirror = exp(-1.4 * aside * aside) * smoothstep(foot + 0.12, foot + 0.5, p.y) * exp(-(p.y - foot) * 0.55);
  lit += light * float3(0.2, 0.16, 0.11) * mirror * (0.75 + 0.5 * noise(float2(p.x * 3.0, p.y * 30.0)));
  // The far edge catches the light.
  lit += light * 0.22 * smoothstep(0.022, 0.0, p.y) / (1.0 + 0.5 * p.x * p.x);
  lit *= mix(0.75, 1.0, smoothstep(0.0, 0.06, p.y));
  float3 shown = lit + c * 0.03;

  // The dish: a flat well, a wall that rises, a rolled lip.
  float2 mid = float2(0.0, foot + 0.035);
  float2 q = (p - mid) / float2(0.97, 0.235);
  float r = length(q);
  float2 s = (p - mid - float2(0.0, 0.055)) / float2(1.06, 0.27);
  shown *= 1.0 - 0.72 * smoothstep(1.22, 0.86, length(s));
  float px = 0.012;
  float under = smoothstep(1.0 + px, 1.0 - px, length((p - mid - float2(0.0, 0.035)) / float2(0.95, 0.235)));
  float plate = smoothstep(1.0 + px, 1.0 - px, r);
  float turn = atan(q.y, q.x);
  float ring = noise(float2(r * 60.0, 3.0)) * 0.6 + noise(float2(r * 140.0, 9.0)) * 0.4;
  // What turned metal shows of one light: two fans, before and behind.
  float fan = pow(abs(sin(turn)), 5.0) * (0.75 + 0.25 * sin(turn)) + 0.25 * pow(abs(cos(turn * 1.0 + 0.35)), 24.0);
  float well = smoothstep(0.8, 0.76, r);
  float wall = smoothstep(0.76, 0.8, r) * smoothstep(0.95, 0.9, r);
  float lip = smoothstep(0.045, 0.0, abs(r - 0.955));
  float3 brass = float3(0.95, 0.68, 0.32);
  float3 metal = brass * (0.17 + 0.5 * fan * (0.7 + 0.6 * ring)) * well;
  metal += brass * wall * (0.1 + 0.55 * smoothstep(-0.2, 1.0, q.y) + 0.12 * ring);
  metal += float3(1.0, 0.82, 0.5) * lip * (0.35 + 0.65 * pow(abs(sin(turn)), 2.0));
  // The candle's own shade, and its warm image in the metal.
  float near = length((p - float2(0.0, foot + 0.02)) / float2(0.62, 0.17));
  metal *= mix(0.3, 1.0, smoothstep(0.75, 1.25, near));
  metal += float3(0.24, 0.13, 0.05) * well * smoothstep(0.5, 0.1, abs(p.x)) * smoothstep(foot, foot + 0.16, p.y);
  float3 outside = brass * 0.16 * (0.4 + 0.6 * pow(abs(cos(turn * 2.0)), 4.0));
  shown = mix(shown, outside, under);
  shown = mix(shown, metal * light * 1.25, plate);

  float edge = max(smoothstep(1.5, 3.2, abs(p.x)), smoothstep(1.2, 2.2, p.y));
  return half4(half3(mix(shown, room, edge)), 1);
}`);

/** Wax, seen a little from above: what ran down and set, a rim, and a pool that the flame keeps liquid. */
export const CANDLE = compile(`${NOISE}
uniform float tall;
uniform float glowing;  // 1 paints only the light that shines through it
uniform float3 light;
uniform float3 mid;
uniform float3 dark;
uniform float3 runs[5]; // where (-1 to 1), how far down, how wide
half4 main(float2 p) {
  float ry = 0.13;
  float x = p.x / 0.5;
  float curve = sqrt(max(1.0 - x * x, 0.0));
  float down = p.y / tall;
  float pixel = 0.006;

  // A hand-made candle is nowhere quite straight.
  float side = 0.985 + 0.02 * noise(float2(down * 4.0, sign(x) * 3.0 + 9.0));
  float lip = 0.012 * (noise(float2(x * 2.4 + 5.0, 2.0)) - 0.5) + 0.02 * (noise(float2(x * 1.1 + 15.0, 4.0)) - 0.5);
  float rim = length(float2(x / side, (p.y - lip) / ry));
  float inRim = smoothstep(1.0 + 3.0 * pixel, 1.0 - 3.0 * pixel, rim);
  float body = smoothstep(side + pixel, side - pixel, abs(x)) * step(0.0, p.y) * smoothstep(pixel, -pixel, p.y - tall - ry * curve);

  // Runs of wax melt into one another where they leave the rim.
  float height = 0.0;
  float2 slope = float2(0.0);
  float shade = 0.0;
  for (int i = 0; i < 5; i++) {
    float3 run = runs[i];
    float start = ry * sqrt(1.0 - run.x * run.x);
    float end = start + run.y * tall - run.z * 0.5;
    float along = clamp((p.y - start) / (end - start), 0.0, 1.0);
    float wander = 0.35 * run.z * (noise(float2(p.y * 5.0, float(i) * 7.0)) - 0.5);
    float r = run.z * (0.5 + 0.75 * (1.0 - run.x * run.x) * exp(-along * 7.0) - 0.1 * along + 0.2 * smoothstep(0.65, 1.0, along));
    float2 q = float2(p.x - run.x * 0.5 - wander, max(p.y - end, 0.0)) / r;
    float h = sqrt(max(1.0 - dot(q, q), 0.0)) * (0.7 + 0.3 * along);
    if (h > height) { height = h; slope = q; }
    shade = max(shade, smoothstep(1.6, 0.7, length(q - float2(0.3, 0.3))) * (0.4 + 0.6 * along));
  }
  float run = smoothstep(0.0, 0.3, height) * (1.0 - inRim);
  float all = max(body, inRim);
  float pool = smoothstep(0.9, 0.84, length(float2(x / 0.98, (p.y - lip - 0.06 * ry) / ry)));

  if (glowing > 0.5) {
    float deep = max(p.y - ry * curve, 0.0);
    float3 c = float3(1.0, 0.56, 0.2) * (0.5 * exp(-deep / 0.22) + 0.22 * exp(-deep / 0.7)) * (0.75 + 0.25 * curve);
    c = mix(c, float3(1.0, 0.6, 0.25) * (0.2 + 0.3 * exp(-x * x * 5.0)), inRim);
    return half4(half3(c * all), half(0.0));
  }

  float deep = max(p.y - ry * curve, 0.0);
  float3 wax = mix(mid, light, 0.5 * curve);
  wax *= 0.95 + 0.08 * fbm(float2(x * 1.5 + 20.0, down * 6.0)) + 0.03 * noise(float2(x * 30.0, down * 60.0));
  // Light sinks into it and comes out softened, redder the farther it went.
  float3 through = float3(1.0, 0.78, 0.5) * 0.8 * exp(-deep / 0.34) + float3(1.0, 0.7, 0.44) * 0.48 * exp(-deep / 1.1);
  // From the table and the wall a little light returns to its sides.
  float3 back = float3(0.22, 0.14, 0.08) * (0.25 + 0.75 * x * x) * (0.55 + 0.45 * smoothstep(1.2, 2.0, p.y)) + float3(0.17, 0.13, 0.1);
  float round = 0.42 + 0.58 * pow(curve, 0.8);
  float3 c = wax * (through * round + back);
  // Below a run lies its shade; on it, light from above and a soft shine.
  c *= 1.0 - 0.3 * shade * (1.0 - run);
  float relief = 0.92 - 0.16 * slope.x - 0.3 * slope.y * step(0.01, slope.y);
  float3 set = wax * (through * (0.74 + 0.3 * round) * 1.16 + back * 1.3) * relief;
  float2 spot = (slope - float2(-0.25, 0.0)) / float2(0.26, 0.6);
  set += float3(1.0, 0.76, 0.48) * 0.16 * exp(-dot(spot, spot)) * (0.25 + exp(-deep / 0.5));
  c = mix(c, set, run);

  // The rim glows; the pool is clear and shows the flame.
  float3 edge = mix(light, mid, 0.25) * float3(1.0, 0.8, 0.52) * (0.8 + 0.16 * (p.y / ry));
  float3 liquid = mix(mid, light, 0.4) * float3(1.0, 0.7, 0.36) * (0.74 + 0.24 * exp(-x * x * 5.0));
  liquid += float3(0.5, 0.38, 0.16) * exp(-x * x * 50.0) * smoothstep(-0.3, 0.6, p.y / ry);
  // Behind, the rim stands above the wax and is seen from inside.
  liquid *= 1.0 - 0.2 * smoothstep(-0.35, -0.6, (p.y / ry) / max(sqrt(1.0 - 0.9 * x * x), 0.2));
  c = mix(c, mix(edge, liquid, pool), inRim);
  return half4(half3(clamp(c, 0.0, 1.0) * all), half(all));
}`);
