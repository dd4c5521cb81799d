import { HASH } from '@/kit/canvas/shader';
import { CELLS, GLASS } from './looks';

const { columns, rows, wide, high } = CELLS;

/**
 * Sand behind round glass. `sand` has a pixel for each cell; here it gets its grains, its round belly, and the surface that one sees from a
 * little above. `down` is where the floor is, seen from the glass.
 */
export const SAND = `
uniform float2 down;
uniform float fall; // 1, or -1 where sand falls up
uniform float dusk;
uniform shader sand;
${HASH}

// as in the measures that all share
float halfAt(float y) {
  float far = abs(y);
  float t = clamp((far - 4.0) / 96.0, 0.0, 1.0);
  float belly = pow(0.5 - 0.5 * cos(3.14159 * t), 0.85);
  float end = max(0.0, far - ${GLASS.high - 16}.0) / 16.0;
  return ${GLASS.neck} + ${GLASS.wide - GLASS.neck} * belly - 14.0 * (1.0 - sqrt(max(0.0, 1.0 - end * end)));
}

float4 cellAt(float2 at) {
  return sand.eval(at / float2(${wide.toFixed(1)}, ${high.toFixed(1)}) + float2(${columns / 2}.0, ${rows / 2}.0));
}

half4 main(float2 at) {
  if (abs(at.y) > ${GLASS.high}.0) return half4(0.0);
  float wall = halfAt(at.y) - 0.4;
  float rim = clamp(wall - abs(at.x) + 0.5, 0.0, 1.0);
  if (rim <= 0.0) return half4(0.0);
  float side = at.x / wall;
  float2 spot = floor(at * 1.7);
  float grain = hash(spot);
  float other = hash(spot + 71.0);
  float coarse = hash(floor(at * 0.8) + 13.0);
  // colours meet grain by grain, and a little away from the glass, where cells end in steps
  float2 inner = float2(at.x * 0.955, at.y);
  float2 shake = float2(grain - 0.5, other - 0.5) * float2(3.6, 2.6);
  float4 here = cellAt(inner + shake);
  float body = smoothstep(0.4, 0.56, cellAt(inner + 0.35 * shake).a);
  // the far half of its surface
  float deep = 7.5 * sqrt(max(0.0, 1.0 - side * side)) * abs(down.y);
  float4 under = cellAt(inner + fall * down * deep + 0.5 * shake);
  float open = smoothstep(0.4, 0.56, under.a) * (1.0 - body);
  float cover = max(body, open);
  if (cover <= 0.0) return half4(0.0);
  float4 tone = here.a > 0.25 ? mix(under, here, body) : under;
  float3 matter = tone.rgb / max(tone.a, 0.2);
  // light from the upper left of the room
  float2 lit = float2(-0.62 * down.y - 0.78 * down.x, 0.62 * down.x - 0.78 * down.y);
  float3 n = normalize(float3(side, 0.0, sqrt(max(0.03, 1.0 - side * side))) + 0.35 * float3(grain - 0.5, other - 0.5, 0.0));
  float light = 0.6 + 0.46 * max(0.0, dot(n, normalize(float3(lit, 0.8))));
  light = mix(light, 1.12, 0.75 * open);
  light *= 0.92 + 0.16 * grain + 0.06 * (coarse - 0.5);
  light *= 1.0 - 0.34 * smoothstep(0.82, 1.0, abs(side));
  float3 colour = matter * light + 0.2 * step(0.985, other) * light;
  colour *= mix(float3(1.0), float3(0.9, 0.88, 0.94), min(dusk, 1.0));
  // with no lamp it gives back the light of the day
  colour = mix(colour, matter * (0.75 + 0.45 * grain) + 0.12, max(0.0, dusk - 1.0));
  return half4(half3(min(colour, float3(1.0)) * cover * rim), half(cover * rim));
}`;
