import { Circle, Group, RadialGradient, type Transforms3d, vec } from '@shopify/react-native-skia';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import { HEADROOM } from './pictures';
import type { BodyFocus } from './regions';

/** The largest radius of a light, in the figure's units. */
const SPOT_MAX = 110;
/** Nearer to the middle line, the light of both sides is one. */
const ONE = 0.5;

type Side = 1 | -1;

type SpotProps = {
  focus: BodyFocus;
  /** As #RRGGBB. */
  color: string;
  opacity: SharedValue<number>;
  /** Its radius, as a multiple of the region's. */
  scale?: number | SharedValue<number>;
  side?: Side;
};

const CENTRE = vec(0, 0);
const FALL = [0, 0.35, 0.7, 1];

/** A soft light on a region, for a `BodyCanvas`. */
export function Spot({ focus: { cy, dx, r }, color, opacity, scale = 1.7, side = 1 }: SpotProps) {
  // One light is moved and scaled: a gradient of another size would have to be made anew at every frame.
  const place = useDerivedValue<Transforms3d>(() => {
    const times = typeof scale === 'number' ? scale : scale.value;
    // It ends where the canvas does: cut off, it would have a straight edge.
    const longest = Math.min(SPOT_MAX, cy.value + HEADROOM);
    return [{ translateX: 50 + side * dx.value }, { translateY: cy.value }, { scale: Math.min(Math.max(r.value * times, 0.1), longest) }];
  });
  const shown = useDerivedValue(() => (side < 0 && dx.value < ONE ? 0 : opacity.value));
  return (
    <Group transform={place} opacity={shown}>
      <Circle c={CENTRE} r={1}>
        <RadialGradient c={CENTRE} r={1} colors={[color, `${color}AA`, `${color}33`, `${color}00`]} positions={FALL} />
      </Circle>
    </Group>
  );
}

/** The light on both sides of the body; a region on the middle line has one. */
export const SpotPair = (props: Omit<SpotProps, 'side'>) => (
  <>
    <Spot {...props} />
    <Spot {...props} side={-1} />
  </>
);

type FocusRingProps = {
  focus: BodyFocus;
  color: string;
  /** The radius of the ring, as a multiple of the region's. */
  k: SharedValue<number>;
  opacity: SharedValue<number>;
};

/** An outline around a region, on both sides. */
export const FocusRing = (props: FocusRingProps) => (
  <>
    <OneRing {...props} side={1} />
    <OneRing {...props} side={-1} />
  </>
);

function OneRing({ focus: { cy, dx, r }, color, k, opacity, side }: FocusRingProps & { side: Side }) {
  const centre = useDerivedValue(() => vec(50 + side * dx.value, cy.value));
  const radius = useDerivedValue(() => Math.max(0.1, r.value * k.value));
  const shown = useDerivedValue(() => (side < 0 && dx.value < ONE ? 0 : opacity.value));
  return <Circle c={centre} r={radius} style="stroke" strokeWidth={0.8} color={color} opacity={shown} />;
}
