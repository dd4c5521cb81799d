import { compile } from '@/kit/canvas/shader';
import { BOWL, SURFACE } from './looks';

/** The water with the light that falls into it, behind all that swims. In points from the middle of the bowl. */
export const WATER = compile(`
uniform float time; uniform float murk; uniform float lit;

half4 main(float2 p) {
  float r = length(p);
  float2 top = float2(p.x / ${SURFACE.rx.toFixed(1)}, (p.y - (${SURFACE.y.toFixed(1)})) / ${SURFACE.ry.toFixed(1)});
  float above = dot(top, top);
  float inside_ = clamp(${(BOWL - 3).toFixed(1)} - r, 0.0, 1.0);
  // under the surface, or within its oval
  float cover = inside_ * max(step(${SURFACE.y.toFixed(1)}, p.y), clamp((1.0 - above) * 14.0, 0.0, 1.0));
  if (cover <= 0.0) return half4(0.0);
  float deep = smoothstep(${SURFACE.y.toFixed(1)}, 150.0, p.y);
  float3 clean = mix(float3(0.66, 0.91, 0.93), float3(0.36, 0.70, 0.76), deep);
  float3 green = mix(float3(0.62, 0.76, 0.42), float3(0.30, 0.46, 0.24), deep);
  float3 colour = mix(clean, green, murk * 0.92);
  // shafts of light lean to the right, and wander
  float at = p.x + 0.62 * p.y;
  float shaft = sin(at * 0.043 + 0.32 * time) * sin(at * 0.071 - 0.21 * time + 1.0);
  colour += (0.10 * (1.0 - 0.7 * murk)) * smoothstep(0.05, 0.9, shaft) * (1.0 - 0.7 * deep) * lit;
  // round glass gathers light at its far edge, and is dark at the near one
  float round_ = smoothstep(0.62, 1.0, r / ${BOWL.toFixed(1)});
  float side = dot(p, float2(0.6, 0.8)) / ${BOWL.toFixed(1)};
  colour *= 1.0 - 0.24 * round_ * (0.6 - 0.5 * side);
  colour += 0.13 * round_ * smoothstep(0.2, 1.0, side) * lit;
  if (above < 1.0) {
    float ripple = sin(7.0 * top.x + 1.1 * time + 2.0 * sin(3.0 * top.y)) * sin(6.0 * top.y - 0.8 * time);
    float3 sheet = mix(float3(0.84, 0.98, 0.98), float3(0.70, 0.82, 0.52), murk * 0.7);
    colour = mix(colour, sheet, 0.66 + 0.10 * ripple);
    colour += 0.16 * smoothstep(0.86, 1.0, above);
  }
  colour *= mix(float3(0.40, 0.50, 0.58), float3(1.0), lit);
  return half4(half3(clamp(colour, 0.0, 1.0)), 1.0) * half(cover * 0.93);
}`);

/** What grows on the glass, in front of all. */
export const GLASS = compile(`
uniform shader coat; uniform shader tufts;
uniform float2 cells;    // of the coat, for each point and to its middle
uniform float murk; uniform float lit; uniform float time;
uniform float days;      // it grows while days go by

half4 main(float2 p) {
  float r = length(p) / ${BOWL.toFixed(1)};
  if (r > 0.985) return half4(0.0);
  float2 at = p * cells.x + cells.y;
  float4 m = float4(coat.eval(at)) * days;
  // what grows on a ball is narrower at its edge
  float swell = 1.0 + 0.45 * r * r * r;
  float4 t = float4(tufts.eval(p * 1.22 * swell + 70.0));
  float amount = m.r;
  float level = amount * 1.12 - 0.04 - (1.0 - t.b);
  float film = smoothstep(0.0, 0.09, level) * smoothstep(0.0, 0.06, amount);
  float thick = smoothstep(0.0, 1.0, level);
  float2 ridge = t.rg * 2.0 - 1.004;
  // the edge of a wiped lane curls up
  float2 fall = float2(float(coat.eval(at + float2(-0.8, 0.0)).r) - float(coat.eval(at + float2(0.8, 0.0)).r),
                       float(coat.eval(at + float2(0.0, -0.8)).r) - float(coat.eval(at + float2(0.0, 0.8)).r));
  float light = 0.56 - 0.24 * dot(ridge, float2(0.6, 0.8)) - 1.1 * dot(fall, float2(0.6, 0.8)) * -1.0;
  // light comes through it from behind: thin, it glows
  float3 thin = float3(0.66, 0.80, 0.27);
  float3 dense = float3(0.19, 0.40, 0.15);
  float3 colour = mix(thin, dense, 0.2 + 0.66 * thick) * (0.62 + 0.72 * clamp(light, 0.0, 1.2));
  colour += 0.16 * smoothstep(0.75, 1.05, light) * lit;
  float alpha = film * mix(0.62, 0.93, thick);

  // what is left in the water hangs between us and the fish
  float brim = ${SURFACE.y.toFixed(1)} + ${SURFACE.ry.toFixed(1)} * sqrt(max(0.0, 1.0 - p.x * p.x / ${(SURFACE.rx ** 2).toFixed(1)}));
  float veil = murk * 0.34 * clamp(p.y - brim, 0.0, 1.0);
  float3 mist = float3(0.50, 0.66, 0.32);

  // brown dust on the sand
  float mud = smoothstep(0.08, 0.5, m.g * 1.3 - (1.0 - t.b) * 0.7) * 0.8;
  colour = mix(colour, float3(0.36, 0.34, 0.17) * (0.8 + 0.4 * light), mud * (1.0 - film));
  alpha = max(alpha, mud);

  colour = mix(mist, colour, alpha / max(0.001, alpha + veil * (1.0 - alpha)));
  alpha = alpha + veil * (1.0 - alpha);
  colour *= mix(float3(0.42, 0.50, 0.56), float3(1.0), lit);
  return half4(half3(clamp(colour, 0.0, 1.0)), 1.0) * half(alpha * clamp((0.985 - r) * 60.0, 0.0, 1.0));
}`);
