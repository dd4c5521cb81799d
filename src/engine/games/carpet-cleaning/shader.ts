import { compile, HASH } from '@/kit/canvas/shader';
import { RUG } from './looks';
import { GRID, STRIPS } from './world';

/**
 * The rug from above. `coat` has a pixel for each cell: dirt, foam, and how the pile lies. `knots` has one for each knot, `bubbles`
 * where foam looks to and how high it stands.
 */
export const RUG_SHADER = compile(`
uniform shader coat; uniform shader knots; uniform shader bubbles;
uniform float damp; uniform float glint; uniform float beat;
${HASH}

half4 main(float2 p) {
  float4 m = float4(coat.eval(p / ${GRID.cell.toFixed(1)}));
  float4 above = float4(coat.eval((p + float2(-5.0, -8.0)) / ${GRID.cell.toFixed(1)}));

  // no row is quite straight on a loom
  float2 q = p + float2(0.7 * sin(p.y * 0.071) + 0.4 * sin(p.y * 0.19), 0.6 * sin(p.x * 0.057));
  float2 knot = floor(q / ${RUG.knot.toFixed(1)});
  // every other row is set off by half a knot
  float2 f = fract(q / ${RUG.knot.toFixed(1)} + float2(0.5 * mod(knot.y, 2.0), 0.0)) - 0.5;
  float chance = hash(knot);
  float3 wool = float3(knots.eval(knot + 0.5).rgb);
  wool *= 0.93 + 0.12 * chance + 0.05 * sin(knot.y * 1.7);
  // wool is fine hairs, and they do not lie alike
  wool *= 0.91 + 0.17 * hash(floor(float2(q.x * 1.9 + 3.0 * hash(float2(knot.y, 3.0)), q.y * 0.9)));
  // each knot is a tuft, lit from the upper left; where colours meet, the pile is cut a little deeper
  float3 next = float3(knots.eval(knot + float2(1.5, 1.5)).rgb);
  float seam = smoothstep(0.15, 0.5, length(next - float3(knots.eval(knot + 0.5).rgb)));
  float relief = 1.04 - 0.3 * dot(f, f) * (1.0 + seam) - 0.10 * (f.x + f.y) - 0.08 * seam;
  float pile = 0.86 + 0.22 * m.b;

  float grey = dot(wool, float3(0.35, 0.45, 0.2));
  float3 dusty = float3(0.80, 0.66, 0.63) * (0.62 + 0.46 * grey) + 0.05 * (wool - grey);
  float spots = float(bubbles.eval(p * 0.31).b);
  float dirt = smoothstep(0.0, 0.86, m.r * (0.9 + 0.22 * spots));
  float3 c = mix(wool, dusty, dirt * 0.97);
  c *= mix(1.0, 0.84, damp * (1.0 - dirt));
  c *= relief * pile;
  // what is left shimmers
  c += glint * smoothstep(0.1, 0.5, m.r) * 0.34 * smoothstep(0.3, 1.0, sin(p.x * 0.05 + p.y * 0.04 - beat * 3.2));

  // foam
  float4 k = float4(bubbles.eval(p * 1.9));
  float hollow = 1.0 - k.b;
  float foam = smoothstep(0.05, 0.16, 1.7 * m.g - hollow * 0.95);
  float over = smoothstep(0.05, 0.32, 1.8 * above.g - hollow * 0.9);
  c *= 1.0 - 0.34 * over * (1.0 - foam);
  c *= 1.0 - 0.22 * smoothstep(0.0, 0.2, m.g) * (1.0 - foam);
  float up = -dot((k.rg - 0.502) * 2.0, float2(0.55, 0.75));
  float light = 0.8 + 0.28 * up + clamp((m.g - above.g) * 0.9, -0.35, 0.2) - 0.55 * hollow * hollow;
  float3 white = mix(float3(0.78, 0.64, 0.66), float3(1.0), clamp(light, 0.0, 1.0));
  white += 0.5 * smoothstep(0.82, 0.96, up);
  white *= mix(float3(1.0), float3(0.86, 0.74, 0.64), 0.85 * smoothstep(0.2, 0.9, m.r) * (1.0 - 0.4 * m.g));
  c = mix(c, white, foam * mix(0.8, 1.0, smoothstep(0.2, 0.6, m.g)));
  return half4(half3(clamp(c, 0.0, 1.0)), 1.0);
}`);

