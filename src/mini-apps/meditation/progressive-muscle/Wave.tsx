import { Circle, Group, RadialGradient, type Transforms3d, vec } from '@shopify/react-native-skia';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';
import type { BodyFocus } from '../guided/body/regions';
import { FocusRing } from '../guided/body/Spots';

type WaveProps = {
  focus: BodyFocus;
  /** As #RRGGBB. */
  color: string;
  /** Its radius, as a multiple of the region's. */
  size: SharedValue<number>;
  opacity: SharedValue<number>;
};

/** A ring of light that closes in on a region or runs away from it, on both sides of the body. */
export function Wave({ focus, color, size, opacity }: WaveProps) {
  const line = useDerivedValue(() => 0.4 * opacity.value);
  return (
    <>
      <Wake focus={focus} color={color} size={size} opacity={opacity} side={1} />
      <Wake focus={focus} color={color} size={size} opacity={opacity} side={-1} />
      <FocusRing focus={focus} color={color} k={size} opacity={line} />
    </>
  );
}

const CENTRE = vec(0, 0);
/** Where its crest lies, between the middle and the rim of what is drawn. */
const CREST = 0.84;
const FALL = [0, 0.5, 0.72, CREST, 0.92, 1];

/** The light on both sides of the ring. */
function Wake({ focus: { cy, dx, r }, color, size, opacity, side }: WaveProps & { side: 1 | -1 }) {
  const place = useDerivedValue<Transforms3d>(() => [
    { translateX: 50 + side * dx.value },
    { translateY: cy.value },
    { scale: Math.max(0.1, (r.value * size.value) / CREST) },
  ]);
  const shown = useDerivedValue(() => (side < 0 && dx.value < 0.5 ? 0 : opacity.value));
  return (
    <Group transform={place} opacity={shown}>
      <Circle c={CENTRE} r={1}>
        <RadialGradient c={CENTRE} r={1} colors={['00', '08', '30', '80', '2C', '00'].map((alpha) => color + alpha)} positions={FALL} />
      </Circle>
    </Group>
  );
}
