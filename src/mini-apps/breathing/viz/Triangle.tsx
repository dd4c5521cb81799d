import { BlurMask, Circle, Group, LinearGradient, Path, Skia, type SkPath, vec } from '@shopify/react-native-skia';
import { useMemo } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { lerp } from '@/kit/random';
import { KIND } from '../host/plan';
import { Glow } from './art';
import type { VizProps } from './common';

const COMET = '#F6C788';

/** A comet that travels round a triangle, one side for each of three phases, and a light inside that breathes. */
export function TriangleViz({ L: { R }, hero, b: { fill, p, kind, idx, n, cycleU } }: VizProps) {
  const s = 1.02 * R;
  const corners = useMemo(() => [vec(-0.866 * s, 0.5 * s), vec(0, -s), vec(0.866 * s, 0.5 * s)], [s]);
  const path = useMemo(() => Skia.PathBuilder.Make().addPoly(corners, true).detach(), [corners]);
  /** How far round the comet is. */
  const u = useDerivedValue(() => {
    if (kind.value === KIND.lead) return 0;
    return n.value === 3 ? Math.min(0.9999, (idx.value + p.value) / 3) : cycleU.value;
  });
  const head = useDerivedValue(() => {
    const side = Math.min(2, Math.floor(3 * u.value));
    const from = corners[side];
    const to = corners[(side + 1) % 3];
    return vec(lerp(from.x, to.x, 3 * u.value - side), lerp(from.y, to.y, 3 * u.value - side));
  });
  const size = useDerivedValue(() => [{ scale: 0.3 + 0.55 * fill.value }]);
  const light = useDerivedValue(() => 0.25 + 0.5 * fill.value);
  return (
    <Group transform={hero}>
      <Group transform={size} opacity={light}>
        <Path path={path}>
          <LinearGradient start={vec(0, -s)} end={vec(0, 0.5 * s)} colors={['rgba(255,214,160,0.6)', 'rgba(214,120,80,0.25)']} />
        </Path>
      </Group>
      <Path path={path} style="stroke" strokeWidth={3} strokeJoin="round" color="rgba(255,235,210,0.14)" />
      <Trail path={path} u={u} len={0.26} width={10} color="#E8875A" opacity={0.3} blur={8} />
      <Trail path={path} u={u} len={0.12} width={3.5} color={COMET} opacity={0.9} blur={0} />
      {corners.map(({ x, y }, i) => (
        <Vertex key={x} x={x} y={y} at={i / 3} u={u} />
      ))}
      <Glow c={head} r={14} color={COMET} opacity={0.4} blur={10} />
      <Circle c={head} r={6.5} color="#FFFFFF" />
    </Group>
  );
}

type TrailProps = { path: SkPath; u: SharedValue<number>; len: number; width: number; color: string; opacity: number; blur: number };

/** The comet's tail. Where it reaches back over the first corner, its end lies on the last side. */
function Trail({ path, u, len, width, color, opacity, blur }: TrailProps) {
  const start = useDerivedValue(() => Math.max(0, u.value - len));
  const wrapped = useDerivedValue(() => (u.value < len ? 1 - (len - u.value) : 0.999));
  const carriesOn = useDerivedValue(() => (u.value < len ? 1 : 0));
  const soft = blur > 0 && <BlurMask blur={blur} style="normal" />;
  return (
    <Group style="stroke" strokeWidth={width} strokeCap="round" strokeJoin="round" color={color} opacity={opacity}>
      <Path path={path} start={start} end={u}>
        {soft}
      </Path>
      <Path path={path} start={wrapped} end={1} opacity={carriesOn}>
        {soft}
      </Path>
    </Group>
  );
}

type VertexProps = { x: number; y: number; at: number; u: SharedValue<number> };

/** A corner that lights up as the comet passes. */
function Vertex({ x, y, at, u }: VertexProps) {
  const opacity = useDerivedValue(() => {
    const away = Math.abs(u.value - at);
    return 0.25 + 0.75 * Math.max(0, 1 - 9 * Math.min(away, 1 - away));
  });
  return <Circle cx={x} cy={y} r={4} color="#FFF4E0" opacity={opacity} />;
}