/** Coffee, tea, or clear: what water looks like with so much dirt in it, where it is so deep. */
const BREW = `
half4 brew(float dirt, float deep) {
  float dark = dirt * deep;
  float3 c = mix(float3(0.86, 0.93, 0.95), float3(0.86, 0.56, 0.25), smoothstep(0.02, 0.28, dirt));
  c = mix(c, float3(0.55, 0.29, 0.12), smoothstep(0.12, 0.5, dark));
  c = mix(c, float3(0.27, 0.135, 0.08), smoothstep(0.4, 1.0, dark));
  float cover = 1.0 - exp(-deep * (0.42 + 5.5 * dirt));
  return half4(half3(c), half(cover));
}`;

/** The roll of water before the lip: \`strips\` has how far it reaches, its dirt and its froth, from left to right. */
export const ROLL_SHADER = compile(`
uniform shader strips; uniform shader bubbles;
uniform float4 size;   // strips a point, points of a full channel, how far it has rolled, seconds
${BREW}

float3 at(float x) {
  float3 a = float3(strips.eval(float2(x - 1.3, 0.5)).rgb);
  float3 b = float3(strips.eval(float2(x, 0.5)).rgb);
  float3 c = float3(strips.eval(float2(x + 1.3, 0.5)).rgb);
  return 0.27 * a + 0.46 * b + 0.27 * c;
}

half4 main(float2 p) {
  float x = p.x * size.x;
  float3 here = at(x);
  float3 next = at(x + 0.6);
  // its ends are round, and it is never quite still
  float end = 1.0 - clamp(min(x, ${STRIPS.toFixed(1)} - x) / 4.5, 0.0, 1.0);
  float ends = sqrt(1.0 - end * end);
  float waves = 0.07 * sin(p.x * 0.09 + size.w * 2.3) + 0.045 * sin(p.x * 0.21 - size.w * 3.4);
  float reach = here.r * size.y * (1.0 + waves) * ends;
  if (reach < 1.5) return half4(0.0);
  float slope = ((next.r - here.r) * size.y * size.x / 0.6 + reach * 0.012 * cos(p.x * 0.27 - size.w * 3.4));
  float u = p.y / reach;
  float shade = 0.5 * smoothstep(1.0 + 10.0 / reach, 1.0, u) * smoothstep(2.0, 8.0, reach);
  if (u > 1.0) return half4(half3(0.16, 0.05, 0.05) * shade, half(shade));

  // it leans against the lip, swells, and hangs over at the front
  float s = u < 0.45 ? -0.62 * (0.45 - u) / 0.45 : (u - 0.45) / 0.55;
  float high = sqrt(max(0.0, 1.0 - s * s));
  // what rolls, goes round: fast in the middle, and under at the front
  float round = asin(clamp(s, -1.0, 1.0)) * reach * 0.55;
  float4 swirl = float4(bubbles.eval(float2(p.x * 0.62 + 5.0 * sin(size.z * 0.017), (round - size.z) * 0.8)));
  float4 k = float4(bubbles.eval(float2(p.x * 1.3, (round - size.z) * 1.3)));
  float3 n = normalize(float3(-slope * u + 0.3 * (swirl.r - 0.5), s * 1.1 + 0.3 * (swirl.g - 0.5), high + 0.15));
  float big = smoothstep(0.0, 24.0, reach);
  float deep = high * big * 1.3 * (0.72 + 0.5 * swirl.b);
  half4 water = brew(here.g, deep);
  float3 c = float3(water.rgb);
  float cover = float(water.a);
  float light = dot(n, normalize(float3(-0.46, -0.62, 0.64)));
  c *= 0.62 + 0.62 * smoothstep(-0.35, 0.95, light);
  // light that has gone through it gathers at its front
  float through = smoothstep(0.25, 0.9, s) * (1.0 - smoothstep(0.9, 1.0, s));
  c += through * mix(float3(0.22, 0.22, 0.20), float3(0.42, 0.20, 0.07), smoothstep(0.0, 0.4, here.g)) * (1.0 - 0.45 * here.g);

  // froth gathers at its front, and rides round with it
  float4 fine = float4(bubbles.eval(float2(p.x * 3.1, (round - size.z) * 3.1)));
  float raft = here.b * (0.30 + 0.55 * smoothstep(-0.2, 0.85, s) + 0.75 * (swirl.b - 0.62));
  float froth = smoothstep(0.26, 0.50, raft - 0.34 * (1.0 - fine.b) - 0.18 * (1.0 - k.b));
  float3 foam = mix(float3(1.0), float3(0.90, 0.72, 0.52), smoothstep(0.03, 0.6, here.g));
  foam *= 0.80 + 0.26 * smoothstep(-0.2, 0.8, light) - 0.30 * (fine.r - 0.5) - 0.30 * (fine.g - 0.5) - 0.25 * (1.0 - fine.b);
  froth *= 0.92;
  c = mix(c, foam, froth);
  cover = max(cover, froth);

  // the window in it: a long light along its back, broken by the waves
  float back = 0.30 - 0.14 * n.x + 0.05 * sin(p.x * 0.07 + size.w * 1.4);
  float broken = smoothstep(0.15, 0.5, 0.5 + 0.5 * sin(p.x * 0.083 - size.w * 0.9 + 1.3 * sin(p.x * 0.031)));
  float spark = smoothstep(0.085, 0.03, abs(u - back)) * broken * (1.0 - 0.75 * froth) * smoothstep(5.0, 13.0, reach);
  float rim = 0.5 * smoothstep(0.84, 0.95, s) * (1.0 - smoothstep(0.95, 1.0, s)) * (0.5 + 0.5 * swirl.r);
  float shine = clamp(0.9 * spark + rim, 0.0, 1.0);
  c = mix(c, float3(1.0, 0.97, 0.93), shine);
  cover = max(cover, shine);
  cover *= smoothstep(1.0, 1.0 - 1.2 / reach, u);
  float under = shade * (1.0 - cover) * 0.5;
  return half4(half3(clamp(c, 0.0, 1.0) * cover + float3(0.16, 0.05, 0.05) * under), half(cover + under));
}`);

