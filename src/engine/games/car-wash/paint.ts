import { compile } from '@/kit/canvas/shader';
import { GRAIN } from '../../shared/jet/shipped';
import { CAR, DROPS } from './shipped';

const PANEL = Math.round(CAR.width * CAR.coarse).toFixed(1);

/**
 * A side of a car with what lies on it: mud, dust, running water, drops. It is lit here, so that its shine is what it mirrors, and
 * wanders as hand and phone move. `form` tells where the surface looks to.
 */
export const CAR_PAINT = compile(`
uniform shader dirt; uniform shader water; uniform shader colours; uniform shader form; uniform shader grain; uniform shader drops;
uniform float flow;     // how far the water has run
uniform float shine;    // waxed
uniform float2 sway;    // where the light is mirrored
uniform float glint;    // what is left shimmers
uniform float beat;     // seconds
uniform float wax;      // dust is a white veil now
uniform float flip;     // -1 for a side that is a mirror image
uniform float cell; uniform float pool;
uniform float3 sun; uniform float3 sky; uniform float3 mud; uniform float3 dust; uniform float3 glow;

half4 main(float2 p) {
  float2 at = float2(flip < 0.0 ? ${CAR.width.toFixed(1)} - p.x : p.x, p.y);
  half4 a = colours.eval(at * ${CAR.fine.toFixed(2)});
  if (a.a < 0.01) return half4(0.0);
  half3 base = a.rgb / a.a;
  float2 q = at * ${CAR.coarse.toFixed(2)};
  half3 n;
  n.x = (form.eval(q).r * 2.0 - 1.0) * half(flip);
  n.y = form.eval(q + float2(${PANEL}, 0.0)).r * 2.0 - 1.0;
  half kind = form.eval(q + float2(2.0 * ${PANEL}, 0.0)).r;
  half3 k = grain.eval(p * ${(GRAIN.pixels / GRAIN.points).toFixed(4)}).rgb;

  half3 d = dirt.eval(p / cell).rgb;
  half above = dirt.eval((p - float2(2.0, 2.8)) / cell).r;
  half below = dirt.eval((p + float2(1.4, 2.0)) / cell).r;
  half thin = smoothstep(0.0, 0.25, d.r) * smoothstep(1.0, 0.6, d.r);
  half t = 0.5 + (k.b - 0.5) * 0.26 * thin;
  half cover = clamp((d.r - t) * 5.0 + 0.5, 0.0, 1.0);

  // Drops stand on what is wet, and bend the light.
  half3 w = water.eval(p / pool).rgb;
  half4 b = drops.eval(p * ${(0.82 * DROPS).toFixed(4)});
  half bead = smoothstep(0.6, 0.65, b.b) * smoothstep(0.12, 0.4, w.b) * (1.0 - cover) * (1.0 - d.g);
  half2 tip = (b.rg - 0.502) * 2.0;
  n.xy += half2(tip.x, -tip.y) * 0.3 * bead;
  n.z = sqrt(max(0.02, 1.0 - min(0.98, dot(n.xy, n.xy))));

  half lit = max(0.0, dot(n, half3(-0.466, 0.671, 0.577)));
  half3 light = half3(sky) * (0.72 + 0.36 * n.y) + half3(sun) * lit;
  half3 c = base * light;

  // Gloss: a bright sky above the horizon, and two windows.
  half3 r = half3(2.0 * n.z * n.xy, 2.0 * n.z * n.z - 1.0);
  half2 s = half2(sway);
  half2 m = r.xy + half2(s.x, 0.4 * s.y);
  half above1 = smoothstep(-0.12, 0.14, m.y + 0.1 * sin(m.x * 4.0));
  half pane = smoothstep(0.24, 0.1, max(abs(m.x + 0.46), abs(m.y - 0.6))) + 0.4 * smoothstep(0.2, 0.06, max(abs(m.x - 0.42), abs(m.y - 0.66)));
  half rim = pow(1.0 - n.z, 2.5);
  half clean = (1.0 - cover) * (1.0 - 0.93 * d.g);
  half gloss = clean * smoothstep(0.2, 0.7, kind) * (0.5 + 0.5 * half(shine));
  c *= 1.0 - 0.12 * gloss * (1.0 - above1);
  c += half3(glow) * gloss * (above1 * (0.06 + 0.42 * rim) + pane * 0.62 * (0.4 + 0.6 * half(shine)));

  // Dust takes the depth from the paint.
  half veil = d.g * (0.3 + 0.16 * k.r + 0.1 * k.g) * (1.0 + 0.5 * half(wax));
  c = mix(c, mix(half3(dust), half3(0.95, 0.96, 1.0), half(wax)) * (light * 0.75 + 0.15), veil);

  // Mud is thick, and darker where it is soaked.
  half3 earth = half3(mud) * (0.86 + 0.1 * k.b + 0.2 * k.r) * (light * 0.85 + 0.1) * (1.0 - 0.3 * d.b - 0.18 * smoothstep(0.05, 0.5, w.b));
  half bright = clamp((t - above) * 5.0 + 0.1, 0.0, 1.0);
  half dark = clamp((t - below) * 5.0 + 0.1, 0.0, 1.0);
  earth *= (1.0 + 0.28 * bright) * (1.0 - 0.34 * dark);
  c *= 1.0 - 0.34 * clamp((above - t) * 3.0 + 0.5, 0.0, 1.0) * (1.0 - cover);
  c = mix(c, earth, cover);

  half spark = half(glint) * half(smoothstep(0.3, 1.0, sin(p.x * 0.09 + p.y * 0.07 + float(k.r) * 4.0 - beat * 3.2)));
  c += half3(glow) * spark * (0.35 * cover + 0.3 * d.g);

  // Running water.
  float2 run = float2(p.x * 2.0, p.y * 0.62 - flow * 130.0);
  half ripple = grain.eval(run).r;
  half ripple2 = grain.eval(run + float2(3.0, 3.6)).r;
  half deep = w.r + (ripple - 0.5) * 0.3 * smoothstep(0.02, 0.2, w.r);
  half film = smoothstep(0.07, 0.14, deep);
  c = mix(c, half3(mud) * light * 0.75, film * smoothstep(0.02, 0.4, w.g) * (0.25 + 0.5 * smoothstep(0.1, 0.5, deep)));
  half flash = clamp((ripple - ripple2) * 7.0, 0.0, 1.0);
  c += half3(glow) * film * (0.05 + 0.5 * flash * flash);
  c += half3(glow) * bead * (0.5 * smoothstep(0.55, 0.9, -dot(tip, half2(0.55, 0.8))) + 0.16 * smoothstep(0.3, 0.9, dot(tip, half2(0.55, 0.8))));
  return half4(min(c, half3(1.0)) * a.a, a.a);
}`);
