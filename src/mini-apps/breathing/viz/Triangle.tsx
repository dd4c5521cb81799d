/*
 * Turns the progress of the breath into one number, `u`, the share of the way round the triangle,
 * and lets everything that travels follow it. The comet's head is placed from `u` in JavaScript,
 * while a shader works out the tails from the same `u`, and each corner compares it with its own
 * share. Separately, `fill` sets the size and strength of the light inside. The corners and the
 * shader must therefore agree on the scale `s`, the starting corner and the direction.
 */
import { Circle, Group, Rect, Shader, vec } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { Glow } from '@/kit/canvas/glow';
import { compile, EDGES, rgb } from '@/kit/canvas/shader';
import { lerp } from '@/kit/numbers/random';
import { KIND } from '../breath/plan';
import type { VizProps } from './props';

const COMET = '#F6C788';

/** A comet that travels round a triangle, one side for each of three phases, and a light inside that breathes. */
export function TriangleViz({ layout: { radius }, hero, values: { fill, p, kind, idx, n, cycleU } }: VizProps) {
  // The distance from the origin to each corner. The lowest side lies 0.5 * s below the origin,
  // and a side is 1.732 * s long.
  const s = 1.02 * radius;
  // Bottom left, top, bottom right, as y grows downwards. The order sets the direction of travel,
  // and corner `i` is reached at `u` = i / 3; the shader counts the sides the same way.
  const corners = useMemo(() => [vec(-0.866 * s, 0.5 * s), vec(0, -s), vec(0.866 * s, 0.5 * s)], [s]);
  /** How far round the comet is. */
  const u = useDerivedValue(() => {
    // During the lead the comet waits at the bottom left corner.
    if (kind.value === KIND.lead) return 0;
    // With three phases each gets one side, however long it lasts: halfway through the second, (1
    // + 0.5) / 3 = 0.5. The cap keeps the end of the third phase just short of a full round. With
    // any other number of phases the comet follows the cycle as a whole.
    return n.value === 3 ? Math.min(0.9999, (idx.value + p.value) / 3) : cycleU.value;
  });
  const head = useDerivedValue(() => {
    // The limit matters when `u` is 1: floor(3) would name a fourth side, whereas side 2 with a
    // share of 1 ends at the first corner.
    const side = Math.min(2, Math.floor(3 * u.value));
    const from = corners[side];
    const to = corners[(side + 1) % 3];
    // At `u` = 0.5, 3 * u - side is 0.5, so the head is halfway between the top and the bottom
    // right corner.
    return vec(lerp(from.x, to.x, 3 * u.value - side), lerp(from.y, to.y, 3 * u.value - side));
  });
  const light = useDerivedValue(() => ({ s, u: u.value, size: 0.3 + 0.55 * fill.value, strength: 0.25 + 0.5 * fill.value }));
  return (
    <Group transform={hero}>
      <Rect x={-s - 40} y={-s - 40} width={2 * s + 80} height={1.5 * s + 80}>
        <Shader source={LIGHT} uniforms={light} />
      </Rect>
      {corners.map(({ x, y }, i) => (
        <Vertex key={x} x={x} y={y} at={i / 3} u={u} />
      ))}
      <Glow c={head} r={14} color={COMET} opacity={0.4} blur={10} />
      <Circle c={head} r={6.5} color="#FFFFFF" />
    </Group>
  );
}

/**
 * The light inside, the way around it, and the comet's two tails, a long soft one and a short bright one. They reach round the
 * corners behind it.
 */
const LIGHT = compile(`
uniform float s;
uniform float u;
uniform float size;
uniform float strength;
${EDGES}

half4 main(float2 xy) {
  // Turned until the nearest side is the lowest one, along which the way leads to the left.
  float2 q = xy;
  float at = 2.0;
  for (int i = 0; i < 2; i++) {
    if (q.y < 0.57735 * abs(q.x)) {
      q = float2(-0.5 * q.x - 0.866025 * q.y, 0.866025 * q.x - 0.5 * q.y);
      at -= 1.0;
    }
  }
  half4 inner = mix(half4(${rgb('#FFD6A0')}, 0.6), half4(${rgb('#D67850')}, 0.25), half(clamp((xy.y / size + s) / (1.5 * s), 0.0, 1.0)));
  inner = half4(inner.rgb, 1.0) * inner.a * half(strength) * inside(0.5 * s * size - q.y);

  float side = 1.732051 * s;
  float x = clamp(q.x, -0.5 * side, 0.5 * side);
  float off = length(float2(q.x - x, q.y - 0.5 * s));
  float behind = fract(u - (at + 0.5 - x / side) / 3.0); // shares of the way round
  float2 past = max(float2(0.0), min(float2(behind) - float2(0.26, 0.12), float2(1.0 - behind))) * 3.0 * side;
  float glow = 0.3 * band(length(float2(off, past.x)), 5.0, 8.0);
  half core = 0.9 * inside(1.75 - length(float2(off, past.y)));
  half4 colour = mix(inner, half4(${rgb('#FFEBD2')}, 1.0), 0.14 * inside(1.5 - off));
  colour = mix(colour, half4(${rgb('#E8875A')}, 1.0), half(glow));
  return mix(colour, half4(${rgb(COMET)}, 1.0), core);
}`);

type VertexProps = { x: number; y: number; at: number; u: SharedValue<number> };

/** A corner that lights up as the comet passes. */
function Vertex({ x, y, at, u }: VertexProps) {
  const opacity = useDerivedValue(() => {
    // The way is a loop, so the shorter way round counts: for the corner at 0 and `u` = 0.95 that
    // is 0.05, which gives 0.25 + 0.75 * 0.55 = 0.66. The light is back at 0.25 from a ninth of
    // the round away, a third of a side.
    const away = Math.abs(u.value - at);
    return 0.25 + 0.75 * Math.max(0, 1 - 9 * Math.min(away, 1 - away));
  });
  return <Circle cx={x} cy={y} r={4} color="#FFF4E0" opacity={opacity} />;
}