/** Water that falls over the edge, or runs away in the gutter: \`flow\` is how it streaks, down and across. */
export const FALL_SHADER = compile(`
uniform shader strips; uniform shader bubbles;
uniform float4 size;   // strips a point, how high it is, seconds, 1 where it runs to the right
${BREW}

half4 main(float2 p) {
  float x = p.x * size.x;
  float3 here = 0.5 * float3(strips.eval(float2(x - 0.7, 0.5)).rgb) + 0.5 * float3(strips.eval(float2(x + 0.7, 0.5)).rgb);
  float v = p.y / size.y;
  float runs = size.w;
  float2 streak = mix(float2(p.x * 2.6, p.y * 0.34 - size.z * 105.0), float2(p.x * 0.5 - size.z * 60.0, p.y * 2.2), runs);
  float4 k = float4(bubbles.eval(streak));
  // it draws together as it falls, and tears into threads at its sides
  float side = mix(smoothstep(0.0, 0.13 + 0.10 * v, min(x, 32.0 - x) / 32.0 + 0.07 * (k.r - 0.5)), 1.0, runs);
  float much = here.r * mix(1.0 - 0.3 * v, 1.0, runs) * side;
  float thick = smoothstep(0.08, 0.62, much * (0.45 + 0.95 * k.b));
  half4 water = brew(here.g, 0.1 + 0.8 * thick * k.b);
  float3 c = float3(water.rgb) * (0.62 + 0.7 * k.r);
  float shine = smoothstep(0.62, 0.84, k.r) * 0.6 * thick;
  // where it bends over the edge it is still thick, and catches the light
  float bend = (1.0 - runs) * smoothstep(0.24, 0.0, v);
  c *= 1.0 - 0.45 * bend;
  shine = max(shine, (1.0 - runs) * 0.55 * smoothstep(0.02, 0.10, v) * smoothstep(0.26, 0.12, v) * smoothstep(0.42, 0.7, k.r) * thick);
  c = mix(c, float3(1.0, 0.97, 0.94), shine);
  float cover = max(float(water.a), 0.34) * thick;
  float ends = mix(smoothstep(0.0, 0.06, v) * smoothstep(1.0, 0.82, v), smoothstep(0.0, 0.22, v) * smoothstep(1.0, 0.78, v), runs);
  cover = max(cover, shine) * ends;
  return half4(half3(clamp(c, 0.0, 1.0) * cover), half(cover));
}`);
