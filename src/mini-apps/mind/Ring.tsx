import { Canvas, Group, Path, Skia, SweepGradient, vec } from '@shopify/react-native-skia';
import { memo, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import type { SharedValue } from 'react-native-reanimated';

export type RingProps = {
  /** The filled share, from 0 to 1. */
  progress: SharedValue<number>;
  size: number;
  stroke?: number;
  /** Clockwise from the top. The last is best the first again, or a seam shows there. */
  colors: string[];
  track: string;
  glow?: boolean;
  children?: ReactNode;
};

const MARGIN = 4;

/** A glowing ring that fills clockwise from the top, with room for something in its middle. */
export function Ring({ children, ...drawing }: RingProps) {
  const { size } = drawing;
  return (
    <View style={[styles.ring, { width: size, height: size }]}>
      <Drawing {...drawing} />
      {children}
    </View>
  );
}

/** What stands in the ring changes often; that must not build the ring anew. */
const Drawing = memo(function Drawing({ progress, size, stroke = 10, colors, track, glow = true }: Omit<RingProps, 'children'>) {
  const centre = size / 2;
  const circle = Skia.Path.Make();
  circle.addCircle(centre, centre, centre - stroke / 2 - MARGIN);
  const line = { path: circle, style: 'stroke', strokeCap: 'round' } as const;
  return (
    <Canvas style={styles.drawing}>
      <Path path={circle} style="stroke" strokeWidth={stroke} color={track} />
      <Group origin={vec(centre, centre)} transform={[{ rotate: -Math.PI / 2 }]}>
        <SweepGradient c={vec(centre, centre)} colors={colors} />
        {glow && <Path {...line} end={progress} strokeWidth={2.2 * stroke} opacity={0.16} />}
        <Path {...line} end={progress} strokeWidth={stroke} />
      </Group>
    </Canvas>
  );
});

const styles = StyleSheet.create({
  ring: { alignItems: 'center', justifyContent: 'center' },
  drawing: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
});
