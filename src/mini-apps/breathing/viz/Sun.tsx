import { Group, Path } from '@shopify/react-native-skia';
import { useDerivedValue } from 'react-native-reanimated';
import { Disc, Glow, lift, usePen } from './art';
import { TAU, type VizProps } from './common';

const RAYS = 18;

/** A sun whose rays grow with the breath. */
export function SunViz({ L: { R }, hero, b: { fill } }: VizProps) {
  const core = useDerivedValue(() => R * (0.4 + 0.2 * fill.value));
  const halo = useDerivedValue(() => core.value * (1.7 + 0.4 * fill.value));
  const shine = useDerivedValue(() => 0.36 + 0.3 * fill.value);
  const pen = usePen();
  const rays = useDerivedValue(() => {
    const { builder } = pen;
    const f = fill.value;
    const foot = 1.14 * core.value;
    for (let i = 0; i < RAYS; i++) {
      const long = i % 2 === 0;
      const angle = (i / RAYS - 0.25) * TAU;
      const half = (long ? 0.09 : 0.07) * (1 - 0.3 * f);
      const tip = foot + R * (long ? 0.2 + 0.5 * f : 0.12 + 0.3 * f);
      builder.moveTo(foot * Math.cos(angle - half), foot * Math.sin(angle - half));
      builder.lineTo(tip * Math.cos(angle), tip * Math.sin(angle));
      builder.lineTo(foot * Math.cos(angle + half), foot * Math.sin(angle + half));
      builder.close();
    }
    return lift(pen);
  });
  return (
    <Group transform={hero}>
      <Glow r={halo} color="#FFB45E" opacity={shine} blur={0.4 * R} />
      <Group color="#FFBE63">
        <Path path={rays} style="stroke" strokeJoin="round" strokeWidth={3.5} opacity={0.25} />
        <Path path={rays} opacity={0.9} />
      </Group>
      <Disc r={core} light={0.3} reach={1.35} colors={['#FFE6A2', '#FFC25C', '#F2903F']} positions={[0, 0.6, 1]} />
    </Group>
  );
}
