import { BlurMask, Circle, Group, RadialGradient, vec } from '@shopify/react-native-skia';
import type { ComponentProps } from 'react';
import { type SharedValue, useDerivedValue } from 'react-native-reanimated';

type GlowProps = ComponentProps<typeof Circle> & { blur: number };

/** A circle that melts into its surroundings. */
export function Glow({ blur, ...circle }: GlowProps) {
  return (
    <Circle {...circle}>
      <BlurMask blur={blur} style="normal" />
    </Circle>
  );
}

type DiscProps = {
  r: SharedValue<number>;
  /** Softens its edge outwards, by so many radii. */
  soft?: number;
  /** Where the light falls on it, above its centre, and how far it reaches: in radii. */
  light: number;
  reach: number;
  colors: string[];
  positions: number[];
};

/** A disc that looks round. */
export function Disc({ r, soft, light, reach, colors, positions }: DiscProps) {
  const transform = useDerivedValue(() => [{ scale: r.value }]);
  return (
    <Group transform={transform}>
      <RadialGradient c={vec(0, -light)} r={reach} colors={colors} positions={positions} />
      {soft && <Glow r={1} blur={soft} />}
      <Circle r={1} />
    </Group>
  );
}
