/*
 * Draws a daisy that opens with the fill and a bee that trembles on it. On the out-breath a single
 * amount, hum, shakes the bee, swaps its resting wings for beating ones and makes rings ripple
 * outwards. On the in-breath one ring closes in on the flower instead. The rings and the glow do
 * not wait for the pictures; the flower and the bee fade in once these are there.
 */
import { Circle, Group } from '@shopify/react-native-skia';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { Glow } from '@/kit/canvas/glow';
import { useParts } from '@/kit/canvas/pictures';
import { Painted, type Still } from '@/kit/canvas/still';
import { fract, lerp } from '@/kit/numbers/random';
import { KIND } from '../breath/plan';
import { useAppearing, useKindAmount } from './amounts';
import { partsOf } from './parts';
import type { VizProps } from './props';

const RINGS = [0, 1, 2, 3];

const PARTS = partsOf({
  outer: 'daisy-outer',
  inner: 'daisy-inner',
  heart: 'daisy-heart',
  bee: 'bee',
  wings: 'bee-wings',
  beating: 'bee-wings-beating',
});

/** A bee on a daisy that opens with the breath. It hums while the breath flows out. */
export function RingsViz({ layout: { radius }, hero, values: { fill, p, kind, time } }: VizProps) {
  const parts = useParts(PARTS);
  const opacity = useAppearing(!!parts);
  const hum = useKindAmount(kind, [KIND.out], 500);
  const inAmt = useKindAmount(kind, [KIND.in], 500);
  const glow = useDerivedValue(() => radius * (0.8 + 0.2 * fill.value));
  // The ring starts at 1.42 radii, where the outgoing rings end, and shrinks to 0.92.
  const closing = useDerivedValue(() => radius * (1.42 - 0.5 * p.value));
  // The kind is checked as well as inAmt, which is still fading after the in-breath. Without the
  // check the ring would jump back outwards, still visible, when the next phase starts p again.
  const faint = useDerivedValue(() => (kind.value === KIND.in ? inAmt.value * 0.35 * (1 - 0.6 * p.value) : 0));
  return (
    <Group transform={hero}>
      {RINGS.map((k) => (
        <Ring key={k} k={k} radius={radius} hum={hum} time={time} />
      ))}
      <Circle r={closing} style="stroke" strokeWidth={2} color="#FFE7B8" opacity={faint} />
      <Glow r={glow} color="#FFB347" opacity={0.34} blur={0.3 * radius} />
      {parts && (
        <Group opacity={opacity}>
          <Petals still={parts.outer} radius={radius} fill={fill} closed={0.88} turn={-0.1} />
          <Petals still={parts.inner} radius={radius} fill={fill} closed={0.8} turn={0.1} />
          <Petals still={parts.heart} radius={radius} fill={fill} closed={0.95} turn={0} />
          <Bee parts={parts} radius={radius} hum={hum} time={time} />
        </Group>
      )}
    </Group>
  );
}

type PetalsProps = {
  still: Still;
  radius: number;
  fill: SharedValue<number>;
  /** Its size with empty lungs. */
  closed: number;
  turn: number;
};

const DAISY = 0.0088;

function Petals({ still, radius, fill, closed, turn }: PetalsProps) {
  // With empty lungs the outer and inner petals are twisted against each other by 0.1 radians each
  // way, and they straighten as they open. With a radius of 100 the outer ones grow from 0.88 *
  // 0.88 = 0.77 to 0.88 of their drawn size.
  const open = useDerivedValue(() => [{ rotate: turn * (1 - fill.value) }, { scale: DAISY * radius * lerp(closed, 1, fill.value) }]);
  return (
    <Group transform={open}>
      <Painted still={still} />
    </Group>
  );
}

type HumProps = { radius: number; hum: SharedValue<number>; time: SharedValue<number> };

/** One of the rings that ripple out from the bee. */
function Ring({ k, radius, hum, time }: HumProps & { k: number }) {
  // The rings share one cycle of 2.5 units of time, each a quarter of it after the other. At time
  // 1, ring 2 has the age fract(0.4 + 0.5) = 0.9.
  const age = useDerivedValue(() => fract(0.4 * time.value + k / RINGS.length));
  const r = useDerivedValue(() => radius * (0.76 + 0.66 * age.value));
  const strokeWidth = useDerivedValue(() => 1 + 2 * (1 - age.value));
  // The opacity reaches 0 as the age reaches 1, so the leap back to the smallest size is not seen
  // at the outer end.
  const opacity = useDerivedValue(() => 0.7 * hum.value * (1 - age.value));
  return <Circle r={r} style="stroke" strokeWidth={strokeWidth} color="#FFD58A" opacity={opacity} />;
}

const BEE = 0.0078;

/** It drinks from the heart of the flower. */
function Bee({ parts, radius, hum, time }: HumProps & { parts: Record<'bee' | 'wings' | 'beating', Still> }) {
  // The tremble is added before the scale, so it is at most 1.2 units of the scene whatever the
  // size of the bee. The two speeds differ, which keeps it from running along one straight line.
  // Without hum the bee sits still.
  const shake = useDerivedValue(() => [
    { translateX: -0.14 * radius + 1.2 * hum.value * Math.sin(47 * time.value) },
    { translateY: 0.18 * radius + hum.value * Math.sin(31 * time.value) },
    { rotate: 0.66 },
    { scale: BEE * radius },
  ]);
  const resting = useDerivedValue(() => 1 - hum.value);
  const beating = useDerivedValue(() => hum.value * (0.8 + 0.2 * Math.sin(70 * time.value)));
  return (
    <Group transform={shake}>
      <Painted still={parts.bee} />
      {[1, -1].map((side) => (
        <Group key={side} transform={[{ scaleX: side }, { translateX: 8 }, { translateY: -2 }]}>
          <Painted still={parts.wings} opacity={resting} />
          <Painted still={parts.beating} opacity={beating} />
        </Group>
      ))}
    </Group>
  );
}
