import { Circle, Group, RadialGradient, type Transforms3d, vec } from '@shopify/react-native-skia';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';

type OrbProps = {
  cx: number;
  cy: number;
  R: number;
  /** From light to deep, as #RRGGBB. */
  colors: readonly [string, string, string];
  /** As rgba(…). */
  glow: string;
  /** From `useBreathing`. */
  breath: SharedValue<number>;
};

const FALL = [0, 0.2, 0.4, 0.6, 0.8, 1];
/** From the rim of the sphere outwards: without it, the light would end like cut paper. */
const BLOOM = [0, 0.755, 0.785, 0.86, 1];

/** The glow, weaker and weaker towards its rim, as light is. */
function falling(glow: string) {
  const [strength = '1'] = glow.match(/[\d.]+(?=\)$)/) ?? [];
  const at = (share: number) => (Number(strength) * (1 - share) ** 2).toFixed(3);
  return FALL.map((share) => glow.replace(/[\d.]+\)$/, `${at(share)})`));
}

const CENTRE = vec(0, 0);

/** A lit sphere in its halo, which swell with the breath. For a canvas. */
export function Orb({ cx, cy, R, colors, glow, breath }: OrbProps) {
  // Gradients that grow would be made anew at every frame, so the whole light is scaled.
  const halo = useDerivedValue<Transforms3d>(() => [{ scale: R * (1.7 + 0.4 * breath.value) }]);
  const shine = useDerivedValue(() => 0.75 + 0.25 * breath.value);
  const core = useDerivedValue<Transforms3d>(() => [{ scale: R * (0.9 + 0.1 * breath.value) }]);
  return (
    <Group transform={[{ translateX: cx }, { translateY: cy }]}>
      <Group transform={halo} opacity={shine}>
        <Circle c={CENTRE} r={1}>
          <RadialGradient c={CENTRE} r={1} colors={falling(glow)} positions={FALL} />
        </Circle>
      </Group>
      <Group transform={core}>
        <Circle c={CENTRE} r={1.3}>
          <RadialGradient
            c={CENTRE}
            r={1.3}
            colors={[colors[1], colors[1], `${colors[1]}59`, `${colors[1]}1F`, `${colors[1]}00`]}
            positions={BLOOM}
          />
        </Circle>
        <Circle c={CENTRE} r={1}>
          <RadialGradient c={vec(0, -0.35)} r={1.5} colors={[...colors]} positions={[0, 0.6, 1]} />
        </Circle>
      </Group>
    </Group>
  );
}
