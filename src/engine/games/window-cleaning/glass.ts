import { compile } from '@/kit/canvas/shader';

/** The picture of the bubbles is as many pixels wide, and covers so many points. It repeats without a seam. */
export const BUBBLES = { pixels: 320, points: 168 };

/**
 * What lies on the glass, over a view that is drawn below: foam, dirt and water. `coat` has a pixel for each cell, `bubbles` where
 * foam looks to and how high it stands, `haze` the view out of focus, `grime` how the dirt is spread.
 */
export const GLASS = compile(`
uniform shader coat; uniform shader bubbles; uniform shader haze; uniform shader grime;
uniform float cell;      // points
uniform float hazy;      // pixels of the haze for each point
uniform float2 grimy;    // pixels of the grime for each point
uniform float3 lit; uniform float3 shade; uniform float3 dust;

half4 main(float2 p) {
  half3 m = coat.eval(p / cell).rgb;
  half3 a = coat.eval((p + float2(-5.0, -8.0)) / cell).rgb;
  half4 k = bubbles.eval(p * ${(BUBBLES.pixels / BUBBLES.points).toFixed(4)});
  half hollow = 1.0 - k.b;
  half foam = smoothstep(0.05, 0.15, 1.8 * m.r - hollow * 0.95);
  half above = smoothstep(0.05, 0.32, 1.9 * a.r - hollow * 0.9);

  // Dirt lets the light through, but not the picture.
  half g = grime.eval(p * grimy).r;
  half dull = min(0.96, m.g * (0.6 + 0.56 * g));
  half2 bend = half2(a.b - m.b, 0.0) * 12.0;
  half3 behind = haze.eval((p + bend) * hazy).rgb;
  half3 c = mix(behind, half3(dust), min(0.88, 0.2 + 0.62 * g));
  half alpha = dull;

  // Water bends the view and has a bright edge towards the light.
  half water = smoothstep(0.2, 0.75, m.b * (0.35 + 1.3 * k.b)) * (1.0 - m.g);
  c = mix(c, behind * 0.86 + half3(lit) * 0.5 * smoothstep(0.1, 0.6, m.b - a.b), water);
  alpha = max(alpha, water * 0.9);

  // The shadow of the foam on the glass.
  half fall = above * (1.0 - foam) * 0.26;
  c = mix(c, half3(shade) * 0.35, fall / max(alpha + fall, 0.01));
  alpha = max(alpha, fall);

  half2 n = (k.rg - 0.502) * 2.0;
  half up = -dot(n, half2(0.55, 0.75));
  half swell = clamp((m.r - a.r) * 0.9, -0.4, 0.2);
  half heap = smoothstep(0.62, 0.95, m.r);
  half light = 0.79 + (0.3 + 0.16 * heap) * up + swell - (0.5 + 0.3 * heap) * hollow * hollow + 0.14 * m.r - 0.1 * heap;
  half3 f = mix(half3(shade), half3(lit), clamp(light, 0.0, 1.0));
  f += half3(lit) * 0.6 * smoothstep(0.82, 0.96, up) * smoothstep(0.0, 0.25, 0.9 - length(n));
  half thin = mix(0.8, 1.0, smoothstep(0.2, 0.6, m.r));
  c = mix(c, f, foam);
  alpha = mix(alpha, thin, foam);
  return half4(c * alpha, alpha);
}`);
