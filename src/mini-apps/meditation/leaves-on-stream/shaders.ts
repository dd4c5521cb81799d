import { compile } from '@/kit/canvas/shader';
import { BED, PLACES, RIPPLES } from './pictures';

/**
 * Clear water over its ground. `drift` is how far each layer of ripples has run, as a part of its tile. The course is the one of
 * `course.ts`. No noise is worked out here: all of it comes from pictures.
 */
export const WATER = compile(`
uniform float2 size;
uniform float3 drift;
uniform shader bed;
uniform shader places;
uniform shader ripples;
half4 main(float2 p) {
  float hw = size.x * (0.33 + 0.03 * sin(5.0 * p.y / size.y + 1.0));
  float x = (p.x - size.x * (0.5 + 0.1 * sin(3.0 * p.y / size.y + 0.6))) / hw;
  float depth = clamp(1.0 - x * x, 0.0, 1.0);
  half3 place = places.eval(p / size * float2(${PLACES.width}, ${PLACES.height})).rgb;
  // The ripples follow the bends of the stream and are drawn out along it.
  float2 run = float2(x * 0.33 * size.x, p.y);
  half3 one = ripples.eval((run * float2(1.0, 0.55) / 230.0 + float2(0.0, -drift.x)) * ${RIPPLES}).rgb;
  half3 two = ripples.eval((run * float2(-1.0, 0.5) / 128.0 + float2(0.37, -drift.y)) * ${RIPPLES}).rgb;
  half3 broad = ripples.eval((run * float2(-0.34, 0.16) / 230.0 + float2(0.21, -drift.z)) * ${RIPPLES}).rgb;
  float2 lean = float2(one.rg) + float2(1.0 - float(two.r), two.g) - 1.0 + 1.1 * (float2(broad.rg) - 0.5);
  lean *= 1.0 - 0.6 * float(place.b);

  half3 ground = bed.eval((p + lean * (3.0 + 9.0 * depth)) * ${BED.detail}).rgb;
  half sun = place.g;
  // Light dances on the bed where the trees let it through.
  half net = one.b * (0.3 + two.b);
  ground *= half(0.80 + 0.35 * sun) + half3(1.25, 1.35, 1.0) * net * (0.12 + 0.85 * sun);
  half3 tint = half3(mix(float3(0.30, 0.50, 0.45), float3(0.045, 0.21, 0.27), 0.9 * depth));
  half3 colour = mix(ground * half3(0.84, 1.0, 0.92), tint * (0.8 + 0.4 * sun), half(0.20 + 0.60 * smoothstep(0.05, 1.0, depth)));

  // The sky between the leaves above, broken by the ripples.
  float facing = 0.55 * sqrt(lean.x * lean.x + 0.01) + 0.87 * lean.y - 0.13;
  half sky = half(smoothstep(-0.05, 0.75, facing + 0.7 * (float(broad.g) - 0.5)));
  colour = mix(colour, half3(0.50, 0.74, 0.76), sky * (0.13 + 0.26 * sun));
  colour *= half(1.0 - 0.26 * smoothstep(0.05, 0.75, -facing));
  half glint = half(smoothstep(0.62, 1.12, facing + 0.22 * (float(two.g) + float(one.b) - 1.0)));
  colour += half3(1.0, 0.96, 0.84) * glint * (0.25 + 1.1 * two.b) * (0.03 + 0.42 * sun);

  // Foam comes in flakes that the water carries along.
  half flakes = half(smoothstep(0.2, 0.8, float(one.b) * 0.5 + float(two.b) * 0.45 + 0.62 * float(place.r)));
  colour = mix(colour, half3(0.84, 0.91, 0.89) * (0.72 + 0.25 * sun), place.r * flakes * 0.82);
  return half4(clamp(colour, 0.0, 1.0), 1);
}`);
