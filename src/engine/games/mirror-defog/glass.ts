import { compile } from '@/kit/canvas/shader';
import { SHARP } from '@/kit/canvas/still';
import { FIELD, FOAM } from './bathers';

/** A steamed mirror: what it shows lies behind, sharp where it is clear, and soft in the fog. */
export const GLASS = compile(`
uniform shader coat;    // fog, water, trace: a pixel for each cell
uniform shader sharp;   // the room in the mirror, from 0 to 1
uniform shader soft;
uniform shader bathers; // side by side
uniform shader drops;   // noise that repeats after 128
uniform float2 size;
uniform float cell;
uniform float3 white;   // lit fog
uniform float3 ink;     // what one sees of the room through a line
uniform float3 shade;   // fog in the shadow
uniform float gloss;
uniform float who;      // of the bathers, from the left
uniform float bob;
uniform float steamy;   // how much of the glass is steamed, from 0 to 1

half4 main(float2 p) {
  float r = size.x * 0.5;
  float far = p.y < r ? length(p - r) - r : max(abs(p.x - r) - r, p.y - size.y);
  if (far > 1.0) return half4(0);
  float3 c = coat.eval(p / cell).rgb;
  // Between the cells, so that a slanting line has no steps.
  float soften = 0.8;
  c.r = 0.2 * c.r + 0.2 * (coat.eval(p / cell + float2(soften, 0.3)).r + coat.eval(p / cell + float2(-0.3, soften)).r
    + coat.eval(p / cell - float2(soften, 0.3)).r + coat.eval(p / cell - float2(-0.3, soften)).r);
  float3 a = coat.eval((p - float2(2.6, 3.4)) / cell).rgb;
  float3 b = coat.eval((p + float2(2.6, 3.4)) / cell).rgb;
  float3 grain = drops.eval(p * 1.9).rgb;
  float3 coarse = drops.eval(p * 0.83 + 17.0).rgb;
  // Fog is many small drops: at its edges they stand singly.
  float dots = 0.55 * grain.b + 0.45 * coarse.b;
  float fog = smoothstep(0.0, 1.0, c.r * 1.5 - 0.5 * dots - 0.05);
  // Water stands in beads, which bend what lies behind and take the light.
  float swell = c.g * (0.55 + 0.9 * coarse.b);
  float wet = smoothstep(0.20, 0.34, swell);
  float2 slope = float2(b.g - a.g, b.g - a.g) * 0.5 + (coarse.rg - 0.5) * 0.8;
  float2 look = (p + wet * slope * 34.0) / size;
  float3 clear = sharp.eval(look).rgb;
  float2 at = (look * float2(340.0, 540.0) - float2(${FIELD.x.toFixed(1)}, ${FIELD.y.toFixed(1)} + bob)) / ${FIELD.size.toFixed(2)};
  at += float2(${(FIELD.width / 2).toFixed(1)}, ${FOAM.toFixed(1)});
  if (at.x > 0.5 && at.y > 0.5 && at.x < ${(FIELD.width - 0.5).toFixed(1)} && at.y < ${(FIELD.height - 0.5).toFixed(1)}) {
    float4 he = bathers.eval((at + float2(${FIELD.width.toFixed(1)} * who, 0.0)) * ${FIELD.detail.toFixed(1)});
    clear = clear * (1.0 - he.a) + he.rgb;
  }
  // Through a thin line one sees little more than blue: bright things would cut a drawing in two.
  float bright = dot(clear, float3(0.3, 0.5, 0.2));
  clear = mix(clear, ink * (0.8 + 0.3 * bright), 0.9 * smoothstep(0.55, 0.85, steamy));
  float3 haze = soft.eval(p / size).rgb;
  // Light comes from the upper left, and the steam is thicker below.
  float lit = 0.86 + 0.2 * (1.0 - p.y / size.y) - 0.12 * p.x / size.x;
  float3 milk = mix(shade, white, clamp(lit + 0.35 * (grain.b - 0.5) + 0.25 * (coarse.b - 0.5), 0.0, 1.0));
  float3 dull = mix(haze, milk, 0.62 + 0.16 * c.r);
  float3 colour = mix(clear, dull, fog);
  // A thin skin of wet along the line: dark towards the light, bright away from it.
  float edge = (b.r - a.r);
  colour += gloss * (0.16 * edge) * (1.0 - 0.5 * fog);
  float bead = smoothstep(0.1, -0.5, slope.x + slope.y);
  colour = mix(colour, clear * 0.8 + gloss * 0.12, 0.8 * wet * (1.0 - 0.3 * bead));
  colour += gloss * wet * (0.5 * smoothstep(0.3, 0.75, coarse.r + coarse.g - 0.65) + 0.1 * bead);
  // The glass is thick: its edge is ground.
  float rim = smoothstep(-9.0, -7.6, far) - smoothstep(-7.6, -6.6, far);
  colour += gloss * 0.16 * rim;
  colour *= 1.0 - 0.3 * smoothstep(-5.0, 0.5, far);
  return half4(half3(clamp(colour, 0.0, 1.0)), 1) * half(clamp(0.5 - far * ${SHARP.toFixed(2)}, 0.0, 1.0));
}`);
