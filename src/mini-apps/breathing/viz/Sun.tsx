/*
 * Draws the sun around the origin, and the transform `hero` takes it to its place. Its moving
 * parts all follow the shared value `fill`: the core's radius is derived first, then the halo and
 * the uniforms of the ray shader from that core. The layers are painted from back to front, halo,
 * rays, disc, so the disc covers the middle of the glow.
 */
import { Group, Rect, Shader } from '@shopify/react-native-skia';
import { useDerivedValue } from 'react-native-reanimated';
import { Disc, Glow } from '@/kit/canvas/glow';
import { compile, EDGES, rgb } from '@/kit/canvas/shader';
import type { VizProps } from './props';

/** A sun whose rays grow with the breath. */
export function SunViz({ layout: { radius }, hero, values: { fill } }: VizProps) {
  // From 0.4 of the radius at fill 0 to 0.6 at fill 1.
  const core = useDerivedValue(() => radius * (0.4 + 0.2 * fill.value));
  // Grows twice over, with the core and by its own factor: 0.68 of the radius at fill 0, 1.26 at
  // fill 1.
  const halo = useDerivedValue(() => core.value * (1.7 + 0.4 * fill.value));
  const shine = useDerivedValue(() => 0.36 + 0.3 * fill.value);
  // The keys have to match the names of the uniforms in `RAYS`.
  const rays = useDerivedValue(() => ({ radius, core: core.value, f: fill.value }));
  // The square for the rays must hold the longest one: at fill 1 it starts at 1.14 * 0.6 = 0.684
  // of the radius and is 0.7 long, so it ends at 1.384, within 1.42.
  return (
    <Group transform={hero}>
      <Glow r={halo} color="#FFB45E" opacity={shine} blur={0.4 * radius} />
      <Rect x={-1.42 * radius} y={-1.42 * radius} width={2.84 * radius} height={2.84 * radius}>
        <Shader source={RAYS} uniforms={rays} />
      </Rect>
      <Disc r={core} light={0.3} reach={1.35} colors={['#FFE6A2', '#FFC25C', '#F2903F']} positions={[0, 0.6, 1]} />
    </Group>
  );
}

/** Eighteen rays, long and short in turn, the first long one upwards. */
const RAYS = compile(`
uniform float radius;
uniform float core;
uniform float f;
${EDGES}

// A ray is a triangle that stands on the circle around the sun. "a" is the angle between the place and the ray's middle.
float ray(float r, float a, float halfWidth, float len) {
  float foot = 1.14 * core;
  float2 corner = foot * float2(cos(halfWidth), sin(halfWidth));
  float2 side = float2(foot + len - corner.x, corner.y);
  float2 p = float2(r * cos(a) - corner.x, r * sin(a));
  float left = ((side.x - p.x) * side.y - p.y * side.x) / length(side);
  float right = ((side.x - p.x) * side.y + p.y * side.x) / length(side);
  float within = min(p.x, min(left, right));
  float shine = max(0.0, edge(left, 1.5) + edge(right, 1.5) - 1.0) * edge(p.x, 1.5);
  return max(float(inside(within)), shine);
}

half4 main(float2 p) {
  float r = length(p);
  float step = 0.698132; // from one long ray to the next
  float turn = atan(p.x, -p.y) / step;
  float narrow = 1.0 - 0.3 * f;
  float far = ray(r, (fract(turn + 0.5) - 0.5) * step, 0.09 * narrow, radius * (0.2 + 0.5 * f));
  float near = ray(r, (fract(turn) - 0.5) * step, 0.07 * narrow, radius * (0.12 + 0.3 * f));
  return half4(${rgb('#FFBE63')}, 1.0) * half(0.9 * max(far, near));
}`);
