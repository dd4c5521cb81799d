/*
 * Draws a glowing ball whose size follows the breath, with a halo tied to its radius and a warmth
 * that rises with the fill and a little more during a hold.
 */
import { Group } from '@shopify/react-native-skia';
import { useDerivedValue } from 'react-native-reanimated';
import { Disc, Glow } from '@/kit/canvas/glow';
import { KIND } from '../breath/plan';
import { useKindAmount } from './amounts';
import type { VizProps } from './props';

/** An ember that swells with the breath and glows while it is held. */
export function OrbViz({ layout: { radius }, hero, values: { fill, kind } }: VizProps) {
  const held = useKindAmount(kind, [KIND.hold, KIND.rest], 600);
  const r = useDerivedValue(() => radius * (0.4 + 0.52 * fill.value));
  // With a radius of 100 the ball grows from 40 to 92, and the halo with it from 55 to 127.
  const halo = useDerivedValue(() => 1.38 * r.value);
  const warmth = useDerivedValue(() => 0.26 + 0.22 * fill.value + 0.12 * held.value);
  return (
    <Group transform={hero}>
      <Glow r={halo} color="#F07A3A" blur={0.28 * radius} opacity={warmth} />
      <Disc r={r} soft={0.018} light={0.32} reach={1.4} colors={['#FFCF9C', '#F29E5C', '#C25E30']} positions={[0, 0.6, 1]} />
    </Group>
  );
}
